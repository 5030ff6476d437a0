#pragma once
#include "ground/core/Debugs.h"

#include <cstdint>
#include <vector>

/// A piece of furniture and its cells.
struct HouseFurniture {
    int64_t seq = 0;
    int16_t id = 0, deco_id = 0, x = 0, y = 0;
    int width = 0, height = 0;
    std::vector<uint8_t> atr;

    /// Sorts by bottom edge, lowest first, then from left to right. Two pieces mustn't be equal.
    bool operator<(const HouseFurniture& b) const {
        const int bottom = y + height, other = b.y + b.height;
        if (bottom == other && x == b.x && seq != b.seq) Debugs::LogError("Compared as equal. Cannot be so.");
        return bottom != other ? bottom > other : x < b.x;
    }
};
