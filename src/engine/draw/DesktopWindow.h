#pragma once

/// What a desktop needs to know of the window, and does to it.
namespace DesktopWindow {

/// Lets the game end as after a closed window once the display has gone, as at logout. Call when SDL has opened it.
void EndWithDisplay();

} // namespace DesktopWindow
