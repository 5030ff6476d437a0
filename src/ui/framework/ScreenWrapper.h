#pragma once
#include "engine/Pending.h"
#include "engine/PerRun.h"
#include "engine/Signal.h"
#include "engine/Vector.h"

/// Whether the game is shown upright or lying.
namespace ScreenWrapper {

enum class ScreenMode : int { Landscape = 0, Portrait = 1, PortraitFolded = 2 };

inline Signal<Rect, Rect, ScreenMode>& OnScreenChanged() {
    static PerRun<Signal<Rect, Rect, ScreenMode>> listeners;
    return *listeners;
}
inline void SetMode(ScreenMode) { PENDING("screen modes"); }

} // namespace ScreenWrapper
