/*
 * Loads the maps, portals, layers and events, and answers look-ups on them from memory. ReadData
 * runs its steps in order of need: world map rows give the maps their shape, and the world map and
 * the events then look up those maps. The lists of hunting grounds and NPCs point into the tables,
 * and the chapters into the list of groups, so each is rebuilt after what it points to.
 */
#include "ground/data/tables/maps/MapDataManager.h"

#include "ground/core/Debugs.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/cMap.h"

TABLE_MANAGER(MapDataManager);

void MapDataManager::ReadData(OrvaneDB& db) {
    worldMapRows.Read(db.GameDB());
    ReadMaps(*db.GameDB());
    Report_Progress_Read(0.2f);
    eventPortalList.Read(db.GameDB());
    Report_Progress_Read(0.3f);
    layerTileDataList.Read(db.ClientDB());
    heightMapGroup.Init(layerTileDataList.Rows());
    Report_Progress_Read(0.4f);
    BuildWorldMap();
    Report_Progress_Read(0.75f);
    ReadEvents(*db.GameDB());
    Report_Progress_Read(0.95f);
    BuildGraph();
}

/// Too small a map has no room for the hero, and too large a one needs too much memory. A house is as large as its
/// ground.
static bool HasSoundSize(const MAPDATA& map) {
    constexpr int fewest = 3, most = 2'000'000;
    // The area is computed in 64 bits, as 50,000 by 50,000 tiles would overflow an int. 2000 by
    // 1000 tiles just pass, while 2 by 1000 fail on the shorter side.
    const int64_t width = map.Tile_Total_Width_Count(), height = map.Tile_Total_Height_Count();
    return map.eMapInfoType == MapInfoType::HOUSE || (std::min(width, height) >= fewest && width * height <= most);
}

void MapDataManager::ReadMaps(const SQLDataBase& db) {
    Records<MAPDATA> maps;
    for (MapInfoData& row : MapInfoData::Read(db)) {
        row.Name = cText::GetText(row.lid);
        MAPDATA map(row);
        // The info row alone makes a single map. A row with a Map_Count of 0 mustn't overwrite
        // that shape, and if several rows fit, the last one sets it.
        for (const WORLD_MAP_GROUP& shape : worldMapRows.All(row.Map))
            if (shape.Map_Count != 0 && shape.Stage == map.Stage) map.SetData(shape);
        if (HasSoundSize(map)) maps.Add() = std::move(map);
        else
            Debugs::LogErrorFormat("Map {0} is left out: it can't be {1} x {2} pixels large", map.MapIndex,
                                   map.Map_Total_Width_Size(), map.Map_Total_Height_Size());
    }
    mapDataDic.Set(std::move(maps));

    huntingGrounds.clear();
    // Taken from the finished table, since the pointers must refer to the stored maps and not to
    // the local ones moved away above. The stable sort keeps table order among maps with the same
    // minimum level.
    for (const MAPDATA& map : mapDataDic.Rows())
        if (!map.RecommendLevel.empty() && !map.IsNightmareMap) huntingGrounds.push_back(&map);
    std::ranges::stable_sort(huntingGrounds, {}, &MAPDATA::RecommendLevelMin);
}

void MapDataManager::BuildWorldMap() {
    worldMapGroupList.clear();
    for (const WORLD_MAP_GROUP& row : worldMapRows.Rows()) {
        const MAPDATA* map = GetMAPData(row.Stage, row.Map_Group, nullptr);
        // A visible row without a map stays if its Map_Count is 0, or if its stage has no maps at
        // all. It is dropped if it should have linked maps and its stage has others, as can happen
        // to a map left out for its size.
        if (!row.Visible || (!map && row.Map_Count != 0 && !mapDataDic.All(row.Stage).empty())) continue;
        const WorldMapData entry{map ? map->Name : row.Name(), row.Field_Icon, row.PosX, row.PosY, row.World_Stage,
                                 row.MapIndex(), row.Map_Order, row.Stage_Group};
        auto group = std::ranges::find(worldMapGroupList, row.World_Stage, &WorldMapGroup::m_nGroupNumber);
        if (group == worldMapGroupList.end()) group = worldMapGroupList.insert(group, {row.World_Stage});
        if (entry.m_nGroupType == 0) {
            group->m_GroupMemberList.push_back(entry);
        } else {
            group->m_GroupLeader = entry;
            group->m_nChapterNumber = entry.m_nChapterNumber;
        }
    }

    // Needs a second pass, because a leader's row may follow those of its group's members.
    // Pointers to the groups stay valid since std::list doesn't move its elements, and std::map
    // puts the chapters in ascending order.
    std::map<int, std::vector<const WorldMapGroup*>> byChapter;
    for (const WorldMapGroup& group : worldMapGroupList)
        if (group.m_GroupLeader) byChapter[group.m_nChapterNumber].push_back(&group); // only leaders have a chapter
    worldMapChapterList.clear();
    for (const auto& [number, groups] : byChapter) worldMapChapterList.push_back({number, groups});
}

void MapDataManager::ReadEvents(const SQLDataBase& db) {
    Records<MAPEVENT> placed;
    for (MAPEVENT& event : db.ReadSQLData<MAPEVENT>()) {
        const MAPDATA* map = GetMAPData(event.StageID, event.MapGroupID, nullptr);
        // MapID counts from 0, so with a Map_Count of 3 only 0 to 2 pass. The trigger area is
        // computed from the map's size and link, so an event without a map can't be placed.
        if (!map || event.MapID >= map->Map_Count) continue;
        event.CollisionWorldRect =
            cMap::CreateRectFromMapEvent(event, map->Map_Width_Size, map->Map_Height_Size, map->Map_Link);
        placed.Add() = std::move(event);
    }
    mapEventDic.Set(std::move(placed));

    NpcMapEventList.clear();
    for (const MAPEVENT& event : mapEventDic.Rows())
        if (event.eEventType() == eMAPEVENTType::NPC) NpcMapEventList.push_back(&event);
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

std::vector<const EVENTPORTAL*> MapDataManager::GetDataList_EVENTPORTAL(int stageID, int groupID) const {
    std::vector<const EVENTPORTAL*> portals;
    for (const EVENTPORTAL& portal : eventPortalList.Rows())
        if (portal.StageID == stageID && portal.MapGroupID == groupID) portals.push_back(&portal);
    return portals;
}

std::vector<const MAPDATA*> MapDataManager::GetMAPDataRecommendationList(int targetLevel) const {
    std::vector<const MAPDATA*> maps;
    // Both ends count: a map for levels 10 to 20 is still returned at 20.
    for (const MAPDATA* map : huntingGrounds)
        if (map->RecommendLevelMin <= targetLevel && targetLevel <= map->RecommendLevelMax) maps.push_back(map);
    return maps;
}

std::optional<std::pair<int, int>> MapDataManager::TryGetRecommendationPair(const MAPDATA* mapData) const {
    // Compares addresses, so a pointer to a copy of a map doesn't match. Null is not in the list
    // and gives nullopt too.
    if (!std::ranges::count(huntingGrounds, mapData)) return std::nullopt;
    return std::pair(mapData->RecommendLevelMin, mapData->RecommendLevelMax);
}

const WorldMapGroup* MapDataManager::GetWorldMapGroupByNumber(int n) const {
    const auto group = std::ranges::find(worldMapGroupList, n, &WorldMapGroup::m_nGroupNumber);
    return group != worldMapGroupList.end() ? &*group : nullptr;
}

const WorldMapGroup* MapDataManager::GetWorldMapGroupByMapIndex(int mapIndex) const {
    for (const WorldMapGroup& group : worldMapGroupList)
        if (group.Member(mapIndex)) return &group;
    return nullptr;
}

const WorldMapChapter* MapDataManager::GetWorldMapChapterByMapIndex(int mapIndex) const {
    const WorldMapGroup* group = GetWorldMapGroupByMapIndex(mapIndex);
    // For an unknown map, group is null, which is in no chapter, so the result is null without a
    // separate check. The same goes for a group without a leader.
    for (const WorldMapChapter& chapter : worldMapChapterList)
        if (std::ranges::count(chapter.m_WorldMapGroupList, group)) return &chapter;
    return nullptr;
}
