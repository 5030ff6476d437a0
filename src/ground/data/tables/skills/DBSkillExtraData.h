#pragma once
#include "ground/data/db/Record.h"

/// A row of "SkillExtraData", with the three stages of a skill. The game uses SkillExtraData.
struct DBSkillExtraData {
    int skill_extra_id;
    int attack_count_0, attack_hit_rate_0, area_top_0, area_bottom_0, area_left_0, area_right_0;
    int hit_count_0, hit_tick_0;
    int attack_count_1, attack_hit_rate_1, area_top_1, area_bottom_1, area_left_1, area_right_1;
    int hit_count_1, hit_tick_1, effect_group_id1;
    int attack_count_2, attack_hit_rate_2, area_top_2, area_bottom_2, area_left_2, area_right_2;
    int hit_count_2, hit_tick_2, effect_group_id2;
    int area_type_0, area_type_1, area_type_2; // shape of the area, plus 10000 for forced hits
    static constexpr const char* TableName = "SkillExtraData";
    COLUMNS(skill_extra_id, attack_count_0, attack_hit_rate_0, area_top_0, area_bottom_0, area_left_0, area_right_0,
            hit_count_0, hit_tick_0, attack_count_1, attack_hit_rate_1, area_top_1, area_bottom_1, area_left_1,
            area_right_1, hit_count_1, hit_tick_1, effect_group_id1, attack_count_2, attack_hit_rate_2, area_top_2,
            area_bottom_2, area_left_2, area_right_2, hit_count_2, hit_tick_2, effect_group_id2, area_type_0,
            area_type_1, area_type_2)
};
