#pragma once
#include "core/Singleton.h"
#include "engine/Pending.h"

class MonsterAI;

/// Makes and removes the monsters of a map.
class MonsterSpawnManager : public SingletonGameObject<MonsterSpawnManager> {
public:
    void ClearMonster(MonsterAI& monAI) { PENDING("removing monsters"); }
    void DestroyMonster(MonsterAI& monAI) { PENDING("removing monsters"); }
};
