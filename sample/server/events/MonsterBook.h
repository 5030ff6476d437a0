#pragma once
#include "ground/data/tables/items/OptionType.h"

#include <cstdint>
#include <map>

struct OwnedCharacter;

/// `character.Of<MonsterBook>()`
struct MonsterBook {
    std::map<int16_t, uint8_t> counts; // by the book's entry
    int updateKey = 0;                 // changes with every change, so that a client knows its copy to be old
};
