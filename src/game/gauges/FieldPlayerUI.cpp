#include "game/gauges/FieldPlayerUI.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/CharacterUI.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "game/duel/PvPManager.h"
#include "game/effects/EffectManager.h"
#include "game/guild/EmblemSlot.h"
#include "game/guild/GuildManager.h"
#include "game/hub/DamageProcessor.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/quests/TitleDataManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/util/CommonUtilLayout.h"
#include "ground/ui/widgets/lists/SlotPoolManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/MyUIProgressBar.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/chat/ChatData.h"
#include "user/chat/ChattingBalloon.h"

COMPONENT(FieldPlayerUI);

static constexpr int HuntingText = 261853, QuestingText = 261854, MovingText = 250112;
static constexpr float BalloonSeconds = 5;

Ref<SceneObject> CharacterUI::Init(const Ref<PlayerCharacterInit>& playerInit) {
    if (playerFieldUI) return &playerFieldUI->Object();
    const Faction faction = playerInit->CharacterState().faction;
    if (faction != Faction::Player && faction != Faction::OtherPlayer) {
        Debugs::LogError("Unknown Character type.");
        return nullptr;
    }
    const auto plate = MakePlate(Constants::playerFieldUIResPath, faction);
    playerFieldUI = plate ? plate->Get<FieldPlayerUI>() : nullptr;
    if (!playerFieldUI) return nullptr;
    playerFieldUI->Init(playerInit);
    return plate;
}

void CharacterUI::HandleOnStartGame() {
    if (playerFieldUI) playerFieldUI->RepaintForPVP();
}

void FieldPlayerUI::Init(const Ref<PlayerCharacterInit>& character) {
    playerInit = character;
    playerHealth = character->playerHealth;
    SetUI();

    const auto hud = BattleFieldUI::Instance();
    if (isMe()) {
        GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete.Add(this, &FieldPlayerUI::SetUI);
        if (hud->autoButtonUI) hud->autoButtonUI->OnChangeAutoMove.Add(this, &FieldPlayerUI::AutoPlay);
        playerHealth->OnHit.Add(this, &FieldPlayerUI::OnPlayerDanger);
        playerHealth->OnHPChange.Add(this, &FieldPlayerUI::OnPlayerHPChange);
    }
    playerHealth->OnHit.Add(this, &FieldPlayerUI::OnPlayerHit);
    playerHealth->OnHPChange.Add(this, &FieldPlayerUI::UpdateHP);

    PlayerBaseAttack& attack = *character->playerAttack;
    attack.OnStartCharge.Add(this, [this](const auto& process) { OnPlayerStartCharge(&*process); });
    attack.OnStopCharge.Add(this, [this](const auto&) { EndChargeGauge(); });
    attack.OnChangeChargeTier.Add(this, [this](const auto&) { ChangeChargeTier(); });

    const auto duels = PvPManager::Instance();
    for (Signal<>* relationChanged :
         {&duels->OnMyDuelStart, &duels->OnMyDuelEnd, &PlayerForce::OnUpdateAlly(), &PlayerForce::OnUpdateEnemy()})
        relationChanged->Add(this, &FieldPlayerUI::RepaintNameColor);
    if (const auto own = FindOwnData(); own && !isMe()) own->OnGuildChanged.Add(this, &FieldPlayerUI::SetUI);
}

// Follows the player's current data. A player who comes back has a new data object.
void FieldPlayerUI::FollowData() {
    if (ucd == playerInit->userCharacterData) return;
    if (ucd)
        for (SignalCore* each : std::initializer_list<SignalCore*>{&ucd->OnLevelUp, &ucd->OnCallNameChanged,
                                                                   &ucd->OnGuildChanged, &ucd->OnChangeName})
            each->RemoveOwner(this);
    ucd = playerInit->userCharacterData;
    ucd->OnLevelUp.Add(this, &FieldPlayerUI::SetUI);
    ucd->OnCallNameChanged.Add(this, &FieldPlayerUI::SetUI);
    ucd->OnGuildChanged.Add(this, &FieldPlayerUI::SetUI);
    ucd->OnChangeName.Add(this, [this](int targetCid, const std::string&) { OnChangeName(targetCid); });
}

// The player's relation to the hero.

bool FieldPlayerUI::isMe() const { return IsOwnCharacter(ucd->CID); }

bool FieldPlayerUI::isEnemy() const {
    const auto scene = GameScene_Base::Current();
    if (isMe() || !scene || !scene->damageProcessor) return false;
    const DamageProcessor& rules = *scene->damageProcessor;
    return (rules.enableRestrictedPvP && PlayerForce::isEnemy(ucd->CID)) ||
           (rules.enableFreePvP && !PlayerForce::isAlly(ucd->CID));
}

bool FieldPlayerUI::isAlly() const { return !isMe() && PlayerForce::isAlly(ucd->CID); }

void FieldPlayerUI::CheckGuildMember() {
    const auto guild = GuildManager::Instance()->MyGuild();
    isGuildMember = guild && !isMe() && ucd->GuildName == guild->GuildInfo.name;
}

// The rows of the name plate.

void FieldPlayerUI::SetUI() {
    FollowData();
    CheckGuildMember();
    level->SetText(Format("LV.{0}", ucd->Level()));
    OnChangeName(ucd->CID);
    SetCallName();
    SetGuildInfoUI();
    const float height = 1 + 0.1f * Object().Parent()->LocalScale().x;
    Object().SetLocalPosition({0, height, -2});
    EndChargeGauge();
    chargeGaugeRoot->SetLocalPosition({0, -0.02f - height, 0});
    RepaintNameColor();
}

static Ref<FieldPlayerUI> PlateOf(int cid) {
    const auto root = CharacterManager::Instance()->GetPlayerCharacterInit(cid);
    return root && root->charUIManager ? root->charUIManager->playerFieldUI : nullptr;
}

void FieldPlayerUI::SetTutoUI() {
    level->SetText("LV.99");
    Refresh();
}

void FieldPlayerUI::Refresh() { CommonUtil::SetAlignCenterFromLvName(level, charcterName, 0.075f); }

void FieldPlayerUI::OnChangeName(int targetCid) {
    if (targetCid != ucd->CID) return;
    charcterName->SetText(CustomTextMesh::StripSymbols(ucd->Name()));
    Refresh();
}

void FieldPlayerUI::RepaintNameColor() {
    charcterName->SetColor(isMe()          ? myColor
                           : isEnemy()     ? enemyColor
                           : isAlly()      ? allyColor
                           : isGuildMember ? guildColor
                                           : baseColor);
    if (hpBar) ShowHpBar(isEnemy() || isAlly());
    UpdateHP();
}

// Shows or hides the HP bar, and makes room for it between the name and the rows above.
void FieldPlayerUI::ShowHpBar(bool shows) {
    constexpr float height = 0.11f;
    hpBar->Object().SetActive(shows);
    MoveLocally(*guildEmblem->Object().Parent(), {0, shows ? height : 0});
}

void FieldPlayerUI::SetCallName() {
    callName->SetText(ucd->CallName());
    if (const TitleData* title = TitleDataManager::Instance()->GetTitleDataByID(ucd->CallNameID()))
        callName->SetColor(title->TitleGrade()->TitleColor);
}

void FieldPlayerUI::SetGuildInfoUI() {
    if (!isMe()) return ActiveGuildInfo(!ucd->GuildName.empty());
    const auto guild = Lessons::isPrologTutorial() ? nullptr : GuildManager::Instance()->MyGuild();
    if (guild) {
        ucd->GuildName = guild->GuildInfo.name;
        ucd->Emblem = guild->GuildEmblem();
    }
    ActiveGuildInfo(guild != nullptr);
}

void FieldPlayerUI::ActiveGuildInfo(bool active) {
    if (active) {
        guildName->SetText(" <" + CustomTextMesh::StripSymbols(ucd->GuildName) + ">");
        guildEmblem->Init(ucd->Emblem);
        SetGuildEffect();
        CommonUtil::SetAlignCenterFromSpriteTMesh(guildEmblem->BG, guildName, 0.125f);
    } else RemoveGuildEffect();
    ActiveCharInfo(active, !callName->Text().empty());
}

// Rows from bottom to top: name, guild, title, auto play. A hidden row takes no space.
void FieldPlayerUI::ActiveCharInfo(bool guildName_Info, bool callName_Info) {
    const float guildY = guildEmblem->Object().LocalPosition().y;
    const float row = guildY - charcterName->Object().LocalPosition().y;
    const float titleY = guildY + (guildName_Info ? row : 0);
    guildEmblem->Object().SetActive(guildName_Info);
    MoveLocally(callName->Object(), {0, titleY});
    MoveLocally(AutoTMesh->Object(), {0, titleY + (callName_Info ? row : 0) + 0.15f});
}

std::string FieldPlayerUI::GuildEffectOf(int rank) {
    return rank < 1 || rank > 10 ? "" : Format("UI_FX_Guild_Icon_Grade{0}", rank <= 3 ? rank : 10);
}

void FieldPlayerUI::SetGuildEffect() {
    if (guildEffect && guildEffectName == GuildEffectOf(ucd->GuildRank)) return;
    RemoveGuildEffect();
    guildEffectName = GuildEffectOf(ucd->GuildRank);
    if (!guildEffectName.empty())
        guildEffect = EffectManager::Instance()->CreateUIEffect(guildEffectName, &guildEmblem->BG->Object(), true);
    if (!guildEffect) return guildEffectName.clear();
    guildEffect->SetLocalScale(guildEmblem->BG->Scale()); // converts pixels to the field's units
}

void FieldPlayerUI::RemoveGuildEffect() {
    if (!guildEffect) return;
    if (const auto pool = SlotPoolManager::Instance()) pool->RemoveInstance(guildEffect, guildEffectName);
    guildEffect = nullptr;
    guildEffectName.clear();
}

// Balloons and auto play.

void FieldPlayerUI::CreateChattingBalloon(const ChatLine& data) {
    const ChatSaveData& line = data->m_Data;
    if (data->IsNotice() || data->m_eStyleType != E_CHAT_STYLE_TYPE::CHAT) return;
    if (const auto plate = PlateOf(line.m_nCid)) plate->ShowBalloon(line.m_eChatType, line.m_strChat);
}

void FieldPlayerUI::CreateCattingBallonForLocal(const std::string& message) {
    ShowBalloon(E_CHAT_TYPE::LOCAL, message);
}

void FieldPlayerUI::ShowBalloon(E_CHAT_TYPE type, const std::string& message) {
    if (!chattingBalloon)
        chattingBalloon = BattleFieldUI::InstantiateObject<ChattingBalloon>("FieldUI_ChattingBalloon", &Object());
    if (chattingBalloon) chattingBalloon->Init(type, message, BalloonSeconds);
}

void FieldPlayerUI::AutoPlay(bool isAutoMode) {
    const auto runner = CoroutineManager::Instance();
    runner->RemoveCoroutine(this, std::exchange(autoPlayRoutine, {}));
    if (isAutoMode) autoPlayRoutine = runner->AddCoroutine(this, SpellAutoPlay());
    AutoTMesh->SetText("");
}

static int TextOf(AUTO_TYPE type) {
    return type == AUTO_TYPE::HUNTING ? HuntingText : type == AUTO_TYPE::QUEST ? QuestingText : MovingText;
}

Routine FieldPlayerUI::SpellAutoPlay() {
    const auto button = BattleFieldUI::Instance()->autoButtonUI;
    size_t shown = 0;
    for (float tick = AutoPlayAnimInterval; button && button->IsAutoMode(); tick += Clock::DeltaTime()) {
        if (tick >= AutoPlayAnimInterval) {
            // auto play may change from hunting to walking
            const std::string text = cText::GetText(TextOf(button->AutoType()));
            tick = 0;
            if (text.empty()) co_return;
            shown = shown % text.size() + 1;
            while (shown < text.size() && (text[shown] & 0xC0) == 0x80) shown++; // the rest of a UTF-8 character
            AutoTMesh->SetText(text.substr(0, shown));
        }
        co_yield nullptr;
    }
}

// HP.

void FieldPlayerUI::UpdateHP() {
    if (hpBar) hpBar->SetValue(playerHealth->HpPercent());
}

void FieldPlayerUI::OnPlayerHit() {
    if (!HitTextImage->Object().ActiveSelf() && Random::Range(0, 5) == 1)
        CoroutineManager::Instance()->AddCoroutine(this, FlashHit());
}

Routine FieldPlayerUI::FlashHit() {
    HitTextImage->Object().SetActive(true);
    co_yield CoroutineManager::Wait(0.5f);
    HitTextImage->Object().SetActive(false);
}

void FieldPlayerUI::OnPlayerDanger() {
    if (dangerAlert || playerHealth->HpPercent() > DangerAlertHPPercent) return;
    dangerAlert = true;
    BattleDisplay::Instance()->bd_OnScreenAlert.Play(BattleDisplay::eScreenAlertType::WARNING);
    BattleDisplay::Instance()->bd_VibratorService.Play({0, 1, 0.2f, 1, 0.2f});
}

void FieldPlayerUI::OnPlayerHPChange() {
    if (playerHealth->HpPercent() > DangerAlertHPPercent) dangerAlert = false;
}

// The charge gauge.

void FieldPlayerUI::OnPlayerStartCharge(Ref<AChargeSkillProcess> process) {
    proc = process;
    chargeGaugeRoot->SetActive(true);
    ShowChargeEffect(chargeGaugeBarFx_I, "UI_FX_Charge_Gauge_Bar_I");
    if (chargeGaugeBarFx_S) chargeGaugeBarFx_S->SetActive(false);
    OnFixedStep();
}

void FieldPlayerUI::ChangeChargeTier() {
    if (proc) ShowChargeEffect(chargeGaugeBarFx_S, "UI_FX_Charge_Gauge_Bar_S");
}

void FieldPlayerUI::ShowChargeEffect(Ref<SceneObject>& effect, const char* name) {
    if (!effect) effect = EffectManager::Instance()->CreateUIEffect(name, chargeGaugeRoot, false);
    if (!effect) return;
    effect->SetActive(false); // hide the effect first, so that it starts again
    effect->SetActive(true);
}

void FieldPlayerUI::OnFixedStep() {
    if (proc) SetChargeGauge(proc->currentTier, proc->GetChargeTierProgress());
}

int FieldPlayerUI::ChargeGaugeWidth(float perc, bool isChanneling) {
    const int filled = ToInt(ChargeGaugeWidthMaxPixel * std::clamp(perc, 0.f, 1.f));
    return isChanneling ? ChargeGaugeWidthMaxPixel - filled : filled;
}

void FieldPlayerUI::SetChargeGauge(int tier, float perc) {
    const int count = static_cast<int>(chargeGauges.size());
    for (int i = 0; i < count; i++) chargeGauges[i]->Object().SetActive(i == tier);
    if (tier < 0 || tier >= count - 1) return; // the last bar is always full
    gaugeDimensions.x = static_cast<float>(ChargeGaugeWidth(perc, proc->isChannelingType));
    chargeGauges[tier]->SetDimensions(gaugeDimensions);
}

void FieldPlayerUI::EndChargeGauge() {
    proc = nullptr;
    for (const auto& each : {chargeGaugeRoot, chargeGaugeBarFx_I, chargeGaugeBarFx_S})
        if (each) each->SetActive(false);
}

void FieldPlayerUI::NameFields(Fields& f) {
    f("enemyColor", enemyColor);
    f("allyColor", allyColor);
    f("guildColor", guildColor);
    f("baseColor", baseColor);
    f("myColor", myColor);
    f("charcterName", charcterName);
    f("level", level);
    f("guildName", guildName);
    f("callName", callName);
    f("guildEmblem", guildEmblem);
    f("HitTextImage", HitTextImage);
    f("AutoTMesh", AutoTMesh);
    f("AutoPlayAnimInterval", AutoPlayAnimInterval);
    f("chargeGaugeRoot", chargeGaugeRoot);
    f("chargeGauges", chargeGauges);
    f.Optional("hpBar", hpBar);
}
