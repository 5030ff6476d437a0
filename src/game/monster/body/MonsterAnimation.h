#pragma once
#include "game/character/model/animation/RoleAnimation.h"

class MonsterAI;
class MonsterAnimation;

enum class MonsterAnimationNames : int { WALK, IDLE, ATTACK, DIE, DAMAGE, SKILL1, SKILL2, SKILL3, SKILL4, FDIE };

/// How a monster reacts to a hit.
struct I_PlayHitAnim {
    void (*Execute)(MonsterAnimation& monsterAnimation, bool isDead, bool isCasting);
};
extern const I_PlayHitAnim PlayHitAnim_DEFAULT, PlayHitAnim_NONE;

/// What happens after the death clip: the model is hidden, and the monster is respawned, cleared or destroyed.
struct I_OnDeadAnimEnd {
    void (*Execute)(MonsterAI& monAI);
};
extern const I_OnDeadAnimEnd OnDeadAnimEnd_DEFAULT, OnDeadAnimEnd_DESTROY, OnDeadAnimEnd_LOCAL_DESTROY;

/// Plays a monster's animation clips.
class MonsterAnimation : public RoleAnimation {
public:
    using enum MonsterAnimationNames;
    // Set by the monster's AI.
    I_PlayHitAnim playHitAnim = PlayHitAnim_DEFAULT;
    I_OnDeadAnimEnd onDeadAnimEnd = OnDeadAnimEnd_DEFAULT;

    using RoleAnimation::Init;
    void Init(Ref<Animation> animation, Clips animationClips);

    std::string GetAttackAnimationString(int skillID) const; // skills 1 to 4 have their own clips
    void PlayAttackAnimation(int skillID);                   // doesn't restart a clip that is already playing
    void PlayIdleAnimation(float speed) override { PlayRole(IDLE, speed); }
    void PlayRunAnimation() override { PlayRole(WALK); }
    void PlayMonsterRunAnimation(float speed) { PlayRole(WALK, speed); }
    void PlayMonsterDeadAnimation(Action action, bool isFDeath);
    void PlayMonsterHitAnimation(bool isDead, bool isCasting);
};
