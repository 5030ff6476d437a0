#pragma once
#include "engine/draw/Picture.h"

#include <string>

/// The window or the phone's screen. Sizes are in pixels; positions count from the lower left corner. Without an open
/// one everything runs but nothing is drawn.
namespace Screen {

enum class Orientation : int { Portrait, LandscapeLeft, LandscapeRight, Automatic };

struct Settings {
    std::string title;
    int width = 1280, height = 720;
    bool visible = true; // else it is drawn in memory only, without a display
    enum class Place : int { Middle, Left, Right } place = Place::Middle; // of the display
};
/// For the rest of this run. Throws a std::runtime_error if it can't be.
void Open(const Settings& settings);
bool IsOpen();
/// Whether its window is put away, so that nobody sees what is drawn.
bool IsHidden();
void Close(); // nothing is drawn until it is opened again; the size stays
/// Open or not, it is a screen of this size from now on.
void Resize(int width, int height);

int Width();
int Height();
Rect SafeArea(); // free of notches and round corners

/// At most so many frames a second, whatever the display's own pace.
void SetFrameRate(int perSecond);

/// Whether fingers, mouse and keys count from now on. The window can always be closed.
void SetTouchable(bool on);

/// From now on the phone doesn't switch it off while nobody touches it.
void KeepAwake();

/// Automatic follows how the device is held; asked back, it is how the screen stands now.
void SetOrientation(Orientation orientation);
Orientation CurrentOrientation();

/// What this frame has drawn; in a routine, ask at the end of the frame.
Picture Shot();

} // namespace Screen
