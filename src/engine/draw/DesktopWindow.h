#pragma once
#include "engine/draw/Picture.h"

/// What the game tells the desktop about its window.
namespace DesktopWindow {

/// Sets the name that docks, sound mixers and power settings show. Call before SDL starts.
void SetName(const std::string& name);
/// Call while the window is open. Does nothing on Wayland, which has no window icons.
void SetIcon(const Picture& icon);
/// False on Wayland, where a window can neither move itself nor find out where it is.
bool HasPosition();
/// Asks for another size. The desktop may refuse it, or choose another.
void SetSize(int width, int height);
/// When the connection to the desktop ends, for example at logout, the game then saves and ends, as if its window were
/// closed. Call after SDL has connected to the desktop.
void EndWithDisplay();

} // namespace DesktopWindow
