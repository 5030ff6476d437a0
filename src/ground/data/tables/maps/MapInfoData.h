#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/maps/MapInfoType.h"

/// One map. Sizes and positions are in pixels.
struct MapInfoData {
    int No;
    int Map;          // map index: stage * 100 + group
    std::string Name; // the text with the id `lid`; set by the manager
    int lid;
    uint8_t type;
    int width, height;
    int base_x, base_y;          // where characters enter
    int return_map_index;        // 0: none
    std::string recommend_level; // "30~40"
    int map_resource;            // stage resource * 100 + group resource, part of the tile tables' names
    uint8_t map_pvp;
    COLUMNS(No, Map, Name, lid, type, width, height, base_x, base_y, return_map_index, recommend_level, map_resource,
            map_pvp)

    int RecommendLevelMin = 0, RecommendLevelMax = 0;
    bool IsNightmareMap = false;

    /// Reads the rows that have a width, and splits their recommended levels. Throws if a level isn't a number.
    static Records<MapInfoData> Read(const class SQLDataBase& db);

    bool HasRecommendLevel() const { return !recommend_level.empty(); }
    int StageID() const { return Map / 100; }
    int GroupID() const { return Map % 100; }
    int StageResourceID() const { return map_resource / 100; }
    int GroupResourceID() const { return map_resource % 100; }
    MapInfoType eMapInfoType() const { return static_cast<MapInfoType>(type); }
};
