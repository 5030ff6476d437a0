#pragma once

#include <vector>

#include "engine/Ref.h"
#include "engine/Vector.h"

class SceneObject;
struct InfiniteSpawnData;
struct MOBARRANGE;
struct MonsterGameData;

/// The monster's type. It decides who controls the monster, and how it appears and disappears: see
/// MonsterCreateDataValues.
enum class MonsterAIType : int {
    NONE = -1, FIELD_NORMAL, FIELD_NORMAL_HYBRID, FIELD_SPAWN_BOSS, FIELD_SPAWN_NORMAL, FIELD_RAID_BOSS,
    DUNGEON_NORMAL, DUNGEON_BOSS, LOCAL_NORMAL, LOCAL_BOSS, TUTORIAL_NORMAL, TUTORIAL_BOSS, PVP_NORMAL,
};

/// How the monster was created. The AI_ types are announced by the server.
enum class SpawnType : int {
    FIELD, DUNGEON, LOCAL, TUTORIAL, AI_EPIC_BOSS, AI_RARE_BOSS, AI_PVP_SPAWN, AI_FIELD_SPAWN,
};

/// A monster's initial values.
struct NetMonsterData {
    int curHP = 1, maxHP = 1;
    float waitTime = 2; // seconds until the monster acts
    float modelScale = 1;
    int passiveID01 = 0, passiveID02 = 0;

    NetMonsterData() = default;
    NetMonsterData(int curHP, int maxHP, float waitTime, float modelScale, int passiveID01, int passiveID02);
    NetMonsterData(const MonsterGameData& record, float waitTime, float modelScale);

    /// Converts the server's scale (in hundredths) to a model scale. 0 means the monster's size in the table.
    static float ScaleOf(int monsterID, int hundredths);
};

/// Where and how monsters of one kind are spawned. Shared by all monsters of that kind.
struct MonsterSpawn {
    SpawnType spawnType = SpawnType::FIELD;
    const MOBARRANGE* mobArrange = nullptr; // for a wave without a row, this row contains only zeros
    const MonsterGameData* monsterData = nullptr;
    MonsterAIType monsterAIType = MonsterAIType::FIELD_NORMAL;
    NetMonsterData netMonsterData;
    Ref<SceneObject> monsterPrefab;
    Rect spawnArea; // in world units
    int spawnATRLine = -1;

    // Only for waves.
    const InfiniteSpawnData* towerSpawnData = nullptr;
    std::vector<int> spawnedMonsters; // keys of the living monsters
    int totalSpawned = 0;
    float lastSpawnTime = 0; // seconds since the last spawn

    MonsterAIType GetMonsterAIType() const;
    /// The nearest point in the spawn area, on the ground of the row's layer.
    Vector3 GetSpawnPos(float x, float y) const;
};

inline constexpr float monsterDepth = -4;
