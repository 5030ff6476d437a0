#pragma once
#include "engine/draw/Picture.h"

#include <string>

/// The phone's screen or, on a desktop, the part of the window that shows the game. Sizes are in pixels; positions
/// count from the lower left corner. While it isn't open, everything runs but nothing is drawn.
namespace Screen {

enum class Orientation : int { Portrait, LandscapeLeft, LandscapeRight, Automatic };

struct Settings {
    std::string title;
    int width = 1280, height = 720; // of the window; on displays above 1920 x 1080 it is larger in proportion
    bool visible = true; // false: draws in memory only, without a window
    enum class Place : int { Middle, Left, Right } place = Place::Middle; // where the window is on the desktop
};
/// Opens the screen for the rest of this run. Throws a std::runtime_error if that fails.
void Open(const Settings& settings);
bool IsOpen();
/// Whether the window is hidden, so that nobody sees what is drawn.
bool IsHidden();
void Close(); // nothing is drawn until it is opened again; the size stays
/// Sets the size, whether the screen is open or not.
void Resize(int width, int height);

int Width();
int Height();
Rect SafeArea(); // the part without notches and round corners
/// Where the game is in its window, from the lower left corner. The rest is black: the window may have another shape.
Rect InWindow();

/// Limits the frames per second, even if the display could show more.
void SetFrameRate(int perSecond);

/// Whether touches, mouse and keys have an effect from now on. The window can always be closed.
void SetTouchable(bool on);

/// From now on the phone's screen stays on while nobody touches it.
void KeepAwake();

/// Automatic follows the device's rotation; CurrentOrientation() returns the actual orientation, never Automatic.
void SetOrientation(Orientation orientation);
Orientation CurrentOrientation();

/// Returns what was drawn in this frame. In a routine, call it at the end of the frame.
Picture Shot();

} // namespace Screen
