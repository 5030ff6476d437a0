#pragma once
#include "engine/draw/Picture.h"

namespace Jpeg {

std::string Encode(const Picture& picture); // without its transparency
Picture Decode(std::string_view bytes);     // throws a FormatError if they are no such file

/// One pixel for each square of that many, their mean. What is left over at the edges is cut off.
Picture Shrink(const Picture& picture, int side);

} // namespace Jpeg
