#pragma once
#include "ground/data/db/Record.h"

/// A stat circle of the account board.
struct AccountBoradData {
    int id, desc_id;
    int need_honor;         // honour points that open it
    int need_id1, need_id2; // circles that must be open before it
    int option_type;        // an OptionType
    int option_value;
    int pos_x, pos_y;
    COLUMNS(id, desc_id, need_honor, need_id1, need_id2, option_type, option_value, pos_x, pos_y)
};
