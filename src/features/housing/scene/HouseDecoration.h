#pragma once
#include "ground/data/tables/housing/HousingLayers.h"

#include <cstdint>
#include <span>
#include <vector>

class GSObject;

/// A placed piece of furniture. In another player's house, only its visible data is sent.
struct ServerHouseFurniture {
    int64_t seq = 0;
    // deco_id: id of the furniture that this piece looks like; in the player's own house, 0 means its normal look
    int16_t id = 0, deco_id = 0;
    int16_t x = 0, y = 0;        // y contains the row in 5 bits, followed by the floor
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
    int32_t update_time = 0; // milliseconds until the pet has finished growing
    bool operator==(const ServerHousePet&) const = default;
};

/// A furniture upgrade in progress, and the pets who work on it.
struct UpgradeInfo {
    int64_t seq = 0, remainMilliTime = 0;
    std::vector<int64_t> upgradePetSeq;
};

/// The furniture and pets in a house. If the data is too short, the remaining entries are left out.
struct HouseDecoration {
    std::vector<ServerHouseFurniture> furnitures;
    std::vector<ServerHousePet> pets;
    std::vector<UpgradeInfo> upgradeInfoList;

    HouseDecoration() = default;
    HouseDecoration(bool isMine, int furnitureCount, std::span<const uint8_t> furnitureArray, int petCount,
                    std::span<const uint8_t> petArray);
    /// Reads the server's reply to entering a house.
    static HouseDecoration Read(bool isMine, const GSObject& reply);
};
