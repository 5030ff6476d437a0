#pragma once
#include "game/character/model/animation/ACharacterAnimation.h"

class AChargeSkillProcess;
class PlayerBaseMovement;
class PlayerCharacterInit;
class PlayerSocialMotion;
enum class MovementStates : int;

/// The clips of a player's character, the own or another's: it follows the events of the character's components.
class PlayerAnimation : public ACharacterAnimation {
public:
    /// Once, when the root has its components.
    void SetupEvents(const Ref<PlayerCharacterInit>& playerInit);
    /// Name the clips anew for the character's job, weapon and gender.
    void SetAnimations() override { SetAnimationByGender(); }
    void SetBasicAnimations() { SetAnimationByGender(); }
    void SetMovementSpeed(float aniSpeed);
    /// A clip that the model has already stays as it is.
    void AddAnimation(const std::shared_ptr<AnimationClip>& clip, AnimationLayers layer, WrapMode wrapMode);
    std::shared_ptr<AnimationClip> TryGetClip(std::string_view strClipName) const;
    void ShowWeapons(bool isShowed);

    /// Plays what goes with the way the character moves now.
    void RunBasicAnimations(MovementStates state);
    void PlayIdleAnimation(float speed) override;
    void PlayDamageAnimation() override;
    void PlayFreezeAnimation(bool play, float speed) override;
    void PlayStunAnimation(bool play, float speed) override;
    void PlaySleepAnimation(bool play, float speed) override;

    // Scripted motions. The action runs only if the motion ends by itself.
    void PlayMotion(const std::string& strAnimation, bool bHidingWeapon, int nDirection, Action InvokeAction);
    void StopMotion();
    void FinishMotion();
    void NextStep();
    /// Type 0 is a pet's, all others a weapon's. Moving, a hit, a battle or a party's map move cut it short.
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
