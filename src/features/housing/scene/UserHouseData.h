#pragma once
#include <algorithm>
#include <vector>

/// A player's house.
struct UserHouseData {
    std::vector<int> floorWidth; // in tiles
    int floors = 0;
    int16_t skin = 0, bg = 0; // its HouseThemeData and HouseBG

    int HouseTileWidth() const { return floorWidth.empty() ? 0 : std::ranges::max(floorWidth); }
    int HousePixelWidth() const { return HouseTileWidth() * 32; }
    int HousePixelHeight() const { return floors * 512 + 64; }
};
