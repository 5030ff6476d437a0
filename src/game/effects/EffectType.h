#pragma once
#include "ground/core/EnumBaseType.h"

#define EFFECT_TYPES(ROW)                                      \
    ROW(EffectType_Revival, 0, "FX_023_Resurrection")          \
    ROW(EffectType_Dead, 1, "FX_08_Charactor_Die")             \
    ROW(EffectType_Fever, 2, "FX_021_Fever")                   \
    ROW(EffectType_ConsumeHPPotion, 3, "FX_Potion")            \
    ROW(EffectType_Walk, 5, "FX_Walk_Jump_Floor")              \
    ROW(EffectType_Jump, 6, "FX_Walk_Jump_Burst_01")           \
    ROW(EffectType_Jump2, 7, "FX_Walk_Jump_Burst_02")          \
    ROW(EffectType_Teleport, 8, "FX_07_Teleport")              \
    ROW(EffectType_SocialEmoticon, 9, "SocialMotionSlot")      \
    ROW(EffectType_CharacterToggle, 10, "FX_CharSkill_Effect") \
    ROW(EffectType_Logging, 11, "FX_Gather_Firewood")          \
    ROW(EffectType_Herb, 12, "FX_Gather_Leaf")                 \
    ROW(EffectType_Mining, 13, "FX_Gather_Mining")             \
    ROW(EffectType_LevelUp, 14, "FX_09_Character_Level_up")    \
    ROW(EffectType_EnterBehemoth, 15, "FX_BehemothEnter")      \
    ROW(EffectType_Digging, 16, "FX_Gather_Shoveling")         \
    ROW(EffectType_Drill, 17, "FX_Gather_Drill")               \
    ROW(EffectType_ConsumeFood, 18, "FX_Food")

/// Effects for character events. They are loaded by name, not pooled. The value is the template's name.
struct EffectType : EnumBaseType<EffectType> {
    ENUM_ROWS(EffectType, EFFECT_TYPES)
};
