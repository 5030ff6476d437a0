#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "engine/draw/Screen.h"

/// Whether the game is shown upright or lying. The UI camera follows a switch a little later.
namespace ScreenWrapper {

/// Folded: upright with the chat open, and the game above it laid out as if lying.
enum class ScreenMode : int { Landscape = 0, Portrait = 1, PortraitFolded = 2 };

/// What all windows are laid out for.
inline constexpr Rect NativeResolution{0, 0, 854, 480};

/// Takes the screen's sides, and starts in landscape.
void Init();
void ForceUpdate();
void UpdateInfo(); // the listeners hear of the screen again

ScreenMode CurScreenMode();
void SetMode(ScreenMode screenMode);
inline bool UseLandscapeView() { return CurScreenMode() != ScreenMode::Portrait; }
Rect CurResolution(); // in pixels, as the mode has it
Rect CurPixelRect();  // the same, lying

/// With the resolution, the safe area and the mode, in the frame after a change.
Signal<Rect, Rect, ScreenMode>& OnScreenChanged();

struct ScreenInfo {
    int landWidth, landHeight;
    Screen::Orientation orientation;
    Rect safeArea;
};
ScreenInfo GetScreenInfo();
bool IsAssumedToBeSafeAreaRes();
void CheckIfDeviceHasSafeArea();

void OnPortraitChattingDestoryed(); // the folded screen unfolds

void Update(); // each frame, by the window manager

} // namespace ScreenWrapper
