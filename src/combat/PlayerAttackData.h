#pragma once
#include <memory>

struct AnimationClip;

/// An attack or skill that a character can use.
struct PlayerAttackGroup {
    const struct SkillData* skillData = nullptr;
    std::shared_ptr<AnimationClip> animationClip;
};

/// One use of it.
struct PlayerAttackData {
    std::shared_ptr<PlayerAttackGroup> attackGroup;
};
