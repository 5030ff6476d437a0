#pragma once
#include "ground/data/db/Record.h"

#include <vector>

/// The limits of a house at one grade, and the cost of the upgrade to the next grade.
struct HouseGradeData {
    int house_grade;
    int house_width_limit; // in cells
    int house_pet_limit, pet_exp_per, house_plant_limit;
    int house_1st_furni_limit, house_2st_furni_limit, house_3st_furni_limit; // 0: no such floor
    int upgrade_time;                                                        // in seconds
    int upgrade_need_gold, upgrade_need_pet_grade;
    int upgrade_item_id_0, upgrade_item_count_0, upgrade_item_id_1, upgrade_item_count_1, upgrade_item_id_2,
        upgrade_item_count_2;
    ALL_COLUMNS(house_grade, house_width_limit, house_pet_limit, pet_exp_per, house_plant_limit, house_1st_furni_limit,
                house_2st_furni_limit, house_3st_furni_limit, upgrade_time, upgrade_need_gold, upgrade_need_pet_grade,
                upgrade_item_id_0, upgrade_item_count_0, upgrade_item_id_1, upgrade_item_count_1, upgrade_item_id_2,
                upgrade_item_count_2)

    int GetLimitFurnitureCount(int floor) const { // floors are counted from 0
        return floor == 0 ? house_1st_furni_limit : floor == 1 ? house_2st_furni_limit : house_3st_furni_limit;
    }
    int GetLimitFloorCount() const { return house_2st_furni_limit == 0 ? 1 : house_3st_furni_limit == 0 ? 2 : 3; }
    std::string GetEXPText() const;

    // Only the slots that contain an item.
    std::vector<int> GetUpgradeItemIDList() const;
    std::vector<int> GetUpgradeItemCountList() const;
};
