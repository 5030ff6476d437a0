#pragma once
#include "engine/Signal.h"
#include "engine/models/Animation.h"

/// The events that clips can have, and the signals that they raise.
#define ANIMATION_EVENTS(ROW)                \
    ROW(DoHit, OnDoHit)                      \
    ROW(AttackContinue, OnAttackContinue)    \
    ROW(AttackEnd, OnAttackEnd)              \
    ROW(MotionEnd, OnMotionEnd)              \
    ROW(SkillConnect, OnSkillConnect)        \
    ROW(EffectStart, OnEffectStart)          \
    ROW(HideCharacter, OnHideCharacter)      \
    ROW(ShowCharacter, OnShowCharacter)      \
    ROW(HideWeapon, OnHideWeapon)            \
    ROW(ShowWeapon, OnShowWeapon)            \
    ROW(CheckHit, OnCheckHit)                \
    ROW(CheckAndDoHit, OnCheckAndDoHit)      \
    ROW(social_std, OnSocialstd)             \
    ROW(social_1_debuff, OnSocial_1_debuff)  \
    ROW(social_2_debuff, OnSocial_2_debuff)  \
    ROW(social_3_action, OnSocialAction)     \
    ROW(social_4_damage, OnSocialDamage)     \
    ROW(social_5_death, OnSocialDeath)       \
    ROW(social_6_smile, OnSocialSmile)

/// Raises signals for the events in a model's clips. Must be on the same object as the model's Animation.
class AnimationHit : public Component, public AnimationEventReceiver {
public:
    using EventTrigger = Signal<>;
#define ROW(event, signal) EventTrigger signal;
    ANIMATION_EVENTS(ROW)
#undef ROW

    void OnAnimationEvent(const AnimationEvent& event) override;
};
