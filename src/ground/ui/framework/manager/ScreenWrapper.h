#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "engine/draw/Screen.h"

/// Whether the game runs in portrait or landscape. The UI camera switches a little later.
namespace ScreenWrapper {

/// Folded: in portrait with the chat open, and the game above it in landscape layout.
enum class ScreenMode : int { Landscape = 0, Portrait = 1, PortraitFolded = 2 };

/// The screen size for which all windows are designed.
inline constexpr Rect NativeResolution{0, 0, 854, 480};

/// Reads the size of the screen and starts in landscape.
void Init();
void ForceUpdate();
void UpdateInfo(); // raises OnScreenChanged again

ScreenMode CurScreenMode();
void SetMode(ScreenMode screenMode);
inline bool UseLandscapeView() { return CurScreenMode() != ScreenMode::Portrait; }
Rect CurResolution(); // in pixels, for the current mode
Rect CurPixelRect();  // in pixels, always as in landscape

/// Raised by the next Update after a change, with the resolution, the safe area and the mode.
Signal<Rect, Rect, ScreenMode>& OnScreenChanged();

struct ScreenInfo {
    int landWidth, landHeight;
    Screen::Orientation orientation;
    Rect safeArea;
};
ScreenInfo GetScreenInfo();
bool IsAssumedToBeSafeAreaRes();
void CheckIfDeviceHasSafeArea();

void OnPortraitChattingDestoryed(); // unfolds the screen

void Update(); // called each frame by the window manager

} // namespace ScreenWrapper
