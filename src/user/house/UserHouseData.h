#pragma once
#include <algorithm>
#include <array>
#include <vector>

class GSObject;
struct HouseThemeData;

/// A player's house as sent by the server.
struct UserHouseData {
    std::vector<int> floorWidth{40, 40, 40}; // in tiles, from the ground floor up; 0: doesn't exist
    int floors = 1;
    int16_t skin = 0, bg = 0; // ids of its HouseThemeData and HouseBG
    int uid = 0;              // the owner's user id
    int houseGrade = 0;
    int likePoint = 0;

    // Only in the player's own house: the current upgrade.
    bool isUpgrading = false;
    std::array<int64_t, 3> petSeq{}; // serial numbers of the pets that work on the upgrade; 0 is none
    int64_t updateTime = 0;          // milliseconds left

    static UserHouseData Read(const GSObject& record);

    const HouseThemeData* GetHouseThemeData() const;
    int HouseTileWidth() const { return floorWidth.empty() ? 0 : std::ranges::max(floorWidth); }
    int HouseTileHeight() const { return floors * 32 + 4; }
    int HousePixelWidth() const { return HouseTileWidth() * 32; }
    int HousePixelHeight() const { return HouseTileHeight() * 16; }
    float HouseSceneMeterWidth() const { return HouseTileWidth() * 0.32f; }
    float HouseSceneMeterHeight() const { return HouseTileHeight() * 0.16f; }
};
