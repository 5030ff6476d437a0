/*
 * Lists the drawing layers once, as a macro, from which both the declarations in GameLayers and
 * the table behind Rows() are made. Keys don't follow the drawing order: MAP_FOREGROUND_0 has key
 * 1 but stands last, so comparing keys doesn't tell which layer is in front.
 */
#pragma once
#include "ground/core/EnumBaseType.h"

/// Name, key, description, group, depth; from back to front.
#define GAME_LAYERS(ROW) \
    ROW(MAP_BACKGROUND_0, 0, "맵 뒷배경", MAP_BACKGROUND, 0) \
    ROW(MAP_BACK_TILE_0, 2, "맵 뒷타일0", MAP_BACKTILE, -1) \
    ROW(MAP_BACK_TILE_1, 3, "맵 뒷타일1", MAP_BACKTILE, -2) \
    ROW(MAP_OBJECT0, 6, "맵 오브젝트0", MAP_OBJECT, -3) \
    ROW(MAP_OBJECT1, 7, "맵 오브젝트1", MAP_OBJECT, -4) \
    ROW(OTHER_PLAYERS, 8, "맵 다른 플레이어와 펫", MAP_PLAYER, -5) \
    ROW(USER_PLAYERS, 5, "자신 플레이어와 펫", MAP_PLAYER, -6) \
    ROW(MAP_FORE_TILE_0, 4, "맵 앞타일", MAP_FORTILE, -7) \
    ROW(MAP_FOREGROUND_0, 1, "맵 앞배경", MAP_FORGROUND, -8)

namespace Constants {

enum class eGameLayerGroups : int {
    MAP_BACKGROUND = 0,
    MAP_FORGROUND = 1,
    MAP_BACKTILE = 2,
    MAP_FORTILE = 3,
    MAP_ANITILE = 4,
    MAP_OBJECT = 5,
    MAP_PLAYER = 6,
};

/// The drawing layers of a field map.
struct GameLayers : EnumBaseType<GameLayers, uint8_t> {
    std::string LayerName;
    eGameLayerGroups LayerGroup;
    // Falls by 1 with each row, from 0 at the back to -8 at the front.
    float Zoffset;
    ENUM_ROWS(GameLayers, GAME_LAYERS)

    static std::span<const GameLayers> GetValues() { return Rows(); }
    static const GameLayers* GetByKey(uint8_t key) { return GetBaseByKey(key); }
};

} // namespace Constants
