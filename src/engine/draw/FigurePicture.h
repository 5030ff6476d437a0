#pragma once
#include "engine/Vector.h"

/// Only the edges of figures need to be smoothed. So they are drawn in a picture of their own, finer than the screen's,
/// and cover that afterwards. Rectangles are whole pixels of the screen.
namespace FigurePicture {

/// Whether the screen is drawn now, and either edges are smooth (ShaderDetail) or the screen has no depth for figures.
bool IsWanted();
/// Where it holds something: since which use, and how far from where that shows on the screen.
struct Drawn {
    int use = 0;
    Vector2 shift;
    float steepness = 0; // pixels of the screen from the nearest to the farthest depth; 0: too small for inner lines
};

/// From now on all is drawn there, up to that height, with this viewport of the screen. It is empty at first. Gives the
/// number of this use.
int Begin(int height, const Rect& viewport);
/// Goes on with the screen.
void End();
/// Whether what was drawn in that use is still there, as that of the last frame is.
bool Keeps(int use);
/// Covers a part of the screen, where the stencil has that value, or everywhere if it is below 0.
void Cover(const Rect& part, const Drawn& drawn, int stencil);

} // namespace FigurePicture
