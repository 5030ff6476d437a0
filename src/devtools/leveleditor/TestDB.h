/*
 * Plain in-memory tables for the level editor: map rows and world map groups are flat lists, while
 * PAL and FOM rows are bundled into one entry per stage ID, so that a stage's rows stay together.
 */
#pragma once
#include "engine/DataAsset.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/StageTiles.h"
#include "ground/data/tables/maps/WORLD_MAP_GROUP.h"

namespace OrvaneEditor::LevelEditor::Database {

/// The level editor's own tables, for testing maps.
class TestDB : public DataAsset {
public:
    struct PALSeries {
        int stageID = 0;
        std::vector<StagePAL_Tile> pal_Tile;
        std::vector<StagePAL_AniCircle> pal_AniCircle;
        std::vector<StagePAL_AniGroup> pal_AniGroup;
    };
    struct FOMData {
        // Unlike a PALSeries, an entry also carries a map ID beside its stage ID.
        int stageID = 0, mapID = 0;
        std::vector<StageFOM> fomList;
    };
    std::vector<MapInfoData> mapInfoDataTable;
    std::vector<WORLD_MAP_GROUP> worldMapGroupTable;
    std::vector<PALSeries> palSeriesTable;
    std::vector<FOMData> forDataTable;
};

} // namespace OrvaneEditor::LevelEditor::Database
