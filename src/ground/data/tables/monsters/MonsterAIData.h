#pragma once
#include "ground/data/db/Record.h"

#include <array>

/// A monster's behaviour, in pixels, milliseconds and thousandths; the game uses MonsterAIGameData.
struct MonsterAIData {
    int ai_id;
    int aggro_range, move_speed, chase_speed;
    int idle_prob, idle_time_min, idle_time_max; // chance of staying idle, and for how long
    int move_prob, move_time_min, move_time_max; // chance of moving on, and for how long
    int pattern_count;
    int chase_time, chase_re_aggro;
    int chase_giveup; // the monster gives up the chase after this many times chase_time
    int normal_attack_range, normal_attack_time, normal_attack_delay, normal_effect_group_id;
    int skill_hp_rate_1, skill_priority_1, skill_id_1;
    int skill_hp_rate_2, skill_priority_2, skill_id_2;
    int skill_hp_rate_3, skill_priority_3, skill_id_3;
    int skill_hp_rate_4, skill_priority_4, skill_id_4;
    COLUMNS(ai_id, aggro_range, move_speed, chase_speed, idle_prob, idle_time_min, idle_time_max, move_prob,
            move_time_min, move_time_max, pattern_count, chase_time, chase_re_aggro, chase_giveup, normal_attack_range,
            normal_attack_time, normal_attack_delay, normal_effect_group_id, skill_hp_rate_1, skill_priority_1,
            skill_id_1, skill_hp_rate_2, skill_priority_2, skill_id_2, skill_hp_rate_3, skill_priority_3, skill_id_3,
            skill_hp_rate_4, skill_priority_4, skill_id_4)

    std::string desc; // not read

    // The normal attack, followed by the four skills.
    std::array<float, 5> GetSkillHpRateArr() const {
        return {1, skill_hp_rate_1 * 0.001f, skill_hp_rate_2 * 0.001f, skill_hp_rate_3 * 0.001f,
                skill_hp_rate_4 * 0.001f};
    }
    std::array<int, 5> GetSkillPriorityArr() const {
        return {0, skill_priority_1, skill_priority_2, skill_priority_3, skill_priority_4};
    }
    std::array<int, 5> GetSkillIDArr() const { return {0, skill_id_1, skill_id_2, skill_id_3, skill_id_4}; }
};
