#pragma once
#include "engine/PerRun.h"

#include <optional>

/// The battery as last reported by the phone: it is full when `level` equals `scale`. Unknown values are -1.
struct Battery {
    int level = -1, scale = -1;
};

/// Updated by the platform code; a desktop has none.
inline PerRun<std::optional<Battery>> deviceBattery;
