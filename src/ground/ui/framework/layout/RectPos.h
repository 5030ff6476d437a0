#pragma once
#include "engine/Vector.h"
#include "ground/core/NamedEnum.h"

/// The nine points of a rectangle, row by row from the top.
NAMED_ENUM(RectPos, int,
    TopLeft, TopCenter, TopRight,
    CenterLeft, Center, CenterRight,
    BottomLeft, BottomCenter, BottomRight,
)

/// The vector from a rectangle's centre to this point.
constexpr Vector2 AnchorOffset(RectPos anchor, Vector2 size) {
    const int row = static_cast<int>(anchor) / 3, column = static_cast<int>(anchor) % 3;
    return {size.x * static_cast<float>(column - 1) / 2, size.y * static_cast<float>(1 - row) / 2};
}
