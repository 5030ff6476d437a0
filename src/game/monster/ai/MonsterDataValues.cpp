/*
 * Picks the table row that steers a monster and finds its passive buffs, mostly from the spawn
 * data that SetSpawnData has to store first.
 */
#include "game/monster/ai/MonsterDataValues.h"

#include "game/monster/MonsterAI.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"

void MonsterDataValues::SetAIData(const MonsterAI& monAI) {
    // Checked before the grade, so even a boss uses the shared tutorial row in a tutorial.
    if (monAI.createDatas.broadCastType == eI_BroadCastType::TUTORIAL)
        monsterAIData = &MonsterDataManager::Instance()->tutorialMobAI;
    else monsterAIData = monAI.aiGradeType == eAiGradeType::NORMAL ? &monsterData()->mainAI : &monsterData()->bossAI;
    ai_MonsterTargetType = monAI.getTargetType();
}

const BuffGameData* MonsterDataValues::GetPassiveID(int num) const {
    if (monsterAIType() != MonsterAIType::FIELD_RAID_BOSS)
        return num == 0 ? monsterData()->stat.passiveOption01 : monsterData()->stat.passiveOption02;
    // A field raid boss gets its passives as ids from its spawn data, where 0 means none.
    const NetMonsterData& sent = monsterSpawnData->netMonsterData;
    const int id = num == 0 ? sent.passiveID01 : sent.passiveID02;
    return id != 0 ? BuffDataManager::Instance()->GetBuffDatas(id) : nullptr;
}
