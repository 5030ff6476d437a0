#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

class GSArray;
class MonsterAI;
struct MAPDATA;

/// Makes and removes the monsters of a map.
class MonsterSpawnManager : public SingletonGameObject<MonsterSpawnManager> {
public:
    void HandleOnCompletedMapLoad(const MAPDATA* mapData) { PENDING("spawning monsters"); }
    void ClearMonsters() { PENDING("removing monsters"); }
    void ClearMonster(MonsterAI& monAI) { PENDING("removing monsters"); }
    void DestroyMonster(MonsterAI& monAI) { PENDING("removing monsters"); }
    enum class SyncType : int { Field, Dungeon };
    void SetMonsterSyncData(const GSArray& monsters, SyncType kind) { PENDING("the server's monsters"); }
    void SetMonsterAggro(const GSArray& targets) { PENDING("the server's monsters"); }
    void PartyMonsterRelocation() { PENDING("the server's monsters"); }
};
