#pragma once
#include <string>

struct AttackEnchant;

/// What a step of job experience gives to one blow of the basic attack.
struct AttackBonus {
    /// Blows count from 0; all from the fourth on gain the same.
    static AttackBonus Of(const AttackEnchant& step, int blow);
    static std::string TitleOf(int blow);

    int damage, area, hits, fury, fever; // 0: nothing
    int buff = 0, buffChance = 0;        // thousandths
    bool isForTarget = false;
};
