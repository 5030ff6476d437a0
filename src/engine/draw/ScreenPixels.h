#pragma once

/// The pixels that cameras draw for the screen. They can be read and copied before they are shown.
namespace ScreenPixels {

/// Whether there is no window to show these pixels.
bool AreInMemory();
/// Call this before each frame. `on`: something in it uses the stencil, for masks. Without stencil and depth, software
/// rendering is faster.
void NeedStencil(bool on);
bool HaveStencil();
unsigned Framebuffer();
/// Copies the pixels to the window.
void Show();

} // namespace ScreenPixels
