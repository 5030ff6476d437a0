#pragma once
#include "sample/server/account/Belongings.h"

/// A character's figures as its sheet shows them, but for what buffs add.
struct Figures {
    explicit Figures(const OwnedCharacter& character);
    int hp = 0;
    int minDamage = 0, maxDamage = 0; // of a basic blow
    int attack = 0;                   // their average
    float attackPerDamage = 1;        // what a point of damage adds to it
    int defence = 0, magicDefence = 0;
    int criticalChance = 0, criticalDamage = 0; // thousandths
    int battlePower = 0;                        // what others see of its strength
    int accuracy = 0, evasion = 0;              // beyond what its level gives
    int experience = 0;                         // thousandths more, of a monster's

    /// More damage, now and then: the chance is in thousandths.
    struct Burst {
        int chance, damage;
    };
    std::vector<Burst> bursts;
};
