#include "game/character/player/PlayerHPPotion.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/character/effects/PlayerEffect.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PotionButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hub/FightResults.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/badges/Notices.h"
#include "user/character/CountedDeeds.h"
#include "user/character/OwnData.h"

static constexpr int NoMorePotionsText = 262000, EmptyText = 917281;

COMPONENT(PlayerHPPotion);

static bool IsDungeon(const GameScene* scene) {
    return scene == GameScene::MultiDungeon || scene == GameScene::LocalDungeon;
}
static Ref<PotionButtonUI> Button() { return BattleFieldUI::Instance()->PotionButtonUI; }

static bool AllowsRecharge() {
    const auto scene = GameScene_Base::Current();
    return scene && scene->AllowPotionRecharge();
}

Ref<PlayerHPPotion> PlayerHPPotion::OfPlayer() {
    const auto own = OwnCharacter();
    return own ? own->hpPotion : nullptr;
}

float PlayerHPPotion::CoolTime() {
    constexpr float margin = 0.3f; // wait slightly longer, so that the server's cooldown is over, too
    return static_cast<float>(BasisType::POTION_COOL_TIME->GetInt()) * 0.001f + margin;
}

void PlayerHPPotion::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    root->playerHealth->OnHPChange.Add(this, [] {
        if (Button()) Button()->UpdatePotionMask();
    });
    root->playerHealth->OnRevival.Add(this, ResetPotion);
    GameSettingsManager::Instance()->OnStartGame.Add(this, &PlayerHPPotion::SetPotionLimit);
}

void PlayerHPPotion::SetData() {
    if (ucd) ucd->OnGainPotions.RemoveOwner(this);
    ucd = playerInit->userCharacterData;
    ucd->OnGainPotions.Add(this, [this] {
        if (Button()) Button()->RefreshPotionButtonMask();
        SetPotionLimit();
    });
    leftCoolTime = 0;
    SetIsRequesting(false);
    if (Button()) Button()->HPPotion = this;
    RefreshButton();
}

bool PlayerHPPotion::IsUseless() const {
    const PlayerHealth& health = *playerInit->playerHealth;
    return !ucd || ucd->hp_potion < 1 || usablePotionCount < 1 || health.HP() >= health.MaxHP();
}

static void TellNoneLeft() {
    // scenes that don't allow recharging don't use the stock
    const bool isEmpty = OwnData().hp_potion < 1 && AllowsRecharge();
    TellInField(isEmpty ? EmptyText : NoMorePotionsText);
}

void PlayerHPPotion::OnNoneLeft() {
    usablePotionCount = 0;
    if (isByHand) TellNoneLeft();
}

void PlayerHPPotion::UseHPPotion(bool byHand) {
    const PlayerHealth& health = *playerInit->playerHealth;
    // The server may have more potions than the client knows, so ask it unless the HP is full.
    const bool isFull = health.HP() >= health.MaxHP();
    if (usablePotionCount < 1 || (isFull && ucd && ucd->hp_potion < 1)) {
        if (byHand) TellNoneLeft();
        return;
    }
    if (isRequesting || IsCoolTime() || playerInit->characterState->isDying || isFull) return;
    if (CurScene() == GameScene::Lobby) return;
    isByHand = byHand;
    SetIsRequesting(true);
    RefreshButton();
    ShowAllowance(usablePotionCount - 1);
    FightResults::Send_Player_ConsumeHpItem();
}

void PlayerHPPotion::SetPlayerConsumeHpItem(int remaindHp, int remaindSec, uint8_t, int curHP, int) {
    usablePotionCount = std::min(usablePotionCount - 1, potionLimit);
    CountedDeeds::OnPotionUse();
    ucd->hp_potion = remaindHp;
    ucd->hp_leftTime = static_cast<float>(remaindSec);
    playerInit->playerHealth->SetHP(curHP);
    playerInit->playerEffect->OnDrinkPotion();
    SetIsRequesting(false);
    SetIsCoolTime(true);
}

void PlayerHPPotion::SetIsCoolTime(bool value) {
    leftCoolTime = value ? CoolTime() : 0;
    ShowAllowance(usablePotionCount); // show the real number again, which was reduced when the request was sent
    RefreshButton();
}

void PlayerHPPotion::SetPotionLimit() {
    const auto scene = GameScene_Base::Current();
    if (!scene || (IsDungeon(preScene) && IsDungeon(CurScene()))) return;
    preScene = CurScene();
    usablePotionCount = potionLimit = scene->GetPotionLimit();
    allowance.Hide();
    allowance = scene->PotionDisplay();
    allowance.Init(usablePotionCount, potionLimit);
}

void PlayerHPPotion::ResetPotion() {
    const auto potions = OfPlayer();
    if (!potions) return;
    potions->preScene = nullptr;
    potions->SetPotionLimit();
}

void PlayerHPPotion::OnFrame() {
    if (!ucd) return;
    const float seconds = Clock::UnscaledDeltaTime();
    Recharge(seconds);
    RefreshButton();
    if (!isRequesting) {
        leftCoolTime = std::max(leftCoolTime - seconds, 0.f);
        return;
    }
    potionRequestingTime += seconds;
    if (potionRequestingTime < CoolTime()) return;
    isRequesting = false; // the reply was lost or is late
    ShowAllowance(usablePotionCount);
}

void PlayerHPPotion::Recharge(float seconds) {
    if (ucd->hp_potion >= FullStock) return;
    ucd->hp_leftTime -= seconds;
    if (ucd->hp_leftTime > 0) return;
    ucd->hp_potion++;
    ucd->hp_leftTime += RechargePeriod;
    if (AllowsRecharge() && usablePotionCount < potionLimit) usablePotionCount++;
}

void PlayerHPPotion::RefreshButton() const {
    const auto button = Button();
    if (!button || !ucd) return;
    button->RefreshPotionButtonMask();
    button->RefreshPotionRecharge(AllowsRecharge() ? ToInt(ucd->hp_leftTime) : 0);
}

void PlayerHPPotion::ShowAllowance(int left) { allowance.Refresh(left, potionLimit); }
