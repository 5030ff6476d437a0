#pragma once
#include "game/character/model/animation/ACharacterAnimation.h"

class AChargeSkillProcess;
class PlayerBaseMovement;
class PlayerCharacterInit;
class PlayerSocialMotion;
enum class MovementStates : int;

/// Plays the clips of a player's character, following the events of its other components.
class PlayerAnimation : public ACharacterAnimation {
public:
    /// Call once, when the root has all its components.
    void SetupEvents(const Ref<PlayerCharacterInit>& playerInit);
    /// Selects the clips for the character's job, weapon and gender.
    void SetAnimations() override { SetAnimationByGender(); }
    void SetBasicAnimations() { SetAnimationByGender(); }
    void SetMovementSpeed(float aniSpeed);
    /// Does nothing if the model already has the clip.
    void AddAnimation(const std::shared_ptr<AnimationClip>& clip, AnimationLayers layer, WrapMode wrapMode);
    std::shared_ptr<AnimationClip> TryGetClip(std::string_view strClipName) const;
    void ShowWeapons(bool isShowed);

    /// Plays the clip for this state of movement.
    void RunBasicAnimations(MovementStates state);
    void PlayIdleAnimation(float speed) override;
    void PlayDamageAnimation() override;
    void PlayFreezeAnimation(bool play, float speed) override;
    void PlayStunAnimation(bool play, float speed) override;
    void PlaySleepAnimation(bool play, float speed) override;

    // Scripted motions. The callback is only called if the motion isn't interrupted.
    void PlayMotion(const std::string& strAnimation, bool bHidingWeapon, int nDirection, Action InvokeAction);
    void StopMotion();
    void FinishMotion();
    void NextStep();
    /// Plays the motion after upgrading: type 0 is for a pet, all others for a weapon. It is interrupted by moving, a
    /// hit, a battle, or the party changing maps.
    void EnchantResultAnimation(bool isSuccess, bool hidingWeapon, uint8_t type, Action afterAni);

    Ref<PlayerSocialMotion> m_PlayerSocialMotion() const;
    Ref<PlayerBaseMovement> m_PlayerMovement() const;

private:
    void OnFixedUpdate() override;
    void SetAnimationByGender();
    void AddAttackEvents();
    void AddSocialMotionEvents();
    void AddMovementEvents();
    void RunBasicAnimations();
    void PlayIdle();
    void PlayMove();
    void PlayClimb(int direction);
    void PlayOrStop(const char* clip, bool play);
    void EndMotion();
    void SetupStopEnchantAnimation();
    void ClearStopEnchantAnimation();
    void CheckStopEnchantAnimation();
    void CheckStopEnchantAnimationOn(MovementStates state);

    Ref<PlayerCharacterInit> playerInit;
    Ref<AChargeSkillProcess> currentCharge;
    float idleChangeExtraTime = -1, idleTime = 0;
    Action m_InvokeAction;
    std::string m_strAnimation;
    bool m_bHidingWeapon = false;
};
