#pragma once
#include "sample/server/World.h"

/// What a test sets before it improves something. Kept in the world.
struct Forging {
    bool flatPrices = false;      // as the clients of some editions show them
    std::optional<int> outcome;   // of the next rolls, in place of chance: how well they go, from 0 to 9999; 0 always succeeds
};
