#pragma once
#include "ground/data/db/Record.h"

/// A level of a node in a job's skill tree, as stored in the table; the game uses SkillTreeData.
struct CharacteristicData {
    int id, name_id, desc_id;
    int16_t icon_in;
    uint8_t job, level, pos;
    int option_id;
    uint8_t page;
    int need_level, need_point, need_skill_point;
    uint8_t need_characteristic_pos1, need_characteristic_pos2, ui_pos_x, ui_pos_y;
    int apply_flag, add_power, have_skill, value_extra, value_extra2, recommand;
    COLUMNS(id, name_id, desc_id, icon_in, job, level, pos, option_id, page, need_level, need_point, need_skill_point,
            need_characteristic_pos1, need_characteristic_pos2, ui_pos_x, ui_pos_y, apply_flag, add_power, have_skill,
            value_extra, value_extra2, recommand)
    int16_t icon_out = 0;
};
