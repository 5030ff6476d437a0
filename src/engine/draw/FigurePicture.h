#pragma once
#include "engine/Vector.h"

/// A separate picture into which figures (3D models) are drawn first. Then they are copied to the screen. The picture
/// can have twice the screen's resolution, for smooth edges, which only figures need. Rectangles are in whole pixels of
/// the screen.
namespace FigurePicture {

/// Whether the current camera draws on the screen and its figures need this picture: for smooth edges (ShaderDetail),
/// or because the screen has no depth buffer.
bool IsWanted();
/// Where a figure is in the picture. `use` is the number that Begin returned, and `shift` the distance from the
/// figure's place on the screen.
struct Drawn {
    int use = 0;
    Vector2 shift;
    float steepness = 0; // how many pixels of the screen are as long as the whole depth range; 0: no inner lines
};

/// Clears the picture. From now on everything is drawn into it, up to this height, with this viewport of the screen.
/// Returns a number for this use of the picture.
int Begin(int height, const Rect& viewport);
/// From now on everything is drawn on the screen again.
void End();
/// Whether the picture still contains what was drawn after Begin returned this number.
bool Keeps(int use);
/// Copies a part of the picture to the screen, only where the stencil has this value; everywhere if it is negative.
void Cover(const Rect& part, const Drawn& drawn, int stencil);

} // namespace FigurePicture
