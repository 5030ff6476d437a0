#pragma once

/// The picture that cameras draw for the screen. It can be read and copied.
namespace ScreenPixels {

unsigned Framebuffer();
/// Copies it to the window.
void Show();

} // namespace ScreenPixels
