/*
 * Keeps the default animations in one macro list, from which the struct's rows are declared here
 * and defined in the .cpp. Each row ties a clip to the layer it plays on and to what happens at
 * its end. The layer numbers settle which clip wins when several play, so a stunned character
 * shows the stun over a gathering motion, and a death over both.
 */
#pragma once
#include "engine/WrapMode.h"
#include "ground/core/EnumBaseType.h"

/// Animations on a higher layer override those on lower ones.
enum class AnimationLayers : int {
    // Holds the looping ladder and rope clips. As the lowest layer, it gives way to all the
    // others.
    BasicMovementLayer = 0,
    // Holds the enchanting clips for pets and weapons, which play once.
    ExtraAnimationLayer = 1,
    BlendAnimationLayer = 2,
    // Holds the gathering clips too: those numbered 1 clamp at their end, and those numbered 2
    // loop.
    AttackLayer = 3,
    // Stun, freeze and sleep loop for as long as the state lasts, but a knockdown plays once.
    HitLayer = 4,
    // Must stay the highest, so that no hit or attack clip covers a death.
    DeathLayer = 5,
};

/// Name, clip of Constants::CommonAnimation, layer, wrap mode.
#define DEFAULT_ANIMATIONS(ROW) \
    ROW(LadderIdleString, ladderIdleString, BasicMovementLayer, Loop) \
    ROW(LadderUpString, ladderUpString, BasicMovementLayer, Loop) \
    ROW(LadderDownString, ladderDownString, BasicMovementLayer, Loop) \
    ROW(RopeIdleString, ropeIdleString, BasicMovementLayer, Loop) \
    ROW(RopeUpString, ropeUpString, BasicMovementLayer, Loop) \
    ROW(RopeDownString, ropeDownString, BasicMovementLayer, Loop) \
    ROW(HorizontalRopeMoveString, horizontalRopeMoveString, BasicMovementLayer, Loop) \
    ROW(HorizontalRopeIdleString, horizontalRopeIdleString, BasicMovementLayer, Loop) \
    ROW(PetEnchantString, PetEnchantString, ExtraAnimationLayer, Once) \
    ROW(PetEnchantSuccessString, PetEnchantSuccessString, ExtraAnimationLayer, Once) \
    ROW(PetEnchantFailString, PetEnchantFailString, ExtraAnimationLayer, Once) \
    ROW(WeaponEnchantString, WeaponEnchantString, ExtraAnimationLayer, Once) \
    ROW(WeaponEnchantSuccessString, WeaponEnchantSuccessString, ExtraAnimationLayer, Once) \
    ROW(WeaponEnchantFailString, WeaponEnchantFailString, ExtraAnimationLayer, Once) \
    ROW(StunString, stunString, HitLayer, Loop) \
    ROW(FreezeString, freezeString, HitLayer, Loop) \
    ROW(SleepString, sleepString, HitLayer, Loop) \
    ROW(KnockDown, knockDownString, HitLayer, Once) \
    ROW(DieDownString, dieDownString, DeathLayer, ClampForever) \
    ROW(DieUpString, dieUpString, DeathLayer, Once) \
    ROW(DieEndString, dieEndString, DeathLayer, ClampForever) \
    ROW(HerbString1, HerbString1, AttackLayer, ClampForever) \
    ROW(MiningStringL1, MiningStringL1, AttackLayer, ClampForever) \
    ROW(MiningStringR1, MiningStringR1, AttackLayer, ClampForever) \
    ROW(FishingString1, FishingString1, AttackLayer, ClampForever) \
    ROW(LoggingStringL1, LoggingStringL1, AttackLayer, ClampForever) \
    ROW(LoggingStringR1, LoggingStringR1, AttackLayer, ClampForever) \
    ROW(HerbString2, HerbString2, AttackLayer, Loop) \
    ROW(MiningStringL2, MiningStringL2, AttackLayer, Loop) \
    ROW(MiningStringR2, MiningStringR2, AttackLayer, Loop) \
    ROW(FishingString2, FishingString2, AttackLayer, Loop) \
    ROW(LoggingStringL2, LoggingStringL2, AttackLayer, Loop) \
    ROW(LoggingStringR2, LoggingStringR2, AttackLayer, Loop)

/// The animations that every character model has.
struct AnimationDefaultGroup : EnumBaseType<AnimationDefaultGroup, std::string_view, AnimationLayers> {
    // An owned copy of the text that is also the key.
    std::string animationName;
    // Equal to the base's Value, because the .cpp fills both from the same macro argument.
    AnimationLayers layer;
    WrapMode wrapMode;
    // Takes the same list as the definition in the .cpp, so a new animation needs only a new line
    // in the macro.
    ENUM_ROWS(AnimationDefaultGroup, DEFAULT_ANIMATIONS)

    static std::span<const AnimationDefaultGroup> GetBasicAnimations() { return Rows(); }
};
