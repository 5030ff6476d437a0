#pragma once
#include "ground/data/db/Record.h"

/// A buff or debuff as stored in the table; the game uses BuffGameData.
struct BuffData {
    int buff_id, name_id, desc_id;
    std::string name_color; // "r,g,b/r,g,b": text colour, then outline colour
    int16_t buff_group;
    uint8_t buff_iff;
    std::string effect_icon;
    int effect_position_group;
    uint8_t effect_display_overlap_flg, effect_share_flg;
    std::string start_effect, loop_effect, end_effect;
    uint8_t effect_position_type;
    int16_t option_type, value1, value2;
    uint8_t value_unit;
    int duration_type, duration;
    uint8_t buff_system_type, save_type;
    int sound_id;
    COLUMNS(buff_id, name_id, desc_id, name_color, buff_group, buff_iff, effect_icon, effect_position_group,
            effect_display_overlap_flg, effect_share_flg, start_effect, loop_effect, end_effect, effect_position_type,
            option_type, value1, value2, value_unit, duration_type, duration, buff_system_type, save_type, sound_id)
};
