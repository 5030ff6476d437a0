#pragma once
#include "sample/server/World.h"

#include <optional>

/// Kept in the world: fixes the random results, for tests.
struct Forging {
    using NotSaved = void;
    /// Replaces the random number: from 0, which always succeeds, to 9999.
    std::optional<int> outcome;
};

/// Decides randomly, or as the test has set, whether something succeeds.
bool Succeeds(User& user, int of10000);
