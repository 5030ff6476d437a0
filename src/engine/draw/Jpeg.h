#pragma once
#include "engine/draw/Picture.h"

namespace Jpeg {

std::string Encode(const Picture& picture); // ignores transparency
Picture Decode(std::string_view bytes);     // throws a FormatError if it is no JPEG file

/// Replaces each square of side x side pixels by one pixel, their mean. Incomplete squares at the edges are cut off.
Picture Shrink(const Picture& picture, int side);

} // namespace Jpeg
