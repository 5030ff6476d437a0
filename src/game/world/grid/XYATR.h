#pragma once
#include <cstdint>
#include <vector>

/// The attribute that a piece of furniture gives to a tile. y is counted from the top of the storey.
struct XYATR {
    uint8_t atr;
    int x, y;
};
using MovementATRInfo = std::vector<std::vector<XYATR>>; // one list per floor
