#pragma once
#include "sample/server/account/Belongings.h"

/// A character's stats as on its character sheet, without buffs.
struct Figures {
    explicit Figures(const OwnedCharacter& character);
    int hp = 0;
    int minDamage = 0, maxDamage = 0; // of a basic attack
    int attack = 0;                   // the average damage
    float attackPerDamage = 1;        // attack per point of damage
    int defence = 0, magicDefence = 0;
    int criticalChance = 0, criticalDamage = 0; // thousandths
    int battlePower = 0;                        // as others see it
    int accuracy = 0, evasion = 0;              // without the part that comes from the level
    int experience = 0;                         // bonus for monsters, in thousandths

    /// A chance of extra damage, in thousandths.
    struct Burst {
        int chance, damage;
    };
    std::vector<Burst> bursts;
};
