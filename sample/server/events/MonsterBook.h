#pragma once
#include "ground/data/tables/items/OptionType.h"

#include <cstdint>
#include <map>

struct OwnedCharacter;

/// A character's monster book: `character.Of<MonsterBook>()`.
struct MonsterBook {
    std::map<int16_t, uint8_t> counts; // how often each entry was registered, by its id
    // changes with every attempt to register, so that a client notices that its copy is outdated
    int updateKey = 0;
};
