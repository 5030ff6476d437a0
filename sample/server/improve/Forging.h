#pragma once
#include "sample/server/World.h"

#include <optional>

/// What a test sets before it improves something. Kept in the world.
struct Forging {
    using OfThisRun = void;
    /// In place of the rolls' chance: from 0, which always succeeds, to 9999.
    std::optional<int> outcome;
};

/// Whether chance, or the test, lets something succeed.
bool Succeeds(User& user, int of10000);
