#pragma once
#include <cstdint>

/// The account's own house.
class AccountHouseInfo {
public:
    int house_map_index = 0, furniture_inven_count = 0;
    uint8_t how_much_use_like = 0, how_much_help_crop = 0; // today
    int house_deco_point = 0, house_highest_deco_point = 0, house_option_id = 0;
};
