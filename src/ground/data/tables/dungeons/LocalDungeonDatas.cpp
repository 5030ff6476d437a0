/*
 * Builds the display form of a solo dungeon stage by joining its row with its name text, its
 * spawns and their monster kinds. The object keeps pointers to the table rows, so it must not
 * outlive them. The stage and monster managers must be loaded before one is constructed.
 */
#include "ground/data/tables/dungeons/LocalDungeonDatas.h"

#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/monsters/MonsterDataManager.h"
#include "ground/data/texts/cText.h"

#include <algorithm>

LocalDungeonDatas::LocalDungeonDatas(const InfiniteTowerData& stage)
    : stageData(&stage), gameType(InfiniteTowerDataManager::GetDataLocalGameType(stage.floor_seq)),
      dungeonName(cText::GetText(stage.inifinity_name_id)), suggestAtk(stage.suggest_atk),
      suggestDef(stage.suggest_def),
      lvLimit(stage.ed_level), diff{stage.day_dungeon_diff}, dayType{stage.day_of_week}, floorType{stage.floor_type},
      rewardData(stage.gift_type, stage.gift, stage.item_count) {
    for (const InfiniteSpawnData& spawn : InfiniteTowerDataManager::Instance()->GetSpawnDataList(stage.floor_seq)) {
        spawnList.push_back(&spawn);
        const MonsterGameData* kind = MonsterDataManager::Instance()->GetMobData(spawn.mob_id);
        // Kinds are compared by pointer. Three spawns of the kinds A, A and B give three entries
        // in spawnList but two here.
        if (std::ranges::find(mobDataList, kind) == mobDataList.end()) mobDataList.push_back(kind);
    }
}
