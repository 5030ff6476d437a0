/*
 * Turns the raw gathering rows into CollectDatas and finds gathering points on maps. ReadData
 * fills the main table first and then a second look-up by map for fishing, which points into that
 * table. FindPoint goes the other way, from a map's events to their kinds.
 */
#include "ground/data/tables/events/CollectDataManager.h"

#include "ground/data/tables/maps/MapDataManager.h"

TABLE_MANAGER(CollectDataManager);

void CollectDataManager::ReadData(OrvaneDB& db) {
    const Records<CollectData> rows = db.GameDB()->ReadSQLData<CollectData>();
    Records<CollectDatas> made(rows.size());
    for (const CollectData& row : rows) made.Add() = CollectDatas(row);
    collectDatasDic.Set(std::move(made));

    fishingDatasDic.clear();
    for (const CollectData& row : rows) {
        // The pointer must come from the stored table, because `made` has been moved away.
        const CollectDatas* point = GetCollectData(row.collect_id);
        if (point->gatherType == eGatherType::Fishing && point->mapData)
            fishingDatasDic.emplace(row.collect_map_index, point);
    }
}

const CollectDatas* CollectDataManager::GetFishingData(int mapIndex) const {
    const auto found = fishingDatasDic.find(mapIndex);
    return found == fishingDatasDic.end() ? nullptr : found->second;
}

const MAPEVENT* CollectDataManager::FindPoint(int mapIndex,
                                              const std::function<bool(const CollectDatas&)>& fits) const {
    for (const MAPEVENT* event : MapDataManager::Instance()->GetDataList_MAPEVENT(mapIndex / 100, mapIndex % 100)) {
        if (event->eEventType() != eMAPEVENTType::GATHERING) continue;
        // Events whose kind is not in the table are skipped, so `fits` gets a valid kind.
        if (const CollectDatas* kind = GetCollectData(event->EventTypeID); kind && fits(*kind)) return event;
    }
    return nullptr;
}
