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

/// The maps, what is placed on them and where their portals lead. A map index is stage * 100 + group.
class MapDataManager : public OrvaneDataMono<MapDataManager, eDataManagerType::MapDataManager> {
public:
    /// Null, with an error in the log, if there is no such map.
    const MAPDATA* GetMAPData(int stageID, int groupID) const;
    /// The same, but runs `onError`, if there is one, and logs nothing.
    const MAPDATA* GetMAPData(int stageID, int groupID, const std::function<void()>& onError) const;
    const MAPDATA* GetMAPDataByMapIndex(int mapIndex) const { return GetMAPData(mapIndex / 100, mapIndex % 100); }

    auto GetMAPDataList(int stageID) const { return mapDataDic.All(stageID); }

    /// The hunting grounds whose band holds the level, by rising lowest level.
    std::vector<const MAPDATA*> GetMAPDataRecommendationList(int targetLevel) const;
    std::optional<std::pair<int, int>> TryGetRecommendationPair(const MAPDATA* mapData) const; // lowest, highest

    auto GetDataList_MAPEVENT(int stageID) const { return mapEventDic.All(stageID); }
    /// In table order. A map without events in a stage that has some is logged.
    std::vector<const MAPEVENT*> GetDataList_MAPEVENT(int stageID, int groupID) const;

    const EVENTPORTAL* GetData_EVENTPORTAL(int no) const { return eventPortalList.Find(no); }
    /// In the order of the numbers, without those that are unknown.
    std::vector<const EVENTPORTAL*> GetDataList_EVENTPORTAL(const std::vector<int>& nos) const;

    std::vector<const EVENTPORTAL*> GetDataList_EVENTPORTAL(int stageID, int groupID) const; // that lead there

    // The world map; null where there is none. A group's leader doesn't count among its maps.
    const WorldMapGroup* GetWorldMapGroupByNumber(int n) const;
    const WorldMapGroup* GetWorldMapGroupByMapIndex(int mapIndex) const;
    const WorldMapChapter* GetWorldMapChapterByMapIndex(int mapIndex) const;

    // Routes from map to map (MapRoutes.cpp).
    using Route = std::vector<std::shared_ptr<MapNodeLeap>>; // the portals to take, then the target
    /// Answers in the next frame, with the fewest map changes; the target learns the map that it was found in.
    void FindPathMapNode(int curMapIndex, std::shared_ptr<MapNodeLeap> nodeLeap,
                         std::function<void(bool found, const Route& route)> onResult);
    MapNodeTree* GetMapNodeTree(int mapIndex);

    void ReadData(OrvaneDB& db) override;

    Table<&MAPDATA::Stage, Duplicates::FirstWins> mapDataDic;
    Table<&WORLD_MAP_GROUP::MapIndex, Duplicates::FirstWins> worldMapRows;
    Table<&LayerTileData::mapIndex, Duplicates::FirstWins> layerTileDataList;
    HeightMapGroup heightMapGroup;
    std::list<WorldMapGroup> worldMapGroupList;
    std::vector<WorldMapChapter> worldMapChapterList; // by rising number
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
