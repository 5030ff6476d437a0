#pragma once

/// The framebuffers behind the screen. Cameras draw on one with several samples a pixel, so that the edges of figures
/// are smooth, unless ShaderDetail spares it.
namespace ScreenPixels {

/// Where to draw now.
unsigned Framebuffer();
/// The same picture with one sample a pixel, which can be read and copied. The rest of this frame is drawn there.
unsigned Flat();
/// Copies the picture to the window.
void Show();

} // namespace ScreenPixels
