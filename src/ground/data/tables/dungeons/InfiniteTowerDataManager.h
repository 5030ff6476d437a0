#pragma once
#include "engine/Pending.h"
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/dungeons/InfiniteSpawnData.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"

/// The stages of the solo dungeons, and their monsters.
class InfiniteTowerDataManager
    : public OrvaneDataMono<InfiniteTowerDataManager, eDataManagerType::InfiniteTowerDataManager> {
public:
    const InfiniteTowerData* GetStageData(int floorSeq) const { return stageDataListDic.Find(floorSeq); }
    auto GetSpawnDataList(int floorSeq) const { return spawnDataListDic_FloorSeq.All(floorSeq); } // in table order
    std::vector<const InfiniteTowerData*> GetMonsterTowerList() const { // the floors of this season
        return PENDING("the tower's seasons", std::vector<const InfiniteTowerData*>());
    }
    void ReadData(OrvaneDB& db) override;

private:
    Table<&InfiniteTowerData::floor_seq> stageDataListDic; // rows by rising floor_seq
    Table<&InfiniteSpawnData::floor_seq, Duplicates::FirstWins> spawnDataListDic_FloorSeq;
};
