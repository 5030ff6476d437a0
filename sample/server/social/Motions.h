#pragma once
#include <cstdint>
#include <set>

/// The social motions of a character beyond those that everyone knows: `character.Of<LearnedMotions>()`
struct LearnedMotions {
    std::set<int16_t> ids{10001};
};
