#pragma once
#include "engine/draw/Picture.h"

/// What a desktop needs to know of the window, and does to it.
namespace DesktopWindow {

/// The name that docks, sound mixers and power settings show. Call before SDL starts.
void SetName(const std::string& name);
/// Call while the window is open. Wayland has no icons for windows.
void SetIcon(const Picture& icon);
/// Lets the game end as after a closed window once the display has gone, as at logout. Call when SDL has opened it.
void EndWithDisplay();

} // namespace DesktopWindow
