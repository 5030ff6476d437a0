/*
 * Picks the values for one hit out of a training row's numbered columns, and builds that hit's
 * title.
 */
#include "features/growth/job/AttackBonus.h"

#include "ground/data/tables/jobs/AttackEnchant.h"
#include "ground/data/texts/FilledText.h"

#include <algorithm>

AttackBonus AttackBonus::Of(const AttackEnchant& step, int blow) {
    // The index is capped at 3 but not raised, so blow must be 0 or more: blow 5 reads index 3,
    // the fourth value.
    const auto of = [blow = std::min(blow, 3)](int first, int second, int third, int fourth) {
        const int values[] = {first, second, third, fourth};
        return values[blow];
    };
    return {of(step.dmg1, step.dmg2, step.dmg3, step.dmg4),
            of(step.area1, step.area2, step.area3, step.area4),
            of(step.atk_cnt1, step.atk_cnt2, step.atk_cnt3, step.atk_cnt4),
            of(step.fury1, step.fury2, step.fury3, step.fury4),
            of(step.fever1, step.fever2, step.fever3, step.fever4),
            of(0, 0, step.buff_id1, step.buff_id2),
            of(0, 0, step.buff1_pro, step.buff2_pro),
            of(0, 0, step.buff1_target, step.buff2_target) != 0};
}

std::string AttackBonus::TitleOf(int blow) {
    constexpr int blowText = 262943;
    return FilledText(blowText, {{"{attack_count}", blow + 1}});
}
