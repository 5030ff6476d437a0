#pragma once
#include "character/player/CharacterManager.h"
#include "data/user/character/CharacterStats.h"
#include "engine/Pending.h"

/// Works out the stats of a character in the field.
class CharacterManager::ACharacterStats {
public:
    explicit ACharacterStats(const Data& ucd) : realStat(ucd.get()) {}
    const CharacterStats& RealStat() const { return realStat; }
    void CalculateStats();
    void UpdateBuffStat() { PENDING("stats in the field"); }

private:
    CharacterStats realStat;
};
