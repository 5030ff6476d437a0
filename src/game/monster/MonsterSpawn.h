#pragma once

#include <vector>

#include "engine/Ref.h"
#include "engine/Vector.h"

class SceneObject;
struct InfiniteSpawnData;
struct MOBARRANGE;
struct MonsterGameData;

/// Who runs a monster and how it comes and goes: see MonsterCreateDataValues.
enum class MonsterAIType : int {
    NONE = -1, FIELD_NORMAL, FIELD_NORMAL_HYBRID, FIELD_SPAWN_BOSS, FIELD_SPAWN_NORMAL, FIELD_RAID_BOSS,
    DUNGEON_NORMAL, DUNGEON_BOSS, LOCAL_NORMAL, LOCAL_BOSS, TUTORIAL_NORMAL, TUTORIAL_BOSS, PVP_NORMAL,
};

/// How it came to be. The AI_ ones were announced by the server.
enum class SpawnType : int {
    FIELD, DUNGEON, LOCAL, TUTORIAL, AI_EPIC_BOSS, AI_RARE_BOSS, AI_PVP_SPAWN, AI_FIELD_SPAWN,
};

/// What a monster starts with.
struct NetMonsterData {
    int curHP = 1, maxHP = 1;
    float waitTime = 2; // seconds until it acts
    float modelScale = 1;
    int passiveID01 = 0, passiveID02 = 0;

    NetMonsterData() = default;
    NetMonsterData(int curHP, int maxHP, float waitTime, float modelScale, int passiveID01, int passiveID02);
    NetMonsterData(const MonsterGameData& record, float waitTime, float modelScale);

    /// The scale that the server's hundredths stand for: 0 is the monster's size in the table.
    static float ScaleOf(int monsterID, int hundredths);
};

/// Where and how monsters of one kind are made; they all share it.
struct MonsterSpawn {
    SpawnType spawnType = SpawnType::FIELD;
    const MOBARRANGE* mobArrange = nullptr; // all 0 for a wave without a row
    const MonsterGameData* monsterData = nullptr;
    MonsterAIType monsterAIType = MonsterAIType::FIELD_NORMAL;
    NetMonsterData netMonsterData;
    Ref<SceneObject> monsterPrefab;
    Rect spawnArea; // in the world
    int spawnATRLine = -1;

    // Of a wave.
    const InfiniteSpawnData* towerSpawnData = nullptr;
    std::vector<int> spawnedMonsters; // the keys of those that live
    int totalSpawned = 0;
    float lastSpawnTime = 0; // seconds since the last ones came

    MonsterAIType GetMonsterAIType() const;
    /// The point of the area that is nearest, on the row's layer of ground.
    Vector3 GetSpawnPos(float x, float y) const;
};

inline constexpr float monsterDepth = -4;
