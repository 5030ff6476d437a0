#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/tables/skills/SkillTypes.h"

/// A monster's skill, in pixels and milliseconds; the game uses MonsterSkillGameData.
struct MonsterSkillData {
    int mskill_id;
    int damage;
    int skill_effect_time;         // duration of the attack
    std::string skill_effect_area; // name of the effect shown on the attacked area
    int casting_time, casting_ignore_state, cool_time;
    int tick_count, tick_time; // number of hits, and the time between them
    int attack_type;
    int attack_rect_left, attack_rect_top, attack_rect_right, attack_rect_bottom; // relative to the monster
    int damage_rect_x, knockback_x;
    uint8_t attr_type;
    int effect_group_id;
    COLUMNS(mskill_id, damage, skill_effect_time, skill_effect_area, casting_time, casting_ignore_state, cool_time,
            tick_count, tick_time, attack_type, attack_rect_left, attack_rect_top, attack_rect_right,
            attack_rect_bottom, damage_rect_x, knockback_x, attr_type, effect_group_id)

    int sound_id = 0; // always 0: the table has no such column
};
