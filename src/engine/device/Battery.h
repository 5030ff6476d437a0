#pragma once
#include "engine/PerRun.h"

#include <optional>

/// The battery as the phone last reported it: so much of so much, or -1 where it doesn't say.
struct Battery {
    int level = -1, scale = -1;
};

/// The platform's layer keeps it up to date; a desktop has none.
inline PerRun<std::optional<Battery>> deviceBattery;
