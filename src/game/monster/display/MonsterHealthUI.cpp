#include "game/monster/display/MonsterHealthUI.h"

#include "engine/Clock.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/health/ACharacterHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/monster/display/RaidBossUI.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/util/ShareOf.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/controls/ProgressBars.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"

COMPONENT(MonsterHealthUI);

static constexpr float FallenBossSeconds = 10;

static Ref<RaidBossUI> RaidPanel() { return BattleFieldUI::Instance()->raidBossUI; }

static eHPBarType BarOf(MonsterAIType type) {
    using enum eHPBarType;
    switch (type) {
    case MonsterAIType::FIELD_SPAWN_BOSS:
    case MonsterAIType::DUNGEON_BOSS:
    case MonsterAIType::LOCAL_BOSS:
    case MonsterAIType::TUTORIAL_BOSS: return DUNGEON_BOSS;
    case MonsterAIType::FIELD_RAID_BOSS: return RAID_BOSS;
    default: return NORMAL_MONSTER;
    }
}

static const char* ElementIcon(AttributeType element) {
    switch (element) {
    case AttributeType::WATER: return "scene_icon_34";
    case AttributeType::WIND: return "scene_icon_35";
    case AttributeType::EARTH: return "scene_icon_36";
    case AttributeType::DARK: return "scene_icon_37";
    default: return "scene_icon_33";
    }
}

static void SetPassiveOptionUI(CustomTextMesh& label, const BuffGameData* passive) {
    label.Object().Parent()->SetActive(passive != nullptr);
    label.SetText(passive ? passive->name : "");
    if (!passive) return;
    label.SetColor(passive->inLineColor);
    label.SetOutlineColor(passive->outLineColor);
}

void MonsterHealthUI::HandleOnMonsterHit(bool isPlayerMine, Ref<MonsterAI> monAI) {
    if (!isPlayerMine) return;
    const eHPBarType type = BarOf(monAI->monsterDatas.monsterAIType());
    TurnOnHpBarMonster(type, monAI);
    if (type == eHPBarType::RAID_BOSS && RaidPanel()) RaidPanel()->RaidResume();
}

void MonsterHealthUI::TurnOnHpBarMonster(eHPBarType type, Ref<MonsterAI> target) {
    const MonsterDataValues& data = target->monsterDatas;
    if (!TurnOnHpBar(type, target->monsterHealth, data.monsterName())) return;
    Bar& bar = CurrentBar();
    bar.icon->SetSprite(OrvaneUIManager::Instance()->SceneUICollectionData(), ElementIcon(data.monsterAttributeType()));
    for (int i = 0; const auto& label : bar.passiveTexts) SetPassiveOptionUI(*label, data.GetPassiveID(i++));
}

void MonsterHealthUI::TurnOnHpBarPlayer(eHPBarType type, Ref<ACharacterHealth> health) {
    if (TurnOnHpBar(type, health, CustomTextMesh::StripSymbols(health->Object().name)))
        GameObjectUtils::SetJobIcon(player.icon, health->job);
}

MonsterHealthUI::Bar& MonsterHealthUI::CurrentBar() {
    using enum eHPBarType;
    return currBarType == PLAYER ? player : currBarType == NORMAL_MONSTER ? monster : boss;
}

// Shows a monster's or player's bar. Returns false if the current bar must stay. The bar of a dead boss may be
// replaced.
bool MonsterHealthUI::TurnOnHpBar(eHPBarType type, Ref<ACharacterHealth> health, const std::string& name) {
    using enum eHPBarType;
    const bool isBossAlive = currBarType == DUNGEON_BOSS && lifePer_Hp > 0;
    if (isBossAlive || (currBarType == RAID_BOSS && type != RAID_BOSS) || !health) return false;
    if (std::exchange(isRunningTurnOffCoroutine, false)) CoroutineManager::Instance()->RemoveAllCoroutines(this);
    if (type != currBarType) HideBars();
    currBarType = type;
    targetHealth = health;
    isSetHP = true;
    monsterGageBarShowRemainTime = monsterGaugeBarShowTime;
    if (type == RAID_BOSS || type == DUNGEON_BOSS) rankingBtn->SetActive(type == RAID_BOSS);

    Bar& bar = CurrentBar();
    bar.root->SetActive(true);
    bar.name->SetText(name);
    bar.gauge->SetValue(health->HpPercent());
    DrawLife(health->HP(), health->MaxHP());
    return true;
}

void MonsterHealthUI::DrawLife(int hp, int maxHp) {
    lifePer_Hp = hp;
    lifePer_MaxHp = maxHp;
    const float share = ShareOf(hp, maxHp);
    Bar& bar = CurrentBar();
    bar.gauge->SetValueWithAnimation(share, 0.5f);
    bar.lifePer->SetText(hp <= 0       ? "0%"
                         : hp == maxHp ? "100%"
                                       : Format("{0:N2}%", std::max(CommonUtil::Floor(share * 100, 2), 0.01f)));
}

void MonsterHealthUI::OnFixedStep() {
    using enum eHPBarType;
    if (!isSetHP) return;
    if (currBarType == NORMAL_MONSTER || currBarType == PLAYER) {
        monsterGageBarShowRemainTime -= Clock::FixedStep();
        if (monsterGageBarShowRemainTime <= 0) return TurnOffHPBar(0);
    }
    const bool isBossGone =
        !targetHealth || targetHealth->HP() <= 0; // a field boss stays at 0 HP until it has respawned
    if (currBarType == DUNGEON_BOSS && isBossGone) TurnOffHPBar(FallenBossSeconds);
    const int hp = targetHealth ? targetHealth->HP() : 0, maxHp = targetHealth ? targetHealth->MaxHP() : 0;
    if (hp != lifePer_Hp || maxHp != lifePer_MaxHp) DrawLife(hp, maxHp);
}

void MonsterHealthUI::TurnOffHPBar(float second) {
    isSetHP = false;
    targetHealth = nullptr;
    const auto runner = CoroutineManager::Instance();
    runner->RemoveAllCoroutines(this);
    isRunningTurnOffCoroutine = second > 0;
    if (isRunningTurnOffCoroutine) return static_cast<void>(runner->AddCoroutine(this, TurnOffLater(second)));
    if (currBarType == eHPBarType::RAID_BOSS && RaidPanel()) RaidPanel()->RaidStop();
    HideBars();
}

void MonsterHealthUI::OnBossGiveUp(Ref<ACharacterHealth> boss) {
    if (targetHealth == boss) TurnOffHPBar(0);
}

Routine MonsterHealthUI::TurnOffLater(float second) {
    co_yield CoroutineManager::Wait(second);
    isRunningTurnOffCoroutine = false;
    HideBars();
    if (RaidPanel()) RaidPanel()->Clear();
}

void MonsterHealthUI::HideBars() {
    currBarType = eHPBarType::NONE;
    for (const Bar* bar : {&boss, &monster, &player}) bar->root->SetActive(false);
}

// If the HUD was hidden while a bar was about to close, closes the bar now.
void MonsterHealthUI::OnEnable() {
    if (!isRunningTurnOffCoroutine) return;
    CoroutineManager::Instance()->RemoveAllCoroutines(this);
    CoroutineManager::Instance()->AddCoroutine(this, TurnOffLater(0));
}

void MonsterHealthUI::ActivatePassiveText(bool activate) {
    for (const Bar* bar : {&boss, &monster})
        for (const auto& label : bar->passiveTexts)
            label->Object().Parent()->SetActive(activate && !label->Text().empty());
}

void MonsterHealthUI::SyncToScreenMode(BFUIPlacement& placement) {
    for (const auto& rope : ropes) rope->SetActive(ScreenWrapper::UseLandscapeView());
    MoveUI(placement);
}

void MonsterHealthUI::BeforePlacementDestroy() { CoroutineManager::Instance()->RemoveAllCoroutines(this); }

void MonsterHealthUI::Bar::NameFields(Fields& f) {
    f("root", root);
    f("gauge", gauge);
    f("name", name);
    f("lifePer", lifePer);
    f("icon", icon);
    f("passiveTexts", passiveTexts);
}

void MonsterHealthUI::NameFields(Fields& f) {
    f("boss", boss);
    f("monster", monster);
    f("player", player);
    f("rankingBtn", rankingBtn);
    f("ropes", ropes);
    f("monsterGaugeBarShowTime", monsterGaugeBarShowTime);
    f.Action("ShowPassives", &MonsterHealthUI::ShowPassives);
    f.Action("HidePassives", &MonsterHealthUI::HidePassives);
}
