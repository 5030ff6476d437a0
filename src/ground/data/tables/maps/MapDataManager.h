#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/maps/EVENTPORTAL.h"
#include "ground/data/tables/maps/HeightMap.h"
#include "ground/data/tables/maps/LayerTileData.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/tables/maps/WORLD_MAP_GROUP.h"
#include "ground/data/tables/maps/WorldMap.h"

#include <list>
#include <optional>

/// The maps, the things placed on them, and the destinations of their portals. A map index is stage * 100 + group.
class MapDataManager : public OrvaneDataMono<MapDataManager, eDataManagerType::MapDataManager> {
public:
    /// Null if there is no such map, which is logged.
    const MAPDATA* GetMAPData(int stageID, int groupID) const;
    /// Calls `onError`, if set, instead of logging.
    const MAPDATA* GetMAPData(int stageID, int groupID, const std::function<void()>& onError) const;
    const MAPDATA* GetMAPDataByMapIndex(int mapIndex) const { return GetMAPData(mapIndex / 100, mapIndex % 100); }

    auto GetMAPDataList(int stageID) const { return mapDataDic.All(stageID); }

    /// The hunting grounds recommended for this level, by ascending minimum level.
    std::vector<const MAPDATA*> GetMAPDataRecommendationList(int targetLevel) const;
    // The lowest and highest level that are recommended for the map.
    std::optional<std::pair<int, int>> TryGetRecommendationPair(const MAPDATA* mapData) const;

    auto GetDataList_MAPEVENT(int stageID) const { return mapEventDic.All(stageID); }
    /// In table order. Logs an error if the map has no events, but its stage has some.
    std::vector<const MAPEVENT*> GetDataList_MAPEVENT(int stageID, int groupID) const;

    const EVENTPORTAL* GetData_EVENTPORTAL(int no) const { return eventPortalList.Find(no); }
    /// In the order of `nos`, without unknown ones.
    std::vector<const EVENTPORTAL*> GetDataList_EVENTPORTAL(const std::vector<int>& nos) const;

    // the portals that lead to this map
    std::vector<const EVENTPORTAL*> GetDataList_EVENTPORTAL(int stageID, int groupID) const;

    // The world map. Look-ups return null if there is no match. A group's leader isn't one of its maps.
    const WorldMapGroup* GetWorldMapGroupByNumber(int n) const;
    const WorldMapGroup* GetWorldMapGroupByMapIndex(int mapIndex) const;
    const WorldMapChapter* GetWorldMapChapterByMapIndex(int mapIndex) const;

    // Routes from map to map (MapRoutes.cpp).
    using Route = std::vector<std::shared_ptr<MapNodeLeap>>; // the portals to take, then the destination
    /// Finds the route with the fewest map changes, and passes it to onResult in the next frame. The target's MapIndex
    /// is set to the map where it was found.
    void FindPathMapNode(int curMapIndex, std::shared_ptr<MapNodeLeap> nodeLeap,
                         std::function<void(bool found, const Route& route)> onResult);
    MapNodeTree* GetMapNodeTree(int mapIndex);

    void ReadData(OrvaneDB& db) override;

    Table<&MAPDATA::Stage, Duplicates::FirstWins> mapDataDic;
    Table<&WORLD_MAP_GROUP::MapIndex, Duplicates::FirstWins> worldMapRows;
    Table<&LayerTileData::mapIndex, Duplicates::FirstWins> layerTileDataList;
    HeightMapGroup heightMapGroup;
    std::list<WorldMapGroup> worldMapGroupList;
    std::vector<WorldMapChapter> worldMapChapterList; // by ascending number
    std::vector<const MAPEVENT*> NpcMapEventList;

private:
    void BuildWorldMap();
    void BuildGraph();
    bool checkFindPathMapNode(int mapIndex, const MapNodeLeap* nodeLeap);
    std::optional<Route> FindPath(int curMapIndex, const std::shared_ptr<MapNodeLeap>& nodeLeap);
    void ReadMaps(const SQLDataBase& db);
    void ReadEvents(const SQLDataBase& db);

    Table<&MAPEVENT::StageID, Duplicates::FirstWins> mapEventDic;
    Table<&EVENTPORTAL::No, Duplicates::FirstWins> eventPortalList;
    std::vector<const MAPDATA*> huntingGrounds;
    std::map<int, MapNodeTree> mapNodeDataDic;
};
