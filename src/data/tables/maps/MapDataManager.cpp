#include "data/tables/maps/MapDataManager.h"

#include "core/Debugs.h"
#include "data/tables/maps/MapInfoData.h"
#include "data/tables/maps/cMap.h"

TABLE_MANAGER(MapDataManager);

void MapDataManager::ReadData(OrvaneDB& db) {
    worldMapRows.Read(db.GameDB());
    ReadMaps(*db.GameDB());
    Report_Progress_Read(0.2f);
    eventPortalList.Read(db.GameDB());
    Report_Progress_Read(0.3f);
    layerTileDataList.Read(db.ClientDB());
    Report_Progress_Read(0.4f);
    ReadEvents(*db.GameDB());
}

void MapDataManager::ReadMaps(const SQLDataBase& db) {
    Records<MAPDATA> maps;
    for (MapInfoData& row : MapInfoData::Read(db)) {
        row.Name = cText::GetText(row.lid);
        MAPDATA& map = maps.Add() = MAPDATA(row);
        for (const WORLD_MAP_GROUP& shape : worldMapRows.All(row.Map))
            if (shape.Map_Count != 0 && shape.Stage == map.Stage) map.SetData(shape);
    }
    mapDataDic.Set(std::move(maps));
}

void MapDataManager::ReadEvents(const SQLDataBase& db) {
    Records<MAPEVENT> placed;
    for (MAPEVENT& event : db.ReadSQLData<MAPEVENT>()) {
        const MAPDATA* map = GetMAPData(event.StageID, event.MapGroupID, nullptr);
        if (!map || event.MapID >= map->Map_Count) continue;
        event.CollisionWorldRect =
            cMap::CreateRectFromMapEvent(event, map->Map_Width_Size, map->Map_Height_Size, map->Map_Link);
        placed.Add() = std::move(event);
    }
    mapEventDic.Set(std::move(placed));
}

const MAPDATA* MapDataManager::GetMAPData(int stageID, int groupID) const {
    const MAPDATA* map = GetMAPData(stageID, groupID, nullptr);
    if (!map) Debugs::LogErrorFormat("Cannot find mapData. StageID: {0}, GroupID: {1}", stageID, groupID);
    return map;
}

const MAPDATA* MapDataManager::GetMAPData(int stageID, int groupID, const std::function<void()>& onError) const {
    for (const MAPDATA& map : mapDataDic.All(stageID))
        if (map.Group == groupID) return &map;
    if (onError) onError();
    return nullptr;
}

std::vector<const MAPEVENT*> MapDataManager::GetDataList_MAPEVENT(int stageID, int groupID) const {
    const auto ofStage = mapEventDic.All(stageID);
    std::vector<const MAPEVENT*> events;
    for (const MAPEVENT& event : ofStage)
        if (event.MapGroupID == groupID) events.push_back(&event);
    if (events.empty() && !ofStage.empty())
        Debugs::LogErrorFormat("Cannot find mapEvent List. StageID = {0}, GroupID = {1}", stageID, groupID);
    return events;
}

std::vector<const EVENTPORTAL*> MapDataManager::GetDataList_EVENTPORTAL(const std::vector<int>& nos) const {
    std::vector<const EVENTPORTAL*> portals;
    for (const int no : nos)
        if (const EVENTPORTAL* portal = GetData_EVENTPORTAL(no)) portals.push_back(portal);
    return portals;
}
