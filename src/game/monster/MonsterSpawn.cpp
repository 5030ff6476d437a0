#include "game/monster/MonsterSpawn.h"

#include <algorithm>

#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/monsters/MOBARRANGE.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"

NetMonsterData::NetMonsterData(int curHP, int maxHP, float waitTime, float modelScale, int passiveID01, int passiveID02)
    : curHP(curHP), maxHP(maxHP), waitTime(waitTime > 0 ? waitTime : 0.1f), modelScale(modelScale),
      passiveID01(passiveID01), passiveID02(passiveID02) {}

NetMonsterData::NetMonsterData(const MonsterGameData& record, float waitTime, float modelScale)
    : NetMonsterData(record.stat.hp, record.stat.hp, waitTime, modelScale, record.stat.passive_option_id1,
                     record.stat.passive_option_id2) {}

float NetMonsterData::ScaleOf(int monsterID, int hundredths) {
    if (hundredths != 0) return static_cast<float>(hundredths) * 0.01f;
    return MonsterDataManager::Instance()->GetMobData(monsterID)->stat.size;
}

MonsterAIType MonsterSpawn::GetMonsterAIType() const {
    using enum MonsterAIType;
    const bool boss = monsterData->isBoss;
    switch (spawnType) {
    case SpawnType::FIELD:
        if (mobArrange->RespawnTime2 == 0) return monsterData->isHybrid ? FIELD_NORMAL_HYBRID : FIELD_NORMAL;
        [[fallthrough]];
    case SpawnType::AI_FIELD_SPAWN: return boss ? FIELD_SPAWN_BOSS : FIELD_SPAWN_NORMAL;
    case SpawnType::DUNGEON: return boss ? DUNGEON_BOSS : DUNGEON_NORMAL;
    case SpawnType::LOCAL: return boss ? LOCAL_BOSS : LOCAL_NORMAL;
    case SpawnType::TUTORIAL: return boss ? TUTORIAL_BOSS : TUTORIAL_NORMAL;
    case SpawnType::AI_EPIC_BOSS:
    case SpawnType::AI_RARE_BOSS: return FIELD_RAID_BOSS;
    case SpawnType::AI_PVP_SPAWN: return PVP_NORMAL;
    }
    return FIELD_NORMAL;
}

Vector3 MonsterSpawn::GetSpawnPos(float x, float y) const {
    Vector2 point{std::max(spawnArea.x, std::min(x, spawnArea.Right())),
                  std::max(spawnArea.y, std::min(y, spawnArea.Top()))};
    if (const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData())
        point = MapDataManager::Instance()->heightMapGroup.GetFixedPos(mobArrange->DynamicType, map->MapIndex, point);
    return {point.x, point.y, monsterDepth};
}
