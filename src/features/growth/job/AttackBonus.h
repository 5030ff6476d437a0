#pragma once
#include <string>

struct AttackEnchant;

/// The bonus that a step of job experience gives to one hit of the basic attack.
struct AttackBonus {
    /// `blow` counts from 0; the fourth and all later hits get the same bonus.
    static AttackBonus Of(const AttackEnchant& step, int blow);
    static std::string TitleOf(int blow);

    int damage, area, hits, fury, fever; // 0: no bonus
    int buff = 0, buffChance = 0;        // buffChance: in thousandths
    bool isForTarget = false;
};
