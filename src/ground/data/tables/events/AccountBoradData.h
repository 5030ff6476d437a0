#pragma once
#include "ground/data/db/Record.h"

/// A circle on the account board, which gives a stat bonus.
struct AccountBoradData {
    int id, desc_id;
    int need_honor;         // price in honour points
    int need_id1, need_id2; // circles that must be opened first
    int option_type;        // an OptionType
    int option_value;
    int pos_x, pos_y;
    COLUMNS(id, desc_id, need_honor, need_id1, need_id2, option_type, option_value, pos_x, pos_y)
};
