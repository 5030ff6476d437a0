#pragma once
#include "ground/data/tables/monsters/MonsterAIData.h"
#include "ground/data/tables/monsters/MonsterSkillGameData.h"

enum class MobPatternStateType : int { IDLE = 0, MOVE = 1 };

/// A monster's behaviour, in world units.
struct MonsterAIGameData {
    MonsterAIData baseData{};
    int id = 0;
    float searchRange = 0, searchRadius = 0; // each radius is the range squared
    float attackRange = 0, attackRadius = 0;
    float moveSpeed = 0, chaseSpeed = 0;
    int patternCount = 0;
    int moveMaxTime = 0;                            // in milliseconds
    float chaseStateTime = 0;                       // in seconds
    std::array<MonsterSkillGameData, 5> skillDatas; // the normal attack, followed by the four skills

    MonsterAIGameData() = default;
    explicit MonsterAIGameData(const MonsterAIData& row);

    // The steps of a patrol, chosen with the shared random table.
    int GetRandomPatternTime(int index, MobPatternStateType state) const; // in milliseconds
    MobPatternStateType GetRandomPatternStateType(int index, MobPatternStateType previous) const;
};
