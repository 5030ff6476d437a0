#pragma once
#include "game/character/model/animation/RoleAnimation.h"

class InitPet;
class PetAI;

enum class PetAnimationNames : int {
    WALK, IDLE, ATTACK, DIE, DAMAGE, JUMPUP, JUMPDOWN, BATTLEIDLE, CASTING, PLAYERDEAD, BOSSKILL, WAITIDLE,
};

/// Plays a pet's animation clips, in the field or in a house.
class PetAnimation : public RoleAnimation {
public:
    using enum PetAnimationNames;
    using RoleAnimation::Init;
    void Init(Ref<Animation> animation, Clips animationClips);
    void AddMovementEvents(const Ref<InitPet>& petInit);
    void SetMovementSpeed(float aniSpeed) { SetAnimationClipSpeed(GetAnimationString(WALK), aniSpeed); }
    float GetCatingAnimationLength() const { return GetAnimationLength(GetAnimationString(CASTING)); }

    void PlayIdleAnimation(float speed) override { PlayRole(IDLE, speed); }
    void PlayRunAnimation() override { PlayRole(WALK); }
    void PlayBattleIdleAnimation(float speed) override { PlayRole(BATTLEIDLE, speed); }
    void PlayJumpUpAnimation(float speed) override { PlayRole(JUMPUP, speed); }
    void PlayJumpDownAnimation(float speed) override { PlayRole(JUMPDOWN, speed); }
    void PlayCastingAnimation(float speed) override { PlayRole(CASTING, speed); }
    void PlayPetDeathAnimation(float speed) override { PlayRole(PLAYERDEAD, speed); }
    void PlayPetVictoryAnimation(float speed) override { PlayRole(BOSSKILL, speed); }
    void PlayWaitIdleAnimation(float speed) override { PlayRole(WAITIDLE, speed); }
    void PlayDamageAnimation() override { PlayRole(DAMAGE); }

private:
    void OnEnterIdle();
    Ref<PetAI> petAI;
    bool hasBattleIdle = false;
};
