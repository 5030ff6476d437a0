#pragma once

/// The picture that cameras draw for the screen. It can be read and copied.
namespace ScreenPixels {

/// Whether there is no window to show them.
bool AreInMemory();
unsigned Framebuffer();
/// Brings them to the window.
void Show();

} // namespace ScreenPixels
