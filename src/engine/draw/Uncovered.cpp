#include "engine/draw/Uncovered.h"

#include "engine/Rects.h"

/// Whether both together are one rectangle.
static bool MakeOne(const Rect& a, const Rect& b) {
    const Rect both = Union(a, b), common = Overlap(a, b);
    const auto area = [](const Rect& r) { return r.width * r.height; };
    return area(a) + area(b) - area(common) >= area(both);
}

/// What is left of a rectangle if that stays one.
static Rect Without(const Rect& r, const Rect& hidden) {
    const Rect common = Overlap(r, hidden);
    if (common.width >= r.width) {
        if (common.y <= r.y) return RectBetween({r.x, common.Top()}, {r.Right(), r.Top()});
        if (common.Top() >= r.Top()) return {r.x, r.y, r.width, common.y - r.y};
    }
    if (common.height >= r.height) {
        if (common.x <= r.x) return RectBetween({common.Right(), r.y}, {r.Right(), r.Top()});
        if (common.Right() >= r.Right()) return {r.x, r.y, common.x - r.x, r.height};
    }
    return r;
}

void Uncovered::Cover(const Rect& hidden) {
    if (!HasArea(hidden)) return;
    Rect joined = hidden;
    for (size_t i = 0; i < count;) {
        if (!MakeOne(covers[i], joined)) {
            i++;
            continue;
        }
        joined = Union(covers[i], joined);
        covers[i] = covers[--count];
        i = 0;
    }
    if (count < covers.size()) covers[count++] = joined;
    for (size_t i = 0; i < count; i++) rest = Without(rest, covers[i]);
}
