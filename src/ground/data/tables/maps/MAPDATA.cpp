/*
 * Fills a map's record from two tables, and derives its tile counts and the names of its tile
 * tables. The info row comes first and makes it a single map; a world map row may then replace
 * that shape with linked maps. The table names come from map_resource, not from Stage and Group,
 * so several maps can share the same tiles.
 */
#include "ground/data/tables/maps/MAPDATA.h"

#include "engine/Format.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/StageTiles.h"
#include "ground/data/tables/maps/WORLD_MAP_GROUP.h"
#include "ground/data/tables/maps/cMap.h"

#include <algorithm>

void MAPDATA::SetData(const MapInfoData& row) {
    Name = row.Name;
    MapIndex = row.Map;
    Stage = row.StageID();
    Group = row.GroupID();
    SetShape(row.width, row.height, 1, 1);
    BaseX = row.base_x;
    BaseY = row.base_y;
    ReturnMapIndex = row.return_map_index;
    RecommendLevel = row.recommend_level;
    RecommendLevelMin = row.RecommendLevelMin;
    RecommendLevelMax = row.RecommendLevelMax;
    IsNightmareMap = row.IsNightmareMap;
    eMapInfoType = row.eMapInfoType();
    map_resource = row.map_resource;
    map_pvp = row.map_pvp;
    IsMapInfoData = true;
}

void MAPDATA::SetData(const WORLD_MAP_GROUP& row) {
    if (Name.empty()) Name = row.Name();
    Stage = row.Stage;
    Group = row.Map_Group;
    SetShape(row.Map_Width_Size, row.Map_Height_Size, row.Map_Count, row.Map_Link);
    IsWorldMapGroup = true;
}

void MAPDATA::SetShape(int width, int height, int count, int link) {
    Map_Width_Size = width;
    Map_Height_Size = height;
    Map_Count = count;
    Map_Link = link;
    Tile_Width_Count = cMap::GetMapTileX(width);
    Tile_Height_Count = cMap::GetMapTileY(height);
}

std::string MAPDATA::tableATR() const { return StageATR::TableName(StageResourceID(), GroupResourceID()); }
std::string MAPDATA::tableBGI() const { return StageBGI::TableName(StageResourceID(), GroupResourceID()); }
std::string MAPDATA::tableFOM() const { return StageFOM::TableName(StageResourceID(), GroupResourceID()); }
// Only the stage part of map_resource goes into the PAL names, so resources 1203 and 1204 share
// these tables, both being of stage 12.
std::string MAPDATA::tablePAL_Ani() const { return StagePAL_Ani::TableName(StageResourceID()); }
std::string MAPDATA::tablePAL_AniGroup() const { return StagePAL_AniGroup::TableName(StageResourceID()); }
std::string MAPDATA::tablePAL_AniCircle() const { return StagePAL_AniCircle::TableName(StageResourceID()); }

bool MAPDATA::ValidateMapResourceData(std::span<const std::string> existingTableNames) {
    IsExistData = 0;
    int bit = 1;
    // The order fixes the bits: 1, 2 and 4 for the PAL tables, 8 for ATR, 16 for BGI, 32 for FOM.
    // The last three make 56, while without one of them the sum is at most 63 - 8 = 55.
    // isExistMapRes relies on this, so the list can't be reordered alone.
    for (const std::string& name :
         {tablePAL_Ani(), tablePAL_AniGroup(), tablePAL_AniCircle(), tableATR(), tableBGI(), tableFOM()}) {
        if (std::ranges::find(existingTableNames, name) != existingTableNames.end()) IsExistData |= bit;
        bit *= 2;
    }
    return eMapInfoType == MapInfoType::HOUSE || isExistMapRes();
}

std::string MAPDATA::ToString() const {
    return Format(" Name : {0} Stage : {1} Group : {2} Map_Width_Size : {3} Map_Height_Size : {4} Map_Count : {5}"
                  " Map_Link : {6} eMapInfoType : {7} IsMapInfoData : {8} IsWorldMapGroup : {9}",
                  Name, Stage, Group, Map_Width_Size, Map_Height_Size, Map_Count, Map_Link, eMapInfoType,
                  IsMapInfoData, IsWorldMapGroup);
}
