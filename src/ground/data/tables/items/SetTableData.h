#pragma once
#include "ground/data/db/Record.h"

/// One bonus of a set of items or pets, or of a couple's ring.
struct SetTableData {
    int set_id, set_name_id, SetType;
    int set_count;        // how many pieces must be worn; for a ring, its level
    int set_option_index; // id of the option that is the bonus
    int set_option_value;
    NAMED_COLUMNS("set_id, set_name_id, set_type, set_count, set_option_index, set_option_value", set_id, set_name_id,
                  SetType, set_count, set_option_index, set_option_value)

    std::string set_name; // filled by BuffDataManager
};
