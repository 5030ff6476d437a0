#pragma once
#include "ground/net/RequestGuard.h"

#include <algorithm>

class FurnitureInvenData;
using FurnitureInven = std::vector<std::shared_ptr<FurnitureInvenData>>;

/// The account's house and its furniture.
class AccountHouseInfo {
public:
    int house_map_index = 0;                               // 0 if there is no house
    int furniture_inven_count = 0;                         // extra slots that were bought
    // likes given this week; how often the player has helped with crops
    uint8_t how_much_use_like = 0, how_much_help_crop = 0;
    int house_highest_deco_point = 0, house_option_id = 0;

    bool HasHouse() const { return house_map_index > 0; }
    int House_deco_point() const { return house_deco_point; }
    void SetHouse_deco_point(int points) {
        house_deco_point = points;
        house_highest_deco_point = std::max(house_highest_deco_point, points);
    }

    /// All furniture, placed or not. Null until GetHousingInven has loaded it, and kept up to date from then on.
    std::shared_ptr<FurnitureInven> furnitureInvenDataList;
    bool IsInvenDataListReceived() const { return furnitureInvenDataList != nullptr; }
    int InvenCount() const;       // total number of slots
    int RemainInvenCount() const; // free slots; 0 or less if full

    /// Passes all furniture to the function. The first call requests it from the server, and calls in the meantime wait
    /// for the same reply. If that fails, no function is called, and the next call tries again. Bind the function to
    /// its owner.
    ///     OwnHouse().GetHousingInven(Bound(this, [this](FurnitureInven& all) {...}));
    void GetHousingInven(std::function<void(FurnitureInven& all)> onRefreshed);
    std::shared_ptr<FurnitureInvenData> FindFurniture(int64_t seq) const;
    void RemoveFurniture(int64_t seq); // call this after selling a piece

private:
    void Read(const GSObject& reply);
    int house_deco_point = 0;
    std::vector<std::function<void(FurnitureInven&)>> waiting;
    RequestGuard guard;
};

AccountHouseInfo& OwnHouse(); // available once the user's data is loaded
