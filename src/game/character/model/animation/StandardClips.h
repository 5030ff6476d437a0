#pragma once
#include "engine/WrapMode.h"
#include "ground/data/tables/constants/CommonAnimation.h"
#include "ground/data/tables/sets/AnimationDefaultGroup.h"

#include <array>

/// Clips that all characters use, regardless of their weapon. They are in the bundle with the standard clips.
struct StandardClip {
    const char* name;
    AnimationLayers layer;
    WrapMode wrapMode;
};
inline constexpr auto standardClips = [] {
    using namespace Constants::CommonAnimation;
    using enum AnimationLayers;
    using enum WrapMode;
    return std::to_array<StandardClip>({
        {ladderIdleString, BasicMovementLayer, Loop},
        {ladderUpString, BasicMovementLayer, Loop},
        {ladderDownString, BasicMovementLayer, Loop},
        {ropeIdleString, BasicMovementLayer, Loop},
        {ropeUpString, BasicMovementLayer, Loop},
        {ropeDownString, BasicMovementLayer, Loop},
        {horizontalRopeMoveString, BasicMovementLayer, Loop},
        {horizontalRopeIdleString, BasicMovementLayer, Loop},
        {stunString, HitLayer, Loop},
        {freezeString, HitLayer, Loop},
        {sleepString, HitLayer, Loop},
        {knockDownString, HitLayer, Once},
        {dieDownString, DeathLayer, ClampForever},
        {dieUpString, DeathLayer, Once},
        {dieEndString, DeathLayer, ClampForever},
        {damageString, BlendAnimationLayer, Once},
    });
}();
