#pragma once
#include <cstdint>
#include <set>

/// A character's social motions, except those that everyone has: `character.Of<LearnedMotions>()`
struct LearnedMotions {
    std::set<int16_t> ids{10001};
};
