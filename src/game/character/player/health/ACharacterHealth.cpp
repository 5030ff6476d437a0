/*
 * Holds one character's HP, energy, battle mode, status tint and speed buffs, and announces
 * changes through signals. HP changes end in StoreHP, which clamps them, but SetHP first lands the
 * damage still held back. SetupEvents has to run before the rest, as it supplies CharacterState
 * and ties the attack signals to the battle timer, which OnFrame checks. Tint and extra speed are
 * worked out again from their lists after each change.
 */
#include "game/character/player/health/ACharacterHealth.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Rects.h"
#include "engine/draw/Material.h"
#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/combat/buffs/PlayerBuff.h"
#include "game/character/combat/hits/GlobalDamageManager.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/constants/Colors.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/tables/skills/BuffGameData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/requests/GamePopup_PlayerTouch.h"

static constexpr int mostEnergy = 999;

void ACharacterHealth::NameFields(Fields& f) { f("faction", _faction); }

void ACharacterHealth::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    CharacterState = root->characterState;
    charBuffManager = root->playerBuff;

    PlayerBaseAttack& attack = *root->playerAttack;
    const auto attacks = [this](const auto& data) { StartBattleTimer(data->attackGroup->skillDuration); };
    attack.OnPlayerAttackStart.Add(this, attacks);
    attack.OnPlayerAttackContinue.Add(this, attacks);
    attack.OnPlayerAttackEnd.Add(this, [this] { StartBattleTimer(0); });
    attack.OnStartCharge.Add(this, [this](const auto& charge) { StartBattleTimer(charge->chargeInfo.maxChargeTime); });
    attack.OnStopCharge.Add(this, [this](const auto&) { StartBattleTimer(0); });
    GameSettingsManager::Instance()->OnStartMapChange.Add(this, &ACharacterHealth::ResetBattleTimer);
}

void ACharacterHealth::SetFaction(Faction value) {
    if (value == _faction) return;
    // Both calls pick their list by _faction, so the component must leave the old list before the
    // value changes. A disabled component is left out, as OnEnable enlists it later.
    Delist(*this);
    _faction = value;
    if (ActiveAndEnabled()) Enlist(*this);
}

// Health and energy.

void ACharacterHealth::StoreHP(int64_t value) {
    // The 64-bit input lets callers add or subtract without overflow. With 30 HP of 100, a loss of
    // 50 arrives as -20 and is stored as 0.
    hp = static_cast<int>(std::max<int64_t>(0, std::min<int64_t>(value, maxHP)));
    OnHPChange();
}

// A player needs only the enemies' hits landed and a monster only the characters' hits. Any other
// faction gets both.
void ACharacterHealth::LandHeldDamage() {
    if (_faction != Faction::Monster) GlobalDamageManager::PlayAllEnemyAttackDamage();
    if (_faction != Faction::Player) GlobalDamageManager::PlayAllCharacterAttackDamage();
}

void ACharacterHealth::SetHP(int value) {
    const bool wasDying = CharacterState->isDying;
    if (_faction != Faction::Monster || !wasDying) LandHeldDamage();
    // if this has changed, the results that were just applied have killed or revived the character
    if (CharacterState->isDying == wasDying) StoreHP(value);
}

void ACharacterHealth::SetMaxHP(int value) {
    // StoreHP cuts HP to a lowered maximum: 90 HP become 80 when it falls from 100 to 80.
    if (std::exchange(maxHP, value) != value) StoreHP(hp);
}

void ACharacterHealth::EnergyPool::Set(int newValue, const Signal<>& changed) {
    if (newValue == value) return;
    value = std::min(newValue, max);
    changed();
}

void ACharacterHealth::EnergyPool::SetMax(int newMax, const Signal<>& changed) {
    if (newMax == max) return;
    max = std::min(newMax, mostEnergy);
    value = std::min(value, max);
    changed();
}

void ACharacterHealth::PlayDeath(std::function<void()>) {
    OrvaneUIManager::Instance()->CloseAllUI();
    // With the flag already set, SetHP lands no held damage for a monster, and for others a death
    // during the landing can't look like a change of state that would drop the 0.
    CharacterState->isDying = true;
    SetHP(0);
}

Rect ACharacterHealth::HitAreaWorldCoord() const { return hitArea ? hitArea->WorldRect() : Rect{}; }

Rect ACharacterHealth::HitArea() const {
    return hitArea ? RectAround(hitArea->center.XY(), SizeOf(hitArea->WorldRect())) : Rect{};
}

// Battle mode.

void ACharacterHealth::StartBattleTimer(float extraTimer) {
    // Each call replaces the end time instead of extending it. An attack with a skillDuration of 2
    // sets it 7 seconds ahead, and the end of the attack then sets it to 5 seconds from that
    // moment.
    battleEndTime = Clock::Time() + BattleExitTimer + extraTimer;
    if (!std::exchange(CharacterState->isBattleMode, true)) OnEnterBattle();
}

void ACharacterHealth::OnFrame() {
    // ResetBattleTimer sets the end time to 0, so battle mode ends at the next pass through here.
    // CharacterState is null until SetupEvents has run.
    if (CharacterState && CharacterState->isBattleMode && battleEndTime < Clock::Time()) {
        CharacterState->isBattleMode = false;
        OnExitBattle();
    }
    OnUpdate();
}

// Status effects and buffs.

void ACharacterHealth::AddStatus(E_HEALTH_STATUS status) {
    healthStatusCounter.AddStatus(status);
    ShowStatus(healthStatusCounter.GetLastStatus());
}

void ACharacterHealth::RemoveStatus(E_HEALTH_STATUS status) {
    healthStatusCounter.RemoveStatus(status);
    // The newest remaining effect decides the tint: after Stun and then Freeze, removing Freeze
    // brings back the Stun colour.
    ShowStatus(healthStatusCounter.GetLastStatus());
}

void ACharacterHealth::ClearStatus() { ShowStatus(E_HEALTH_STATUS::None); }

void ACharacterHealth::ShowStatus(E_HEALTH_STATUS status) {
    // Indexed by the value of E_HEALTH_STATUS, so the order must match the enum and a new status
    // needs an entry.
    constexpr Color tints[] = {Constants::playerDefaultColor, Constants::playerStunColor, Constants::PlayerSleepColor,
                               Constants::playerFreezeColor};
    const Color tint = tints[static_cast<int>(status)];
    for (const auto& material : matList)
        material->SetColor("_Color", {tint.r, tint.g, tint.b, material->GetColor("_Color").a});
}

void ACharacterHealth::AddMovementBuff(const BuffGameData* buff) {
    movementBuffList.push_back(buff);
    UpdateExtraSpeed();
}

void ACharacterHealth::RemoveMovementBuff(const BuffGameData* buff) {
    if (const auto first = std::ranges::find(movementBuffList, buff); first != movementBuffList.end())
        movementBuffList.erase(first);
    UpdateExtraSpeed();
}

void ACharacterHealth::UpdateExtraSpeed() {
    // Summing whole thousandths from scratch leaves no rounding error behind when buffs come and
    // go: 150 and 50 give 0.2.
    int thousandths = 0;
    for (const BuffGameData* buff : movementBuffList)
        if (buff->eBuffOptionType == OptionType::MOVE_SPD_UP) thousandths += buff->value1;
    ExtraMovementSpeed() = static_cast<float>(thousandths) / 1000;
}

void ACharacterHealth::Reset() {
    movementBuffList.clear();
    UpdateExtraSpeed();
    MoveCounter() = AttackCounter() = SkillCounter() = 0;
    healthStatusCounter.Reset();
    ClearStatus();
}

// Taps.

void ACharacterHealth::TouchEventRegister(SceneObject& modelRoot) {
    auto item = modelRoot.Get<Kit2dUIItem>();
    if (!item) item = modelRoot.Add<Kit2dUIItem>();
    // Removing first keeps a repeated registration on the same model from opening the popup twice
    // per tap.
    item->OnClick.Remove(this, &ACharacterHealth::OnTouchOtherCharacter);
    item->OnClick.Add(this, &ACharacterHealth::OnTouchOtherCharacter);
}

void ACharacterHealth::OnTouchOtherCharacter() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (ignorePlayerTouch || scene == GameScene::PVP || scene == GameScene::Wedding) return;
    if (UIInputManager::Instance()->vPad.isFloating()) return;
    const auto character = CharacterManager::Instance()->GetUserCharacterData(id);
    OrvaneUIManager::OpenUIControl(std::make_shared<GamePopup_PlayerTouch>(Object().Position(), character));
}
