#pragma once

#include <optional>
#include <unordered_map>

#include "game/monster/MonsterSpawn.h"
#include "ground/core/Singleton.h"

class ByteArray;
class GSArray;
class GSObject;
class MonsterAI;
struct BuffTimeData;
struct MAPDATA;

enum class eMonsterSyncDataType : int { None, Field, Dungeon, Pvp };

/// Creates, finds and removes the monsters of the current map. For an unknown key, returns null or does nothing.
class MonsterSpawnManager : public SingletonGameObject<MonsterSpawnManager> {
public:
    using Spawns = std::vector<std::shared_ptr<MonsterSpawn>>;
    using Monsters = std::vector<Ref<MonsterAI>>;

    Spawns spawnList;
    Monsters playerAggroList; // monsters that have any player as their target
    bool isLoadingMonster = false;
    bool IsInitLoadedMonster = false; // true if the map's own monsters have been created

    // Spawning.

    void HandleOnCompletedMapLoad(const MAPDATA* mapData);
    /// Spawns the map's own monsters. Their keys are row * 1000 + index.
    void StartSpawn(const MAPDATA& mapData, SpawnType spawnType, bool keepOld);
    /// Spawns a monster that the server announced, at a position in world units. If the key exists, restarts that
    /// monster.
    void StartSpawn(float x, float y, int mobArrangeNo, int monsterID, int monsterKey, const NetMonsterData& values,
                    SpawnType spawnType);
    void PartyMonsterRelocation();
    /// Advances `seed` past the random numbers that the monster uses.
    Ref<MonsterAI> CreateMonster(const std::shared_ptr<MonsterSpawn>& spawn, int monsterKey, Vector3 position,
                                 int& seed);

    struct Area {
        Rect rect; // in world units
        int atrLine = -1;
    };
    Area GetSpawnArea(const MAPDATA* mapData, const MOBARRANGE* row);
    static Rect CalcSpawnArea(const MAPDATA* mapData, const MOBARRANGE* row);

    // Waves, which replace all other monsters (MonsterWaves.cpp). The rows must stay valid as long as the waves; `row`
    // may be null.

    void StartSpawn(const MAPDATA& mapData, const std::vector<const InfiniteSpawnData*>& rows, const MOBARRANGE* row,
                    SpawnType spawnType, int delaySeconds);
    static bool IsWaveSpawnCompleted(const Spawns& spawners);
    Signal<> OnStartInfiniteTowerMobSpawn, OnEndInfiniteTowerMobSpawn;

    // The server's data about monsters (MonsterSync.cpp).

    /// For a field, the data is applied after the map's own monsters have been created.
    void SetMonsterSyncData(const GSArray& monsters, eMonsterSyncDataType kind);
    void SetMonsterSyncData(const ByteArray& positions, eMonsterSyncDataType kind);
    void ForgetMonsterSyncData() { processSyncData = nullptr; }
    void SetMonsterAggro(const GSArray& targets);

    // Removing.

    void ClearMonsters();
    void MemorizeMonsters(); // like ClearMonsters, but only marks the monsters' objects for reuse
    void ClearMonster(Ref<MonsterAI> monAI);
    void DestroyMonster(MonsterAI& monAI); // the monster's wave still counts it as alive
    static void RemoveMonsterFromSpawnList(MonsterAI& monAI);

    // Kills on the current map.

    void OnMonsterDead(int monsterKey);
    int GetMonsterKillCount(int monsterID) const;
    Signal<> OnPlayerMonsterKill;
    Signal<MonsterAIType, int> OnPlayerMonsterKill_AITYPE; // passes the monster's type and key

    // Searching (MonsterSearch.cpp). Lists are in the order of the Registry (below).

    Ref<MonsterAI> GetMonsterAI(int monsterKey) const;
    std::vector<int> GetMonsterKeyList(MonsterAIType exceptType = MonsterAIType::NONE) const;
    std::vector<int> GetMonsterKeyList(int monsterID, MonsterAIType exceptType) const;
    std::vector<int> GetMonsterKeyArr() const { return GetMonsterKeyList(); }
    Monsters GetMonsterAIList() const;
    Monsters GetMonsterAIList(int atrLine) const;
    Monsters GetMonsterAIList(MonsterAIType type) const;
    bool IsLockedMonster(int monsterKey) const; // whether a player outside the party is fighting the monster
    static bool CheckSearchCondition(const Ref<MonsterAI>& monAI, bool ignoreDead, bool ignoreLocked,
                                     bool ignoreInvisible, bool ignoreZeroPosition);
    /// The monster nearest to the hero. Those on preferredLine (if above 0) come first, and before all others the first
    /// one there that is fighting the hero or a party member.
    Ref<MonsterAI> GetNearestMonsterAI(const std::vector<int>& keys, int preferredLine, bool ignoreDead,
                                       bool ignoreLocked, bool ignoreInvisible, bool ignoreZeroPosition) const;

    static void RaidEpicBossEffect(const MonsterAI& monAI);
    void AddMonsterBuff(std::shared_ptr<BuffTimeData> buff, int monsterKey) const;
    void HandleOnRemoveCharEvent(int cid) const;

    // How models turn (MonsterMovementSetting).

    static bool DoRotateMovement();
    static float BaseRotateAngle();
    static float RotTime();

    void OnWake() override;

private:
    /// Keeps the monsters in order of insertion, but a new one reuses the slot that was freed last.
    class Registry {
    public:
        void Add(int key, Ref<MonsterAI> monAI);
        void Remove(int key);
        Ref<MonsterAI> Find(int key) const;
        const Monsters& Places() const { return places; } // null if free

    private:
        Monsters places;
        std::vector<size_t> freed;
        std::unordered_map<int, size_t> placeOf;
    };

    std::shared_ptr<MonsterSpawn> MakeSpawn(SpawnType spawnType, const MOBARRANGE* row, const MAPDATA* mapData,
                                            int monsterID, std::optional<NetMonsterData> values = {});
    Ref<SceneObject> GetMonsterPrefab(const MonsterGameData& record);
    void ForgetMap();

    Routine WaveSpawner(int delaySeconds);
    Routine DoWaveSpawn(Spawns spawners);
    void CreateWaveMonsters(const std::shared_ptr<MonsterSpawn>& spawner, int count, int& seed);

    void SyncMonsters(const GSArray& monsters, eMonsterSyncDataType kind);
    void SyncMonster(const GSObject& record, eMonsterSyncDataType kind);
    Routine SyncPositions(ByteArray positions);

    Ref<SceneObject> monsterGroup, monsterBase;
    std::unordered_map<int, Area> spawnAreaDic;               // by MOBARRANGE row
    std::unordered_map<int, Ref<SceneObject>> monsterPrefabs; // by model
    Registry monsterAIDic;
    std::unordered_map<int, int> monsterKillCountDic;
    Routine waveSpawnerRoutine;
    std::function<void()> processSyncData;
};
