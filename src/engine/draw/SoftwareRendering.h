#pragma once
#include "engine/Vector.h"

/// Drawing on the CPU, if there is no GPU. Draw calls are cheap then, but texture reads are expensive, and lower
/// precision is slower than full.
///
/// Mesa's software renderer has a fast path for upright rectangles, which takes a third of the time. It needs
/// - a framebuffer without depth and stencil, which stores blue first (Screen, ScreenPixels)
/// - textures that store blue first, too (Texture)
/// - a fragment shader that only reads a texture and multiplies, such as Sprite; without a colour it is faster still
///   (Untinted, used by MixedCall). Mesa 25 accepts no colour, and only a shader that swaps x and y of the texture
///   coordinates, so they arrive swapped (Shader)
/// - rectangles that don't reach far beyond the viewport, and at most 1023 corners in a draw call (DrawList)
/// - two separate triangles or a fan for each rectangle, not a strip (FigurePicture)
/// - nothing but rectangles in each square of 64 x 64 pixels: a rotated sprite slows down those that it touches.
///
/// It has two faults: the colour must be the first varying, or others are read in its place (Shader), and a second
/// texture is read wrongly (BlendVertexETC1).
namespace SoftwareRendering {

bool IsOn();
/// False with other versions of Mesa: their fast paths may need something else, and have other faults.
bool HasFastPath();

/// Both functions are for the bound texture. The rows to upload have red first.
void AllocateColors(int width, int height);
void UploadColors(int firstRow, int width, int rows, const unsigned char* pixels);

constexpr size_t MostCorners = 1020; // corners in a draw call; a multiple of 6, so that no rectangle is split
/// Makes the viewport much larger than these pixels. With the returned matrix, everything is still drawn at its old
/// place.
Matrix4 WidenViewport(const Rect& pixels, const Matrix4& viewProjection);

} // namespace SoftwareRendering
