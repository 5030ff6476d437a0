#pragma once
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Buffs.h"
#include "sample/server/growth/Figures.h"

struct Monster;

/// A character or monster for the length of one attack: what it brings to it, and what can be done to it. What is
/// done is written into the attack's list.
struct Fighter {
    Fighter(Room& room, OwnedCharacter& character);
    Fighter(Room& room, Monster& monster);

    Room& room;
    const Combatant target;
    int& hp;
    Buffs& buffs;
    int maxHp, level, attack, defence, magicDefence;
    int weaponMin = 0, weaponMax = 0, criticalChance = 0, criticalDamage = 0; // of a character
    float attackPerDamage = 1;                                                // so is this
    int accuracy = 0; // of a character
    int evasion = 0;  // both are beyond what a character's level gives
    std::vector<Figures::Burst> bursts;
    bool isInDuel = false; // the last blow leaves it 1 HP
    bool cantFall = false; // no blow takes that last one

    /// Whether a blow misses it, which the list then tells: a point of evasion is a percent, less the other's accuracy.
    bool Evades(int attackersAccuracy, DamageList& list);
    /// Takes a blow, less what defence and buffs hold off. Tells how much got through.
    int Take(int raw, int attackerLevel, bool isMagic, bool isCritical, DamageList& list);
    void Heal(int amount, DamageList& list);
    void Give(int buffId, DamageList& list, std::optional<long long> milliseconds = {});

private:
    Fighter(Room& room, OwnedCharacter& character, const Figures& figures);
};

/// From `least` to `most`. A room's rolls come alike in every run.
int Roll(Room& room, int least, int most);
inline bool Chance(Room& room, int thousandths) { return Roll(room, 0, 999) < thousandths; }
