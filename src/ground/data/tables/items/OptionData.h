#pragma once
#include "ground/data/db/Record.h"

/// An option as stored in the table; the game uses OptionGameData.
struct OptionData {
    int option_id, desc_id;
    uint8_t time_type;
    std::string time_date;
    int time_day;
    int16_t option_type;
    int option_default_value, option_rand_value;
    int16_t option_value_rate;
    int option_value_extra;
    uint8_t option_unit, buff_exercise_type;
    COLUMNS(option_id, desc_id, time_type, time_date, time_day, option_type, option_default_value, option_rand_value,
            option_value_rate, option_value_extra, option_unit, buff_exercise_type)
};
