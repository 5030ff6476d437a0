#pragma once
#include "ground/data/tables/monsters/MonsterAIGameData.h"
#include "ground/data/tables/monsters/MonsterData.h"

struct BuffGameData;
struct SoundConditionData;

struct MonsterStatGameData {
    int level = 0;
    float size = 0; // 1 is the normal size
    int hp = 0, atk = 0, def = 0, mDef = 0;
    int criticalRate = 0, criticalDmg = 0, accuracyRate = 0, dodgeRate = 0;
    int passive_option_id1 = 0, passive_option_id2 = 0;
    const BuffGameData* passiveOption01 = nullptr; // the buffs with the ids in MonsterData; null for 0
    const BuffGameData* passiveOption02 = nullptr;

    MonsterStatGameData() = default;
    explicit MonsterStatGameData(const MonsterData& row);
};

/// A kind of monster with its name, model, stats and behaviours.
struct MonsterGameData {
    MonsterData baseData{};
    int monsterID = 0, global_monsterID = 0;
    std::string name;
    int iconIndex = 0;
    std::string templateIndex;    // name of the model's template
    std::string templateSequence; // bundle of the template: "Public/MONSTER/007", or empty
    bool isBoss = false, isHybrid = false;
    MonsterType mobType{};
    MonsterTargetType targetType{};
    MonsterMoveType moveType{};
    AttributeType attributeType{};
    MonsterStatGameData stat;
    MonsterAIGameData mainAI, bossAI;

    MonsterGameData() = default;
    /// If the tables don't have the model or behaviour, uses MonsterDataManager's default.
    explicit MonsterGameData(const MonsterData& row);

    /// Null if it makes no sounds.
    const SoundConditionData* soundData() const;

private:
    mutable const SoundConditionData* SoundData = nullptr;
};
