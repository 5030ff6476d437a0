#pragma once
#include "ground/core/ValueSets.h"
#include "ground/data/tables/monsters/MonsterSkillData.h"

#include <vector>

struct EffectGroupData;

/// One attack of a monster: its normal attack or a skill. Times are in seconds, lengths in pixels.
struct MonsterSkillGameData {
    int id = 0;
    int dmg = 0;
    bool canUse = false; // false for a placeholder
    bool isSkill = false;
    AttributeType attributeType{};
    eMonsterAttackType attackType{};
    int priority = 0;
    float hpRate = 0;
    float coolTime = 0, castingStateTime = 0, attackStateTime = 0;
    bool isCastingIgnoreState = false;
    int knockback_x = 0;
    std::vector<const EffectGroupData*> effectGroupDataList;
    std::string skillAreaEffect;
    int tickCount = 0;
    float tickTime = 0;
    int atkRectLeft = 0, atkRectTop = 0, atkRectRight = 0, atkRectBot = 0;
    int dmgRectX = 0;
    int soundconditionid = 0;

    /// Creates a placeholder for a slot without a skill.
    MonsterSkillGameData() = default;
    explicit MonsterSkillGameData(int id) : id(id) {}
    /// stateTime and coolTime are in milliseconds.
    MonsterSkillGameData(const MonsterSkillData& row, bool isSkill, int priority, float hpRate, int stateTime,
                         int coolTime, bool isCastingIgnoreState, std::vector<const EffectGroupData*> effects);
};
