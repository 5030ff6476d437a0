#include "game/character/model/animation/PlayerAnimation.h"

#include "engine/Clock.h"
#include "engine/Numbers.h"
#include "game/character/combat/attacks/AChargeSkillProcess.h"
#include "game/character/combat/attacks/PlayerAttackData.h"
#include "game/character/combat/attacks/PlayerBaseAttack.h"
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/animation/SocialmotionAnimation.h"
#include "game/character/motion/SocialMotionManager.h"
#include "game/character/motion/SocialMotionPlayData.h"
#include "game/character/player/Gathering.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerSocialMotion.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "ground/data/tables/constants/CommonAnimation.h"
#include "user/character/UserCharacterData.h"

namespace Clips = Constants::CommonAnimation;

// the second idle clip starts after this many seconds, plus up to the same time at random
static constexpr float longIdleWait = 15;
static constexpr char motionKey[] = "PlayMotion";

COMPONENT(PlayerAnimation);

Ref<PlayerSocialMotion> PlayerAnimation::m_PlayerSocialMotion() const { return playerInit->playerSocialMotion; }
Ref<PlayerBaseMovement> PlayerAnimation::m_PlayerMovement() const { return playerInit->playerMovement; }

// Initialisation.

void PlayerAnimation::SetupEvents(const Ref<PlayerCharacterInit>& root) {
    playerInit = root;
    CharacterState = root->characterState;
    PlayerHealth& health = *root->playerHealth;
    health.OnEnterBattle.Add(this, [this] { RunBasicAnimations(); });
    health.OnExitBattle.Add(this, [this] { RunBasicAnimations(); });
    health.OnHit.Add(this, [this] {
        if (!CharacterState->isAttacking && Random::Range(0, 100) > 30) PlayAnimation(Clips::damageString);
    });
    health.OnRevival.Add(this, [this] { StopAnimation(Clips::dieEndString); });
    AddAttackEvents();
    AddSocialMotionEvents();
    AddMovementEvents();
    idleChangeExtraTime = Random::Range(0.f, longIdleWait);
}

static std::string ClipOf(const std::shared_ptr<PlayerAttackData>& attack) {
    const bool has = attack && attack->attackGroup && attack->attackGroup->animationClip;
    return has ? attack->attackGroup->animationClip->name : "";
}

static std::string OfTier(const AChargeSkillProcess& charge, std::vector<std::string> ChargeSkillDataBind::*list) {
    const auto tier = static_cast<size_t>(charge.currentTier);
    const std::vector<std::string>& names = charge.chargeInfo.*list;
    return tier < names.size() ? names[tier] : "";
}

void PlayerAnimation::AddAttackEvents() {
    PlayerBaseAttack& attack = *playerInit->playerAttack;
    const auto playAttack = [this](const auto& data) { PlayAnimation(ClipOf(data), {}, 1, false); };
    attack.OnPlayerAttackStart.Add(this, playAttack);
    attack.OnPlayerAttackContinue.Add(this, playAttack);
    attack.OnCancelAttack.Add(this, [this](const auto& data) { StopAnimation(ClipOf(data)); });

    const auto charging = [this](const auto& charge) {
        currentCharge = charge;
        RunBasicAnimations();
    };
    attack.OnStartCharge.Add(this, charging);
    attack.OnChangeChargeTier.Add(this, charging);
    attack.OnStopCharge.Add(this, [this](const auto&) {
        RunBasicAnimations();
        currentCharge = nullptr;
    });
}

void PlayerAnimation::AddSocialMotionEvents() {
    PlayerSocialMotion& social = *m_PlayerSocialMotion();
    social.m_OnPlaySocialMotion.Add(this, [this](const auto& data) {
        data->m_SocialMotionAnimation->Play(playerInit);
        ShowWeapons(false);
    });
    social.m_OnFinishSocialMotion.Add(this, [this](const auto&) {
        isPlayingMotion = false;
        ShowWeapons(true);
        PlayIdleAnimation(1);
    });
    social.m_OnStoppedSocialMotion.Add(this, [this](const auto& data) {
        isPlayingMotion = false;
        ShowWeapons(true);
        if (data && data->m_SocialMotionAnimation) data->m_SocialMotionAnimation->Stop();
    });
    social.m_OnCheckStopMotion.Add(this, &PlayerAnimation::StopMotion);
}

void PlayerAnimation::AddMovementEvents() {
    PlayerBaseMovement& movement = *m_PlayerMovement();
    movement.OnEnterIdle.Add(this, &PlayerAnimation::PlayIdle);
    movement.OnEnterMove.Add(this, &PlayerAnimation::PlayMove);
    movement.OnFirstJump.Add(this, [this] { PlayAnimation(jumpUpString); });
    movement.OnSecondJump.Add(this, [this] { PlayAnimation(jumpUpString); });
    movement.OnFallDown.Add(this, [this] { PlayAnimation(jumpDownString); });
    movement.OnHorizontalClimbMove.Add(this, [this] { PlayAnimation(Clips::horizontalRopeMoveString); });
    movement.OnHorizontalClimbIdle.Add(this, [this] { PlayAnimation(Clips::horizontalRopeIdleString); });
    movement.OnVerticalClimbMoveUp.Add(this, [this] { PlayClimb(1); });
    movement.OnVerticalClimbMoveDown.Add(this, [this] { PlayClimb(-1); });
    movement.OnVerticalClimbIdle.Add(this, [this] { PlayClimb(0); });
}

void PlayerAnimation::SetAnimationByGender() {
    const UserCharacterData& character = *playerInit->userCharacterData;
    const std::string gender = character.Gender == GenderType::MALE ? "M" : "W";
    jumpUpString = Clips::jumpUpString + gender;
    jumpDownString = Clips::jumpDownString + gender;
    runString = Constants::GetRunAnimationName(character.primaryWeaponType, character.Job());
    idleString2 = Constants::GetIdle2AnimationName(character.primaryWeaponType, character.Job());
    battleIdleString = Constants::GetBattleIdleAnimationName(character.primaryWeaponType, character.Job());
}

void PlayerAnimation::SetMovementSpeed(float aniSpeed) {
    SetAnimationClipSpeed(runString, aniSpeed);
    for (const char* clip : {Clips::ladderUpString, Clips::ladderDownString, Clips::ropeUpString, Clips::ropeDownString,
                             Clips::horizontalRopeMoveString})
        SetAnimationClipSpeed(clip, aniSpeed);
}

void PlayerAnimation::AddAnimation(const std::shared_ptr<AnimationClip>& clip, AnimationLayers layer,
                                   WrapMode wrapMode) {
    if (!anim || !clip || State(clip->name)) return;
    anim->AddClip(clip);
    SetAnimation(clip->name, layer, wrapMode);
}

std::shared_ptr<AnimationClip> PlayerAnimation::TryGetClip(std::string_view strClipName) const {
    return anim ? anim->GetClip(strClipName) : nullptr;
}

void PlayerAnimation::ShowWeapons(bool isShowed) {
    const auto& model = playerInit->charAssemblyData;
    if (!model) return;
    for (const auto& weapon : {model->primaryWeapon, model->secondaryWeapon})
        if (weapon) weapon->SetActive(isShowed);
}

// Idle and movement clips.

void PlayerAnimation::RunBasicAnimations() { RunBasicAnimations(CharacterState->movementState); }

void PlayerAnimation::RunBasicAnimations(MovementStates movementState) {
    const CharacterStateContainer& state = *CharacterState;
    if (state.isKnockback) return;
    switch (movementState) {
    case MovementStates::None:
    case MovementStates::Idle: return PlayIdle();
    case MovementStates::Move: return PlayMove();
    case MovementStates::Air: return PlayAnimation(state.isFalling ? jumpDownString : jumpUpString);
    case MovementStates::Climb:
        if (!state.isHorizontalRope) return PlayClimb(state.climbingVDirection);
        return PlayAnimation(state.isClimbIdle ? Clips::horizontalRopeIdleString : Clips::horizontalRopeMoveString);
    }
}

void PlayerAnimation::PlayIdle() {
    if (!CharacterState->isBattleMode) return PlayIdleAnimation(1);
    if (!CharacterState->isCharging || !currentCharge) return PlayAnimation(battleIdleString);
    PlayAnimation(OfTier(*currentCharge, &ChargeSkillDataBind::loopIdleAnimationNameList));
}

void PlayerAnimation::PlayMove() {
    if (!CharacterState->isCharging || !currentCharge) return PlayRunAnimation();
    PlayAnimation(OfTier(*currentCharge, &ChargeSkillDataBind::loopRunAnimationNameList));
}

void PlayerAnimation::PlayClimb(int direction) {
    const bool rope = CharacterState->isRope;
    if (direction == 1) PlayAnimation(rope ? Clips::ropeUpString : Clips::ladderUpString);
    else if (direction == -1) PlayAnimation(rope ? Clips::ropeDownString : Clips::ladderDownString);
    else PlayAnimation(rope ? Clips::ropeIdleString : Clips::ladderIdleString);
}

void PlayerAnimation::PlayIdleAnimation(float) {
    PlayAnimation(CharacterState->facingDirection == 1 ? Clips::IdleRightString : Clips::IdleLeftString);
}

void PlayerAnimation::PlayDamageAnimation() { BlendAnimation(Clips::damageString); }
void PlayerAnimation::PlayFreezeAnimation(bool play, float) { PlayOrStop(Clips::freezeString, play); }
void PlayerAnimation::PlayStunAnimation(bool play, float) { PlayOrStop(Clips::stunString, play); }
void PlayerAnimation::PlaySleepAnimation(bool play, float) { PlayOrStop(Clips::sleepString, play); }
void PlayerAnimation::PlayOrStop(const char* clip, bool play) { play ? PlayAnimation(clip) : StopAnimation(clip); }

// Occasionally plays a second idle clip if the character doesn't move for a long time.
void PlayerAnimation::OnFixedUpdate() {
    if (!CharacterState) return;
    const CharacterStateContainer& state = *CharacterState;
    if (state.isDying || state.movementState != MovementStates::Idle || state.isBattleMode) {
        StopAnimation(idleString2);
        idleChangeExtraTime = -1;
        idleTime = 0;
        return;
    }
    idleTime += Clock::DeltaTime();
    if (idleChangeExtraTime < 0) idleChangeExtraTime = Random::Range(0.f, longIdleWait);
    if (idleTime <= idleChangeExtraTime + longIdleWait) return;
    idleTime = 0;
    if (!isPlayingMotion && !IsGathering(CharacterState->characterID)) PlayAnimation(idleString2);
}

// Scripted motions.

void PlayerAnimation::PlayMotion(const std::string& strAnimation, bool bHidingWeapon, int nDirection,
                                 Action InvokeAction) {
    RemoveAnimationExtraEvent(motionKey); // removes the callback of an earlier motion
    isPlayingMotion = true;
    m_PlayerMovement()->ShowMotionByDirection(nDirection);
    if (bHidingWeapon) ShowWeapons(false);
    m_InvokeAction = std::move(InvokeAction);
    m_strAnimation = strAnimation;
    m_bHidingWeapon = bHidingWeapon;
    PlayAnimation(strAnimation, [this] { NextStep(); }, 1, true, 0.1f, motionKey);
}

void PlayerAnimation::NextStep() {
    if (!isPlayingMotion) return;
    FinishMotion();
    if (const Action action = std::exchange(m_InvokeAction, nullptr)) action();
}

void PlayerAnimation::EndMotion() {
    RemoveAnimationExtraEvent(motionKey);
    m_PlayerMovement()->SetRotation();
    isPlayingMotion = false;
    if (m_bHidingWeapon) ShowWeapons(true);
}

void PlayerAnimation::FinishMotion() {
    EndMotion();
    PlayIdleAnimation(1);
}

void PlayerAnimation::StopMotion() {
    EndMotion();
    ClearStopEnchantAnimation(); // otherwise these handlers would interrupt a later motion
    StopAnimation(m_strAnimation);
}

void PlayerAnimation::EnchantResultAnimation(bool isSuccess, bool hidingWeapon, uint8_t type, Action afterAni) {
    const char* clip = type == 0 ? (isSuccess ? Clips::PetEnchantSuccessString : Clips::PetEnchantFailString)
                                 : (isSuccess ? Clips::WeaponEnchantSuccessString : Clips::WeaponEnchantFailString);
    if (isPlayingMotion) StopMotion();
    SetAnimation(clip, AnimationLayers::ExtraAnimationLayer, WrapMode::Once);
    PlayMotion(clip, hidingWeapon, 0, [this, afterAni = std::move(afterAni)] {
        ClearStopEnchantAnimation(); // must come first, as the action may start another motion
        if (afterAni) afterAni();
    });
    CharacterGenerator::RemoveFakeItems(playerInit->charAssemblyData);
    SetupStopEnchantAnimation();
}

void PlayerAnimation::SetupStopEnchantAnimation() {
    if (const auto motions = SocialMotionManager::Instance())
        motions->OnPartyMapMove.Add(this, &PlayerAnimation::CheckStopEnchantAnimation);
    playerInit->playerHealth->OnHit.Add(this, &PlayerAnimation::CheckStopEnchantAnimation);
    playerInit->playerHealth->OnEnterBattle.Add(this, &PlayerAnimation::CheckStopEnchantAnimation);
    m_PlayerMovement()->OnChangeState.Add(this, &PlayerAnimation::CheckStopEnchantAnimationOn);
}

void PlayerAnimation::ClearStopEnchantAnimation() {
    if (const auto motions = SocialMotionManager::Instance())
        motions->OnPartyMapMove.Remove(this, &PlayerAnimation::CheckStopEnchantAnimation);
    playerInit->playerHealth->OnHit.Remove(this, &PlayerAnimation::CheckStopEnchantAnimation);
    playerInit->playerHealth->OnEnterBattle.Remove(this, &PlayerAnimation::CheckStopEnchantAnimation);
    m_PlayerMovement()->OnChangeState.Remove(this, &PlayerAnimation::CheckStopEnchantAnimationOn);
}

void PlayerAnimation::CheckStopEnchantAnimation() {
    if (isPlayingMotion) StopMotion();
}

void PlayerAnimation::CheckStopEnchantAnimationOn(MovementStates state) {
    if (state != MovementStates::None && state != MovementStates::Idle) CheckStopEnchantAnimation();
}
