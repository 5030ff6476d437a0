#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/AboveZero.h"

/// The stat bonuses of a house with at least this many deco points.
struct HouseOptionData {
    int house_opt_id, house_opt_desc_id;
    int furni_point;
    int house_option_type1, house_option_type2, house_option_type3;
    COLUMNS(house_opt_id, house_opt_desc_id, furni_point, house_option_type1, house_option_type2, house_option_type3)

    std::vector<int> GetOptionIDs() const {
        return AboveZero({house_option_type1, house_option_type2, house_option_type3});
    }
};
