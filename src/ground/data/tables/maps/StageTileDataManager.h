#pragma once
#include "ground/data/db/OrvaneDataMono.h"
#include "ground/data/tables/maps/StageTiles.h"

#include <map>

/// Reads the tile database when a map is built. The tables are identified by the map's StageResourceID and
/// GroupResourceID, and nothing is cached. A missing table throws SqliteException.
class StageTileDataManager : public OrvaneDataMono<StageTileDataManager> {
public:
    Records<StagePAL_Tile> GetStagePAL_TileList(int stageID) const;
    Records<StagePAL_AniGroup> GetStagePAL_AniGroup(int stageID) const;
    Records<StagePAL_Ani> GetStagePAL_Ani(int stageID) const;
    Records<StagePAL_AniCircle> GetStagePAL_AniCircle(int stageID) const;
    Records<StageBGI> GetStageBGI(int stageID, int groupID) const;
    Records<StageFOM> GetStageFOM(int stageID, int groupID) const;
    Records<StageATR> GetStageATR(int stageID, int groupID) const;

    // The palettes by TileID. If an id occurs several times, the first row is used.
    std::unordered_map<int, StagePAL_Tile> GetStagePAL_TileDic(int stageID) const;
    std::unordered_map<int, StagePAL_AniGroup> GetStagePAL_AniGroupDic(int stageID) const;
    std::unordered_map<int, StagePAL_AniCircle> GetStagePAL_AniCircleDic(int stageID) const;
    /// By StageNumber and LayerIndex, each in table order.
    std::map<int, std::map<int, std::vector<StageFOM>>> GetStageFOMDic(int stageID, int groupID) const;

    void ReadData(OrvaneDB& db) override {}
};
