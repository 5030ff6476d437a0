#pragma once
#include "engine/Vector.h"

/// Only figures need smooth edges. So they are drawn into a separate picture, finer than the screen, which is then
/// drawn over the screen. Rectangles are in whole pixels of the screen.
namespace FigurePicture {

/// Whether the screen is being drawn and figures need this picture: for smooth edges (ShaderDetail), or because the
/// screen has no depth.
bool IsWanted();
/// Where a figure is in the picture: the number of the use that drew it (see Begin), and the distance from its place on
/// the screen.
struct Drawn {
    int use = 0;
    Vector2 shift;
    float steepness = 0; // pixels of the screen between the nearest and the farthest depth; 0: no inner lines
};

/// From now on everything is drawn into the picture, up to this height, with this viewport of the screen. The picture
/// is empty at first. Returns the number of this use.
int Begin(int height, const Rect& viewport);
/// From now on everything is drawn on the screen again.
void End();
/// Whether the picture still contains what this use drew. What the last frame drew is always kept.
bool Keeps(int use);
/// Draws a part of the picture over the screen, only where the stencil has this value; everywhere if it is negative.
void Cover(const Rect& part, const Drawn& drawn, int stencil);

} // namespace FigurePicture
