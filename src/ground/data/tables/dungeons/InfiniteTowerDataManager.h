#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/dungeons/InfiniteSpawnData.h"
#include "ground/data/tables/dungeons/InfiniteTowerData.h"
#include "ground/data/tables/dungeons/LocalDungeonDatas.h"

/// The stages of the solo dungeons and their monsters.
class InfiniteTowerDataManager
    : public OrvaneDataMono<InfiniteTowerDataManager, eDataManagerType::InfiniteTowerDataManager> {
public:
    using Stages = std::vector<const InfiniteTowerData*>;

    /// The kind of dungeon, which depends on the range that floorSeq is in.
    static eLocalGameType GetDataLocalGameType(int floorSeq);
    const InfiniteTowerData* GetStageData(int floorSeq) const { return stageDataListDic.Find(floorSeq); }
    auto GetSpawnDataList(int floorSeq) const { return spawnDataListDic_FloorSeq.All(floorSeq); } // in table order

    /// At first the list is sorted by key. If a caller passes another sort type, the list stays in that order for all
    /// later callers.
    const Stages& GetStageDataList(eLocalGameType type, eLocalGameDataSortType sortType = {}) {
        return Sorted(ofGame[static_cast<int>(type)], sortType);
    }
    const Stages& GetStageDataList(eLocalGameDayType dayType, eLocalGameDataSortType sortType = {}) {
        return Sorted(ofDay[static_cast<int>(dayType)], sortType);
    }

    // The floors of the tower in the current season; empty until a season is set.
    void SetMonsterTowerList(int season_id);
    const Stages& GetMonsterTowerList() const { return monsterTower; }
    const InfiniteTowerData* GetMonsterTowerData(int floor) const; // null if the season doesn't have this floor

    /// Converts stages to the form in which windows show them.
    static std::vector<LocalDungeonDatas> GetDungeonDataList(const Stages& stages);

    void ReadData(OrvaneDB& db) override;

private:
    static const Stages& Sorted(Stages& stages, eLocalGameDataSortType sortType);

    Table<&InfiniteTowerData::floor_seq> stageDataListDic; // rows by ascending floor_seq
    Table<&InfiniteSpawnData::floor_seq, Duplicates::FirstWins> spawnDataListDic_FloorSeq;
    std::map<int, Stages> ofGame, ofDay;
    Stages monsterTower;
};
