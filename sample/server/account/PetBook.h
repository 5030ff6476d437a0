#pragma once
#include <cstdint>
#include <map>

/// `user.account->Of<PetBook>()`
struct PetBook {
    std::map<int16_t, uint8_t> levels; // by pet
};
