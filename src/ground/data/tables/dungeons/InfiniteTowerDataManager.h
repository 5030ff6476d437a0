#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/dungeons/InfiniteSpawnData.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/data/tables/dungeons/LocalDungeonDatas.h"

/// The stages of the solo dungeons, and their monsters.
class InfiniteTowerDataManager
    : public OrvaneDataMono<InfiniteTowerDataManager, eDataManagerType::InfiniteTowerDataManager> {
public:
    using Stages = std::vector<const InfiniteTowerData*>;

    /// Told by the range that the stage's key is in.
    static eLocalGameType GetDataLocalGameType(int floorSeq);
    const InfiniteTowerData* GetStageData(int floorSeq) const { return stageDataListDic.Find(floorSeq); }
    auto GetSpawnDataList(int floorSeq) const { return spawnDataListDic_FloorSeq.All(floorSeq); } // in table order

    /// By rising key, until somebody asks for them sorted: that order stays.
    const Stages& GetStageDataList(eLocalGameType type, eLocalGameDataSortType sortType = {}) {
        return Sorted(ofGame[static_cast<int>(type)], sortType);
    }
    const Stages& GetStageDataList(eLocalGameDayType dayType, eLocalGameDataSortType sortType = {}) {
        return Sorted(ofDay[static_cast<int>(dayType)], sortType);
    }

    // The floors of the tower's season, none until one is set.
    void SetMonsterTowerList(int season_id);
    const Stages& GetMonsterTowerList() const { return monsterTower; }
    const InfiniteTowerData* GetMonsterTowerData(int floor) const; // null for a floor that the season lacks

    /// As the windows show them.
    static std::vector<LocalDungeonDatas> GetDungeonDataList(const Stages& stages);

    void ReadData(OrvaneDB& db) override;

private:
    static const Stages& Sorted(Stages& stages, eLocalGameDataSortType sortType);

    Table<&InfiniteTowerData::floor_seq> stageDataListDic; // rows by rising floor_seq
    Table<&InfiniteSpawnData::floor_seq, Duplicates::FirstWins> spawnDataListDic_FloorSeq;
    std::map<int, Stages> ofGame, ofDay;
    Stages monsterTower;
};
