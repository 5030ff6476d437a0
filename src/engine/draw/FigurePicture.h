#pragma once
#include "engine/Vector.h"

#include <span>

/// Only the edges of figures need to be smoothed. So they are drawn in a picture of their own, finer than the screen's, and
/// cover that afterwards. Rectangles are whole pixels of the screen.
namespace FigurePicture {

/// Whether the screen is drawn now, and ShaderDetail doesn't spare smooth edges.
bool IsWanted();
/// From now on all is drawn there, into these parts, which are empty at first.
void Begin(std::span<const Rect> parts);
/// Goes on with the screen.
void End();
/// Covers the screen with a part, where the stencil has that value, or everywhere if it is below 0.
void Cover(const Rect& part, int stencil);

} // namespace FigurePicture
