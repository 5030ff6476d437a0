/*
 * Maps each position where an effect can be attached to the name of a skeleton bone. Callers pass
 * the enum value and get the row or the bone name directly.
 */
#pragma once
#include "ground/core/EnumBaseType.h"
#include "ground/core/NamedEnum.h"

// The values are the keys of the rows and run from 0 to 8, in line with Count = 9. A new position
// needs a value here, a row in the list and a higher Count.
NAMED_ENUM(eEffectGroupPositionType, int,
    ROOT = 0,
    ATTACK_AREA = 1,
    HEAD = 2,
    LEFT_HAND = 3,
    RIGHT_HAND = 4,
    LEFT_FOOT = 5,
    RIGHT_FOOT = 6,
    PELVIS = 7,
    TAIL = 8,
)

#define EFFECT_GROUP_POSITIONS(ROW) \
    ROW(Root, ROOT, "루트", "ROOT") \
    ROW(AttackArea, ATTACK_AREA, "공격 범위", "ROOT") \
    ROW(Head, HEAD, "머리", "Bip001 HeadNub") \
    ROW(LeftHand, LEFT_HAND, "왼손", "Bip001 L Hand") \
    ROW(RightHand, RIGHT_HAND, "오른손", "Bip001 R Hand") \
    ROW(LeftFoot, LEFT_FOOT, "왼발", "Bip001 L Toe0") \
    ROW(RightFoot, RIGHT_FOOT, "오른발", "Bip001 R Toe0") \
    ROW(Pelvis, PELVIS, "허리", "Bip001 Pelvis") \
    ROW(Tail, TAIL, "꼬리", "Bip001 Tail")

/// The part of a character to which an effect group is attached.
struct EffectGroupPositionType : EnumBaseType<EffectGroupPositionType> {
    // Not unique: Root and AttackArea both use "ROOT", so tell positions apart by posType or key.
    std::string boneName;
    // The same number as the key, which the .cpp casts from this enum value.
    eEffectGroupPositionType posType;
    ENUM_ROWS(EffectGroupPositionType, EFFECT_GROUP_POSITIONS)
    static constexpr int Count = 9;

    /// Returns Root for an unknown value.
    static const EffectGroupPositionType* GetEffectGroupPositionType(eEffectGroupPositionType type);
    static const std::string& GetBoneName(eEffectGroupPositionType type);
    static std::span<const EffectGroupPositionType> GetList() { return Rows(); }
};
