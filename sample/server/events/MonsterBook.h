#pragma once
#include "ground/data/tables/items/OptionType.h"

#include <cstdint>
#include <map>

struct OwnedCharacter;

/// `character.Of<MonsterBook>()`
struct MonsterBook {
    std::map<int16_t, uint8_t> counts; // by entry
    int updateKey = 0;                 // changes each time, to reveal outdated copies
};
