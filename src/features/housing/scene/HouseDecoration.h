#pragma once
#include "ground/data/tables/housing/HousingLayers.h"

#include <cstdint>
#include <span>
#include <vector>

class GSObject;

/// A placed piece of furniture. In a visited house only what can be seen is told.
struct ServerHouseFurniture {
    int64_t seq = 0;
    int16_t id = 0, deco_id = 0; // deco_id is the furniture that it looks like; in the own house 0 is like itself
    int16_t x = 0, y = 0;        // y holds the row in 5 bits and then the floor
    uint8_t layer = 0;

    bool HasAppearanceChange() const { return deco_id != 0; }
    HousingLayerType FurnitureLayer() const { return HousingLayerType{layer}; }
    int Row() const { return y & 31; }
    int Floor() const { return y >> 5 & 3; }
};

struct ServerHousePet {
    int64_t seq = 0;
    int16_t id = 0;
    uint8_t floor = 0, tiley = 0, tilex = 0;
    int32_t update_time = 0; // milliseconds until it has grown
    bool operator==(const ServerHousePet&) const = default;
};

/// A running upgrade of a piece of furniture, and who work on it.
struct UpgradeInfo {
    int64_t seq = 0, remainMilliTime = 0;
    std::vector<int64_t> upgradePetSeq;
};

/// What stands in a house. Bytes that end too early end the list.
struct HouseDecoration {
    std::vector<ServerHouseFurniture> furnitures;
    std::vector<ServerHousePet> pets;
    std::vector<UpgradeInfo> upgradeInfoList;

    HouseDecoration() = default;
    HouseDecoration(bool isMine, int furnitureCount, std::span<const uint8_t> furnitureArray, int petCount,
                    std::span<const uint8_t> petArray);
    /// From the reply that lets the player in.
    static HouseDecoration Read(bool isMine, const GSObject& reply);
};
