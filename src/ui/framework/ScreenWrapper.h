#pragma once
#include "engine/Pending.h"

/// Whether the game is shown upright or lying.
namespace ScreenWrapper {

enum class ScreenMode : int { Landscape = 0, Portrait = 1, PortraitFolded = 2 };

inline void SetMode(ScreenMode) { PENDING("screen modes"); }

} // namespace ScreenWrapper
