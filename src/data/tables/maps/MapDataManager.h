#pragma once
#include "data/db/OrvaneDataMono.h"
#include "data/tables/maps/EVENTPORTAL.h"
#include "data/tables/maps/LayerTileData.h"
#include "data/tables/maps/MAPDATA.h"
#include "data/tables/maps/MAPEVENT.h"
#include "data/tables/maps/WORLD_MAP_GROUP.h"

/// The maps, what is placed on them and where their portals lead. A map index is stage * 100 + group.
class MapDataManager : public OrvaneDataMono<MapDataManager, eDataManagerType::MapDataManager> {
public:
    /// Null, with an error in the log, if there is no such map.
    const MAPDATA* GetMAPData(int stageID, int groupID) const;
    /// The same, but runs `onError`, if there is one, and logs nothing.
    const MAPDATA* GetMAPData(int stageID, int groupID, const std::function<void()>& onError) const;
    const MAPDATA* GetMAPDataByMapIndex(int mapIndex) const { return GetMAPData(mapIndex / 100, mapIndex % 100); }

    /// In table order. A map without events in a stage that has some is logged.
    std::vector<const MAPEVENT*> GetDataList_MAPEVENT(int stageID, int groupID) const;

    const EVENTPORTAL* GetData_EVENTPORTAL(int no) const { return eventPortalList.Find(no); }
    /// In the order of the numbers, without those that are unknown.
    std::vector<const EVENTPORTAL*> GetDataList_EVENTPORTAL(const std::vector<int>& nos) const;

    void ReadData(OrvaneDB& db) override;

    Table<&MAPDATA::Stage, Duplicates::FirstWins> mapDataDic;
    Table<&WORLD_MAP_GROUP::MapIndex, Duplicates::FirstWins> worldMapRows;
    Table<&LayerTileData::mapIndex, Duplicates::FirstWins> layerTileDataList;

private:
    void ReadMaps(const SQLDataBase& db);
    void ReadEvents(const SQLDataBase& db);

    Table<&MAPEVENT::StageID, Duplicates::FirstWins> mapEventDic;
    Table<&EVENTPORTAL::No, Duplicates::FirstWins> eventPortalList;
};
