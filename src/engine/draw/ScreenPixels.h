#pragma once

/// The pixels that cameras draw for the screen. They can be read and copied.
namespace ScreenPixels {

/// Whether there is no window to show them.
bool AreInMemory();
/// Call this before each frame: drawing needs a stencil if there are masks. Software rendering is faster without
/// stencil and depth.
void NeedStencil(bool on);
bool HaveStencil();
unsigned Framebuffer();
/// Copies the pixels to the window.
void Show();

} // namespace ScreenPixels
