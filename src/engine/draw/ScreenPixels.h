#pragma once

/// The picture that cameras draw for the screen. It can be read and copied.
namespace ScreenPixels {

/// Whether there is no window to show them.
bool AreInMemory();
/// Call before each frame: tells whether it has masks. If not, software rendering is faster without stencil and depth.
void NeedStencil(bool on);
bool HaveStencil();
unsigned Framebuffer();
/// Brings them to the window.
void Show();

} // namespace ScreenPixels
