#pragma once
#include <cstdint>

/// The levels of all skills on a page, packed into one number with three bits each.
struct PackedLevels {
    static constexpr int Positions = 15, Bits = 3, Highest = 7;

    int64_t word = 0;
    int At(int position) const {
        return position >= 0 && position < Positions
                   ? static_cast<int>(static_cast<uint64_t>(word) >> (Bits * position) & Highest)
                   : 0;
    }
    void Set(int position, int level) { // the position's previous level must be 0
        if (position >= 0 && position < Positions) word |= int64_t{level & Highest} << (Bits * position);
    }
};
