#pragma once
#include "engine/PerRun.h"

#include <optional>

/// The battery as last reported by the phone: level out of scale, or -1 where unknown.
struct Battery {
    int level = -1, scale = -1;
};

/// Updated by the platform code; a desktop has none.
inline PerRun<std::optional<Battery>> deviceBattery;
