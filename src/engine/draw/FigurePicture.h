#pragma once
#include "engine/Vector.h"

#include <span>

/// Only the edges of figures need several samples a pixel. As those cost much, figures are drawn in a picture of their own,
/// as large as the screen's, and cover that afterwards. Rectangles are whole pixels of it.
namespace FigurePicture {

/// Whether the screen is drawn now, and ShaderDetail doesn't spare the samples.
bool IsWanted();
/// From now on all is drawn there, into these parts, which are empty at first.
void Begin(std::span<const Rect> parts);
/// Goes on with the screen, once the parts' pixels are made of their samples.
void End(std::span<const Rect> parts);
/// Covers the screen with a part, where the stencil has that value, or everywhere if it is below 0.
void Cover(const Rect& part, int stencil);

} // namespace FigurePicture
