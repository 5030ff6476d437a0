#pragma once
#include "ground/data/db/Record.h"

#include <vector>

/// What a house of one grade may hold, and what the upgrade to the next one costs.
struct HouseGradeData {
    int house_grade;
    int house_width_limit; // cells
    int house_pet_limit, pet_exp_per, house_plant_limit;
    int house_1st_furni_limit, house_2st_furni_limit, house_3st_furni_limit; // 0: no such floor
    int upgrade_time;                                                        // seconds
    int upgrade_need_gold, upgrade_need_pet_grade;
    int upgrade_item_id_0, upgrade_item_count_0, upgrade_item_id_1, upgrade_item_count_1, upgrade_item_id_2,
        upgrade_item_count_2;
    ALL_COLUMNS(house_grade, house_width_limit, house_pet_limit, pet_exp_per, house_plant_limit, house_1st_furni_limit,
                house_2st_furni_limit, house_3st_furni_limit, upgrade_time, upgrade_need_gold, upgrade_need_pet_grade,
                upgrade_item_id_0, upgrade_item_count_0, upgrade_item_id_1, upgrade_item_count_1, upgrade_item_id_2,
                upgrade_item_count_2)

    int GetLimitFurnitureCount(int floor) const { // floors count from 0
        return floor == 0 ? house_1st_furni_limit : floor == 1 ? house_2st_furni_limit : house_3st_furni_limit;
    }
    int GetLimitFloorCount() const { return house_2st_furni_limit == 0 ? 1 : house_3st_furni_limit == 0 ? 2 : 3; }
    std::string GetEXPText() const;

    // Of the slots that name an item.
    std::vector<int> GetUpgradeItemIDList() const;
    std::vector<int> GetUpgradeItemCountList() const;
};
