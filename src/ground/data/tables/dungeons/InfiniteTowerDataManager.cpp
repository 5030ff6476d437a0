/*
 * Loads the solo dungeons' stages and monsters and groups the stages by dungeon kind, weekday and
 * tower season. The groups hold pointers into the stage table, so ReadData rebuilds them whenever
 * it replaces the rows. It also empties the season's floor list, so SetMonsterTowerList has to be
 * called after each load.
 */
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"

#include <algorithm>

TABLE_MANAGER(InfiniteTowerDataManager);

void InfiniteTowerDataManager::ReadData(OrvaneDB& db) {
    spawnDataListDic_FloorSeq.Read(db.GameDB());
    Report_Progress_Read(0.5f);
    auto stages = db.GameDB()->ReadSQLData<InfiniteTowerData>();
    // Sorting before Set gives every group built below its initial order by floor_seq.
    std::ranges::sort(stages, {}, &InfiniteTowerData::floor_seq);
    stageDataListDic.Set(std::move(stages));

    ofGame.clear();
    ofDay.clear();
    monsterTower.clear();
    for (const InfiniteTowerData& stage : stageDataListDic.Rows()) {
        ofGame[static_cast<int>(GetDataLocalGameType(stage.floor_seq))].push_back(&stage);
        ofDay[stage.day_of_week].push_back(&stage);
    }
}

// The first upper bound that isn't exceeded decides, so the entries must stay in ascending order.
// 1000 is still INFINITE_TOWER, 1001 is DAY_DUNGEON, 7000 is NONE, and 12005 is the tower again.
eLocalGameType InfiniteTowerDataManager::GetDataLocalGameType(int floorSeq) {
    using enum eLocalGameType;
    constexpr std::pair<int, eLocalGameType> upTo[] = {
        {1000, INFINITE_TOWER}, {2000, DAY_DUNGEON}, {3000, EVENT_PORTAL},   {4000, EXP_DUNGEON},
        {5000, ELLY_DUNGEON},   {10000, NONE},       {99999, INFINITE_TOWER}};
    for (const auto& [last, type] : upTo)
        if (floorSeq <= last) return type;
    return NONE;
}

// Sorts the caller's list in place. The sort is stable, so stages that compare equal keep the
// order they had before; NONE changes nothing.
const InfiniteTowerDataManager::Stages& InfiniteTowerDataManager::Sorted(Stages& stages,
                                                                         eLocalGameDataSortType sortType) {
    using enum eLocalGameDataSortType;
    if (sortType == DAY_DUNGEON_DIFF) std::ranges::stable_sort(stages, {}, &InfiniteTowerData::day_dungeon_diff);
    if (sortType == ED_LEVEL) std::ranges::stable_sort(stages, {}, &InfiniteTowerData::ed_level);
    return stages;
}

// Filters a copy, so the full tower list stays complete and later sorting of it doesn't affect
// this one. For season 12, 12005 stays because 12005 / 1000 is 12.
void InfiniteTowerDataManager::SetMonsterTowerList(int season_id) {
    monsterTower = GetStageDataList(eLocalGameType::INFINITE_TOWER);
    std::erase_if(monsterTower, [&](const InfiniteTowerData* floor) { return floor->floor_seq / 1000 != season_id; });
}

// Takes the floor within the season: 5 finds 12005 when season 12 is set.
const InfiniteTowerData* InfiniteTowerDataManager::GetMonsterTowerData(int floor) const {
    const auto found = std::ranges::find(monsterTower, floor, &InfiniteTowerData::GetMonsterTowerFloor);
    return found == monsterTower.end() ? nullptr : *found;
}

std::vector<LocalDungeonDatas> InfiniteTowerDataManager::GetDungeonDataList(const Stages& stages) {
    std::vector<LocalDungeonDatas> dungeons;
    for (const InfiniteTowerData* stage : stages) dungeons.emplace_back(*stage);
    return dungeons;
}
