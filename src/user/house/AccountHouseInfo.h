#pragma once
#include "ground/net/RequestGuard.h"

#include <algorithm>

class FurnitureInvenData;
using FurnitureInven = std::vector<std::shared_ptr<FurnitureInvenData>>;

/// The account's own house and its furniture.
class AccountHouseInfo {
public:
    int house_map_index = 0;                               // 0 without a house
    int furniture_inven_count = 0;                         // bought slots
    uint8_t how_much_use_like = 0, how_much_help_crop = 0; // today
    int house_highest_deco_point = 0, house_option_id = 0;

    bool HasHouse() const { return house_map_index > 0; }
    int House_deco_point() const { return house_deco_point; }
    void SetHouse_deco_point(int points) {
        house_deco_point = points;
        house_highest_deco_point = std::max(house_highest_deco_point, points);
    }

    /// All the furniture, placed or not. Null until GetHousingInven has brought it; then gains and sales change it.
    std::shared_ptr<FurnitureInven> furnitureInvenDataList;
    bool IsInvenDataListReceived() const { return furnitureInvenDataList != nullptr; }
    int InvenCount() const;       // all slots for it
    int RemainInvenCount() const; // free ones; 0 and below is full

    /// Gives the furniture, asking the server the first time. Whoever calls meanwhile gets it too; after a failure
    /// nobody is called, and the next call asks again. Bind the function to its owner.
    ///     OwnHouse().GetHousingInven(Bound(this, [this](FurnitureInven& all) {...}));
    void GetHousingInven(std::function<void(FurnitureInven& all)> onRefreshed);
    std::shared_ptr<FurnitureInvenData> FindFurniture(int64_t seq) const;
    void RemoveFurniture(int64_t seq); // sold

private:
    void Read(const GSObject& reply);
    int house_deco_point = 0;
    std::vector<std::function<void(FurnitureInven&)>> waiting;
    RequestGuard guard;
};

AccountHouseInfo& OwnHouse(); // after the user's data has come
