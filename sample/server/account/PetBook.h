#pragma once
#include <cstdint>
#include <map>

/// The kinds of pet that an account has registered: `user.account->Of<PetBook>()`.
struct PetBook {
    std::map<int16_t, uint8_t> levels; // the registered levels, by pet id
};
