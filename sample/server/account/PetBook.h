#pragma once
#include <cstdint>
#include <map>

/// `user.account->Of<PetBook>()`
struct PetBook {
    std::map<int16_t, uint8_t> levels; // the registered levels, by pet id
};
