#pragma once

#include <memory>

#include "game/monster/MonsterSpawn.h"
#include "ground/data/tables/monsters/MOBARRANGE.h"
#include "ground/data/tables/monsters/MonsterGameData.h"

class MonsterAI;

/// One monster's data from the tables and its spawn.
struct MonsterDataValues {
    std::shared_ptr<MonsterSpawn> monsterSpawnData;
    MonsterTargetType ai_MonsterTargetType{};
    const MonsterAIGameData* monsterAIData = nullptr; // the row for the monster's current behaviour

    void SetSpawnData(std::shared_ptr<MonsterSpawn> spawn) { monsterSpawnData = std::move(spawn); }
    void SetAIData(const MonsterAI& monAI);
    // num 0: the first passive buff, otherwise the second; null if the monster has none
    const BuffGameData* GetPassiveID(int num) const;

    const MonsterGameData* monsterData() const { return monsterSpawnData->monsterData; }
    int monsterID() const { return monsterData()->monsterID; }
    const std::string& monsterName() const { return monsterData()->name; }
    int level() const { return monsterData()->stat.level; }
    MonsterType monsterType() const { return monsterData()->mobType; }
    AttributeType monsterAttributeType() const { return monsterData()->attributeType; }
    MonsterMoveType monsterMoveType() const { return monsterData()->moveType; }
    bool flies() const { return monsterMoveType() == MonsterMoveType::FLY; }

    MonsterAIType monsterAIType() const { return monsterSpawnData->monsterAIType; }
    bool isEpic() const { return monsterSpawnData->spawnType == SpawnType::AI_EPIC_BOSS; }
    /// Whether it is a normal monster of the field, which belongs to the player who fights it.
    bool isFieldNormal() const {
        return monsterAIType() == MonsterAIType::FIELD_NORMAL || monsterAIType() == MonsterAIType::FIELD_NORMAL_HYBRID;
    }
    float waitTime() const { return monsterSpawnData->netMonsterData.waitTime; }
    float modelScale() const { return monsterSpawnData->netMonsterData.modelScale; }
    int maxHP() const { return monsterSpawnData->netMonsterData.maxHP; }
    int curHP() const { return monsterSpawnData->netMonsterData.curHP; } // the HP with which the monster was created
    int respawnTime() const { return monsterSpawnData->mobArrange->RespawnTime; }
    int layer() const { return monsterSpawnData->mobArrange->DynamicType; }
    Rect spawnArea() const { return monsterSpawnData->spawnArea; }
    int spawnATR() const { return monsterSpawnData->spawnATRLine; }

    float searchRadius() const { return monsterAIData->searchRadius; } // searchRadius and normalAttackRange are squared
    float normalAttackRange() const { return monsterAIData->attackRadius; }
    float aiMoveSpeed() const { return monsterAIData->moveSpeed; }
    float aiChaseSpeed() const { return monsterAIData->chaseSpeed; }
    float aiChaseGiveUpTime() const { return monsterAIData->chaseStateTime; }
};
