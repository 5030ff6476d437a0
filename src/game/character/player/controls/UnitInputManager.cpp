#include "game/character/player/controls/UnitInputManager.h"

#include "engine/Clock.h"
#include "engine/Rects.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/PurchaseTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/badges/Notices.h"
#include "user/character/Lessons.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

COMPONENT(UnitInputManager);

static constexpr int SkillNotUsableText = 261886, TooLittleEnergyText = 917204;
static constexpr int PetSkills = UIInputManager::PetSkills;
// In seconds.
static constexpr float TapPatience = 0.5f;  // how long a tap stays queued after the current attack or jump
static constexpr float JumpPatience = 1.3f; // as long as the longest skill

void UnitInputManager::SetupEvents(const Ref<PlayerCharacterInit>& builder) {
    playerInit = builder;
    modelItem->OnClick.Add(this, &UnitInputManager::OnTouchPlayerCharacter);

    UIInputManager& controls = *UIInputManager::Instance();
    controls.vPad.OnChangeHorizontalInput.Add(this, &UnitInputManager::OnHorizontalInput);
    controls.vPad.OnChangeVerticalInput.Add(this, &UnitInputManager::OnVerticalInput);
    controls.jumpButton.OnDown.Add(this, &UnitInputManager::OnPressJump);
    controls.jumpButton.OnUp.Add(this, &UnitInputManager::OnReleaseJump);
    controls.attackButton.OnDown.Add(this, &UnitInputManager::OnPressAttack);
    controls.attackButton.OnUp.Add(this, &UnitInputManager::OnReleaseAttack);
    for (int i = 0; auto& button : controls.skillButton) button.OnDown.Add(this, [this, k = i++] { OnClickSkill(k); });

    PlayerBaseAttack& attack = *builder->playerAttack;
    attack.PreAttackSetDirection.Add(this, &UnitInputManager::TurnToPush);
    attack.OnPlayerAttackEnd.Add(this, &UnitInputManager::TurnToPush);
    for (auto* begun : {&attack.OnPlayerAttackStart, &attack.OnPlayerAttackContinue})
        begun->Add(this, [this](const auto& each) {
            if (!each->attackGroup->IsSkill()) blowWaitsUntil = -1;
        });
    builder->playerHealth->OnDeath.Add(&controls, &UIInputManager::DisableComboAnim);
    builder->playerHealth->OnDeath.Add(this, &UnitInputManager::RefreshInputs);
    controls.ResetSkillButton();
}

bool UnitInputManager::CanAcceptInput() const {
    return playerInit && UIInputManager::Instance()->isEnabled && !playerInit->CharacterState().isDying;
}

void UnitInputManager::RefreshInputs() {
    if (!playerInit) return;
    horizontalInput = HORIZONTALINPUT::NONE;
    playerInit->playerMovement->HoriKeyInput(horizontalInput, true);
    verticalInput = VERTICALINPUT::NONE;
    playerInit->playerMovement->VertKeyInput(verticalInput, true);
    jumpWaitsUntil = -1;
    OnReleaseJump();
    OnReleaseAttack();
    pushedInBlow = HORIZONTALINPUT::NONE;
    blowWaitsUntil = -1;
    taps.clear();
}

void UnitInputManager::OnFrame() {
    if (JumpWaits()) EndWaitingJump(playerInit->CharacterState().movementState == MovementStates::Air);
    if (!CanAcceptInput()) return;
    const UIInputManager& controls = *UIInputManager::Instance();
    if (controls.attackButton.IsLifted()) OnReleaseAttack(); // otherwise the hero would keep attacking
    if (controls.jumpButton.IsLifted()) OnReleaseJump();
    UseTappedSkills();
    UseTappedAttack();
    EnterPlaces();
}

// Movement.

void UnitInputManager::OnHorizontalInput(HORIZONTALINPUT input) {
    if (!CanAcceptInput()) return;
    horizontalInput = input;
    playerInit->playerMovement->HoriKeyInput(input, true);
    if (input != HORIZONTALINPUT::NONE && playerInit->CharacterState().isAttacking) pushedInBlow = input;
}

// Turns the hero in the direction in which the joystick was moved during the last attack. Otherwise a short movement
// between two attacks could go unnoticed if the player taps attack repeatedly.
void UnitInputManager::TurnToPush() {
    const HORIZONTALINPUT pushed = std::exchange(pushedInBlow, HORIZONTALINPUT::NONE);
    if (horizontalInput == HORIZONTALINPUT::NONE) playerInit->playerMovement->AttackForceSetDir(pushed);
}

void UnitInputManager::OnVerticalInput(VERTICALINPUT input) {
    if (!CanAcceptInput()) return;
    if (input == VERTICALINPUT::DOWN && Lessons::isFieldSceneTutorial()) input = VERTICALINPUT::NONE;
    verticalInput = input;
    playerInit->playerMovement->VertKeyInput(input, true);
}

void UnitInputManager::OnPressJump() {
    if (!CanAcceptInput()) return;
    playerInit->playerMovement->JumpKeyInput(true, true);
    const CharacterStateContainer& state = playerInit->CharacterState();
    if (!state.isAttacking || state.movementState == MovementStates::Air) return;
    // The hero can't jump during an attack, and repeated taps leave no gap between attacks. So the jump is done before
    // the next attack.
    jumpWaitsUntil = Clock::Time() + JumpPatience;
    PlayerBaseAttack& attack = *playerInit->playerAttack;
    attack.attackInput = false;
    if (!SkillIsReserved()) attack.ClearReservedAttack();
}

// Also called while input is disabled: otherwise the hero would keep jumping.
void UnitInputManager::OnReleaseJump() {
    if (!JumpWaits()) playerInit->playerMovement->JumpKeyInput(false, true);
}

void UnitInputManager::EndWaitingJump(bool jumped) {
    if (SkillIsReserved()) jumpWaitsUntil = Clock::Time() + JumpPatience; // the skill was tapped before the jump
    if (!jumped && Clock::Time() < jumpWaitsUntil && CanAcceptInput()) return;
    jumpWaitsUntil = -1;
    const UIInputManager& controls = *UIInputManager::Instance();
    if (!controls.jumpButton.IsPressed()) OnReleaseJump();
    playerInit->playerAttack->attackInput = controls.attackButton.IsPressed() && CanAcceptInput();
}

// Uses the place where the hero is standing, such as a portal or a gathering point, if the joystick is moved up. Not
// while walking: a player who leaves a portal with the joystick slightly up doesn't want to go back.
void UnitInputManager::EnterPlaces() {
    if (verticalInput != VERTICALINPUT::UP || horizontalInput != HORIZONTALINPUT::NONE) return;
    const CharacterStateContainer& state = playerInit->CharacterState();
    if (state.movementState != MovementStates::Idle || state.isAttacking) return;
    const bool isBelowLadder = GameSettingsManager::Instance()->TileAt(state.currentX, state.currentY - 1).IsClimb();
    if (isBelowLadder) return; // the next step climbs the ladder
    const Vector2 at = playerInit->playerMovement->PlayerPosition();
    ProcessMapEventDic(RectAround({at.x, -at.y}, SizeOf(playerInit->playerHealth->HitArea())));
}

// Attacks and skills.

void UnitInputManager::OnPressAttack() {
    if (!CanAcceptInput()) return;
    if (FindOwnData()->PrimaryWeapon() == 0) WarnInField(AutoPlay::NoWeaponText);
    playerInit->playerAttack->attackInput = !JumpWaits();
    const bool isInAir = playerInit->CharacterState().movementState == MovementStates::Air;
    if (isInAir || SkillGoesFirst()) blowWaitsUntil = Clock::Time() + TapPatience;
}

bool UnitInputManager::SkillGoesFirst() const {
    const PlayerBaseAttack& attack = *playerInit->playerAttack;
    const auto isSkill = [](const auto& each) { return each && each->attackGroup->IsSkill(); };
    return !taps.empty() || isSkill(attack.CurrentAttack()) || isSkill(attack.reservedAttack());
}

// Starts the attack that the player has tapped during a skill or just before landing. Repeated taps start only one.
void UnitInputManager::UseTappedAttack() {
    PlayerBaseAttack& attack = *playerInit->playerAttack;
    if (attack.AttackCharging()) blowWaitsUntil = -1;
    if (Clock::Time() > blowWaitsUntil) return;
    const bool jumps = JumpWaits() || playerInit->playerMovement->DirectJumpInput();
    if (jumps || SkillGoesFirst()) blowWaitsUntil = Clock::Time() + TapPatience;
    else if (attack.AttackFinished() && !attack.attackInput) attack.RequestUseNormalAttack();
}

void UnitInputManager::OnReleaseAttack() { playerInit->playerAttack->attackInput = false; }

static std::string WhyNotUsable(const PlayerCharacterInit& hero, int index) {
    const PlayerBaseAttack& attack = *hero.playerAttack;
    const PlayerHealth& health = *hero.playerHealth;
    if (!(index < PetSkills ? attack.CanPressPetSkill(index) : attack.CanPressJobSkill(index - PetSkills)))
        return cText::GetText(SkillNotUsableText);
    if (health.GetCurrentEnergy() >= attack.SkillAt(index)->attackGroup->skillCost)
        return cText::GetText(PurchaseTexts::TooLittleGold);
    const int energy = health.energyType == EnergyPoolType::Fury ? ThingTexts::Fury : ThingTexts::Mana;
    return FilledText(TooLittleEnergyText, {{ReplacingValueType::TYPE_NAME, cText::GetText(energy)}});
}

void UnitInputManager::OnClickSkill(int index) {
    if (!CanAcceptInput()) return;
    PlayerBaseAttack& attack = *playerInit->playerAttack;
    const auto autoButton = BattleFieldUI::Instance()->autoButtonUI;
    if (!attack.CanUseSkill(index)) {
        const double readyAt =
            index < PetSkills ? attack.GetPetSkillCoolTime(index) : attack.GetJobSkillCoolTime(index - PetSkills);
        const bool showsSeconds = readyAt > Clock::UnscaledTime(); // the button shows the remaining seconds
        if (!showsSeconds) TellInField(WhyNotUsable(*playerInit, index));
    } else if (autoButton && autoButton->IsAutoMode()) {
        // a double tap uses the skill once: a second call would cancel it
        if (!DoubleTap::IsSecondHalf()) playerInit->playerAI->EnqueueSkillInput(index);
    } else {
        std::erase_if(taps, [=](const Tap& tap) { return tap.skill == index; });
        taps.push_back({index, Clock::Time() + TapPatience});
        UseTappedSkills();
    }
}

// Uses the skills that the player has tapped. Taps during the current attack, or on several skills together, are
// queued.
void UnitInputManager::UseTappedSkills() {
    if (JumpWaits()) return; // the jump was tapped first
    PlayerBaseAttack& attack = *playerInit->playerAttack;
    const bool isBusy = !attack.AttackFinished() || attack.AttackCharging() ||
                        playerInit->CharacterState().movementState == MovementStates::Air;
    for (Tap& tap : std::exchange(taps, {})) {
        if (isBusy) tap.until = Clock::Time() + TapPatience;
        if (Clock::Time() > tap.until || !attack.CanUseSkill(tap.skill)) continue;
        if (SkillIsReserved() || !attack.ClickSkill(tap.skill)) taps.push_back(tap);
    }
}

bool UnitInputManager::SkillIsReserved() const {
    const auto next = playerInit->playerAttack->reservedAttack();
    return next && next->attackGroup->IsSkill();
}

void UnitInputManager::RefreshSkillButtons() {
    if (!playerInit) return;
    UIInputManager& controls = *UIInputManager::Instance();
    PlayerBaseAttack& attack = *playerInit->playerAttack;
    const double now = Clock::UnscaledTime();
    for (int n = 0; n < PetSkills; n++) {
        controls.UpdateSkillButtonCooltime(n + PetSkills, attack.GetJobSkillCoolTime(n) - now,
                                           attack.CanPressJobSkill(n));
        controls.UpdateSkillButtonCooltime(n, attack.GetPetSkillCoolTime(n) - now, attack.CanPressPetSkill(n));
    }
}

void UnitInputManager::OnTouchPlayerCharacter() {
    if (!ignorePlayerTouch && SocialMotionManager::Instance()->isTouchAvaliable(true))
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_SOCIALMOTION);
}

void UnitInputManager::NameFields(Fields& f) { f("modelItem", modelItem); }
