#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"

#include <algorithm>

TABLE_MANAGER(InfiniteTowerDataManager);

void InfiniteTowerDataManager::ReadData(OrvaneDB& db) {
    spawnDataListDic_FloorSeq.Read(db.GameDB());
    Report_Progress_Read(0.5f);
    auto stages = db.GameDB()->ReadSQLData<InfiniteTowerData>();
    std::ranges::sort(stages, {}, &InfiniteTowerData::floor_seq);
    stageDataListDic.Set(std::move(stages));
}
