#pragma once
#include <cstdint>
#include <map>

/// `user.account->Of<PetBook>()`
struct PetBook {
    std::map<int16_t, uint8_t> levels; // by pet
};

/// `character.Of<MonsterBook>()`
struct MonsterBook {
    std::map<int16_t, uint8_t> counts; // by monster
    int updateKey = 0;                 // changes with every change, so that a client knows its copy to be old
};
