#pragma once
#include "sample/server/field/Room.h"
#include "sample/server/field/fight/Buffs.h"
#include "sample/server/growth/Figures.h"

struct Monster;

/// A character or monster during one attack: its stats, and functions that change its state and add this to the
/// attack's DamageList.
struct Fighter {
    Fighter(Room& room, OwnedCharacter& character);
    Fighter(Room& room, Monster& monster);

    Room& room;
    const Combatant target;
    int& hp;
    Buffs& buffs;
    int maxHp, level, attack, defence, magicDefence;
    int weaponMin = 0, weaponMax = 0, criticalChance = 0, criticalDamage = 0; // characters only
    float attackPerDamage = 1;                                                // characters only
    int accuracy = 0; // characters only
    int evasion = 0;  // accuracy and evasion don't include the part that comes from the level
    std::vector<Figures::Burst> bursts;
    bool isInDuel = false; // the final hit leaves 1 HP
    bool cantFall = false; // never loses the last HP

    /// Whether an attack misses; if so, adds this to the list. The chance in percent is the evasion minus the
    /// attacker's accuracy, and at most 30.
    bool Evades(int attackersAccuracy, DamageList& list);
    void Evade(DamageList& list) const; // adds a miss to the list
    /// Takes damage, reduced by defence and buffs. Returns the reduced damage.
    int Take(int raw, int attackerLevel, bool isMagic, bool isCritical, DamageList& list);
    void Heal(int amount, DamageList& list);
    void Give(int buffId, DamageList& list, std::optional<long long> milliseconds = {});

private:
    Fighter(Room& room, OwnedCharacter& character, const Figures& figures);
};

/// A random number from `least` to `most`. With the same seed (Luck), a room's numbers are the same in every run.
int Roll(Room& room, int least, int most);
inline bool Chance(Room& room, int thousandths) { return Roll(room, 0, 999) < thousandths; }
