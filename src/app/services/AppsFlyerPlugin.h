#pragma once
#include "engine/Pending.h"

#include <string>

/// The install-attribution service.
namespace AppsFlyerPlugin {
inline void Intro(const std::string& step) { PENDING("install attribution"); }
inline void LevelUp(int level) { PENDING("install attribution"); }
} // namespace AppsFlyerPlugin
