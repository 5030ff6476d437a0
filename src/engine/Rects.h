#pragma once
#include "engine/Vector.h"

#include <algorithm>

/// Creates, intersects and joins rectangles whose sides are parallel to the axes.
constexpr Rect RectAround(Vector2 center, Vector2 size) {
    return {center.x - size.x / 2, center.y - size.y / 2, size.x, size.y};
}
constexpr Rect RectBetween(Vector2 low, Vector2 high) { return {low.x, low.y, high.x - low.x, high.y - low.y}; }
/// Converts a position in a view, from -1 to 1, to pixels.
constexpr Vector2 PixelIn(const Rect& view, Vector2 seen) {
    return {view.x + (seen.x + 1) / 2 * view.width, view.y + (seen.y + 1) / 2 * view.height};
}
constexpr Rect RectOf(const Bounds& box) { return RectBetween(box.Min().XY(), box.Max().XY()); }
constexpr Vector2 CenterOf(const Rect& r) { return {r.x + r.width / 2, r.y + r.height / 2}; }
constexpr Vector2 SizeOf(const Rect& r) { return {r.width, r.height}; }
constexpr bool HasArea(const Rect& r) { return r.width > 0 && r.height > 0; }

/// The intersection of both. Its area is 0 if they don't overlap.
constexpr Rect Overlap(const Rect& a, const Rect& b) {
    const Vector2 low{std::max(a.x, b.x), std::max(a.y, b.y)};
    return RectBetween(low,
                       {std::max(low.x, std::min(a.Right(), b.Right())), std::max(low.y, std::min(a.Top(), b.Top()))});
}
constexpr Rect Union(const Rect& a, const Rect& b) {
    return RectBetween({std::min(a.x, b.x), std::min(a.y, b.y)},
                       {std::max(a.Right(), b.Right()), std::max(a.Top(), b.Top())});
}

/// The bounding rectangle of `r` after it was transformed by a matrix.
inline Rect Placed(const Rect& r, const Matrix4& m) {
    const auto reach = [&](int row) { return std::fabs(m[row][0]) * r.width + std::fabs(m[row][1]) * r.height; };
    return RectAround(m.Point({CenterOf(r).x, CenterOf(r).y}).XY(), {reach(0), reach(1)});
}
