/*
 * Turns a flat row of numbered columns into an array of stages and finds the stage for a given
 * attack. Each stage stores a running total of attacks, which the lookup compares with the
 * attack's number.
 */
#include "ground/data/tables/skills/SkillExtraData.h"

#include "ground/data/tables/skills/DBSkillExtraData.h"

// The area type column also carries the forced hit flag: 10003 gives area type 3 with forcedHit
// set, and 3 gives the same type without it.
constexpr int forcedHitMark = 10000;

AdditionalArrayData::AdditionalArrayData(int index, int attack_count, int attack_hit_rate, int area_top,
                                         int area_bottom, int area_left, int area_right, int hit_count,
                                         int cumulated_attack_count, int hit_tick, int effect_group_id,
                                         int skill_extra_type)
    : index(index), attack_count(attack_count), attack_hit_rate(attack_hit_rate), area_top(area_top),
      area_bottom(area_bottom), area_left(area_left), area_right(area_right),
      accrued_attack_count(attack_count + cumulated_attack_count), hit_count(hit_count), hit_tick(hit_tick),
      effect_group_id(effect_group_id), area_type(skill_extra_type % forcedHitMark),
      forcedHit(skill_extra_type >= forcedHitMark) {}

SkillExtraData::SkillExtraData(const DBSkillExtraData& row) : skill_extra_id(row.skill_extra_id) {
    data_array[0] = {0, row.attack_count_0, row.attack_hit_rate_0, row.area_top_0, row.area_bottom_0, row.area_left_0,
                     row.area_right_0, row.hit_count_0, 0, row.hit_tick_0, 0, row.area_type_0};
    // The stages must be filled in order, as each adds to the total of the one before: counts of
    // 2, 3 and 1 give totals 2, 5 and 6.
    data_array[1] = {1, row.attack_count_1, row.attack_hit_rate_1, row.area_top_1, row.area_bottom_1, row.area_left_1,
                     row.area_right_1, row.hit_count_1, data_array[0].accrued_attack_count, row.hit_tick_1,
                     row.effect_group_id1, row.area_type_1};
    data_array[2] = {2, row.attack_count_2, row.attack_hit_rate_2, row.area_top_2, row.area_bottom_2, row.area_left_2,
                     row.area_right_2, row.hit_count_2, data_array[1].accrued_attack_count, row.hit_tick_2,
                     row.effect_group_id2, row.area_type_2};
}

int SkillExtraData::GetRectIndex(int attackCount) const {
    // The first total that reaches the attack wins: with totals 2, 5 and 6, attack 3 is in stage
    // 1. A later stage without attacks repeats the previous total and is passed over.
    for (const AdditionalArrayData& stage : data_array)
        if (stage.accrued_attack_count >= attackCount) return stage.index;
    return 0;
}
