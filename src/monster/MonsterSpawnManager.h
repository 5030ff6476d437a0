#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

class MonsterAI;
struct MAPDATA;

/// Makes and removes the monsters of a map.
class MonsterSpawnManager : public SingletonGameObject<MonsterSpawnManager> {
public:
    void HandleOnCompletedMapLoad(const MAPDATA* mapData) { PENDING("spawning monsters"); }
    void ClearMonsters() { PENDING("removing monsters"); }
    void ClearMonster(MonsterAI& monAI) { PENDING("removing monsters"); }
    void DestroyMonster(MonsterAI& monAI) { PENDING("removing monsters"); }
};
