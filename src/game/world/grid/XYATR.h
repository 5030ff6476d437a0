#pragma once
#include <cstdint>
#include <vector>

/// What a piece of furniture makes of a tile; y counts within its floor.
struct XYATR {
    uint8_t atr;
    int x, y;
};
using MovementATRInfo = std::vector<std::vector<XYATR>>; // a list a floor
