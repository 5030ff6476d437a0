#pragma once
#include "ground/data/tables/maps/MapInfoType.h"

#include <cstdint>
#include <span>
#include <string>

struct MapInfoData;
struct WORLD_MAP_GROUP;

/// A map as the game uses it: a single map, or a row or column of linked maps of the same size. Sizes are in pixels.
struct MAPDATA {
    std::string Name;
    int Stage = 0, Group = 0;
    int Map_Width_Size = 0, Map_Height_Size = 0; // size of one linked map
    int Map_Count = 0;
    int Map_Link = 0; // 1 side by side, 2 stacked
    int MapIndex = 0;
    int BaseX = 0, BaseY = 0; // where characters enter
    int ReturnMapIndex = 0;
    std::string RecommendLevel;
    int RecommendLevelMin = 0, RecommendLevelMax = 0;
    int Tile_Width_Count = 0, Tile_Height_Count = 0; // tiles of one linked map
    MapInfoType eMapInfoType = MapInfoType::NONE;
    bool IsWorldMapGroup = false, IsMapInfoData = false; // which tables this map's data came from
    int map_resource = 0;
    uint8_t map_pvp = 0;
    int IsExistData = 0; // one bit for each tile table that exists
    bool IsNightmareMap = false;

    MAPDATA() = default;
    explicit MAPDATA(const MapInfoData& row) { SetData(row); }
    void SetData(const MapInfoData& row);
    /// Sets the linked maps from the row, and the name if there is none yet.
    void SetData(const WORLD_MAP_GROUP& row);

    int Map_Width_Count() const { return Map_Link == 1 ? Map_Count : 1; }
    int Map_Height_Count() const { return Map_Link == 2 ? Map_Count : 1; }
    int Map_Total_Width_Size() const { return Map_Width_Size * Map_Width_Count(); }
    int Map_Total_Height_Size() const { return Map_Height_Size * Map_Height_Count(); }
    int Tile_Total_Width_Count() const { return Tile_Width_Count * Map_Width_Count(); }
    int Tile_Total_Height_Count() const { return Tile_Height_Count * Map_Height_Count(); }
    int StageResourceID() const { return map_resource / 100; }
    int GroupResourceID() const { return map_resource % 100; }

    // The names of the map's tables in the tile database.
    std::string tableATR() const;
    std::string tableBGI() const;
    std::string tableFOM() const;
    std::string tablePAL_Ani() const;
    std::string tablePAL_AniGroup() const;
    std::string tablePAL_AniCircle() const;

    /// Checks which of these tables exist, and returns whether the map can be built. A house needs none.
    bool ValidateMapResourceData(std::span<const std::string> existingTableNames);
    /// Whether the tables for attributes, pictures and tiles exist.
    bool isExistMapRes() const { return IsExistData > 55; }

    std::string ToString() const;

private:
    void SetShape(int width, int height, int count, int link);
};
