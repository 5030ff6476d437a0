/*
 * Keeps a list of the enabled box colliders and tells whether a point on the screen hits one, and
 * at what depth. Enabling and disabling maintain the list, while WorldRect and DepthAt calculate
 * from the object's current matrix on each call.
 */
#include "engine/BoxCollider.h"

#include "engine/PerRun.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/draw/ClipRect.h"

COMPONENT(BoxCollider);

static PerRun<std::vector<BoxCollider*>> all;

void BoxCollider::NameFields(Fields& f) {
    InPixels(f, "center", center);
    InPixels(f, "size", size);
}

const std::vector<BoxCollider*>& BoxCollider::All() { return *all; }

void BoxCollider::OnEnable() {
    // While enabled, place is this collider's index in the list, which lets OnDisable remove it
    // without a search.
    place = all->size();
    all->push_back(this);
}

// The last collider moves into the gap, so the order of All() can change. This also works if the
// collider is itself the last.
void BoxCollider::OnDisable() {
    (*all)[place] = all->back();
    // Must happen before pop_back, while the moved collider is still at the end.
    all->back()->place = place;
    all->pop_back();
}

Rect BoxCollider::WorldRect() const {
    const Matrix4& m = Object().Matrix();
    // Adds up how far each side reaches along one world axis: a 2 by 1 box turned by 90 degrees
    // gets a rectangle 1 wide and 2 high.
    const auto across = [&](const float* axis) {
        return std::fabs(axis[0] * size.x) + std::fabs(axis[1] * size.y) + std::fabs(axis[2] * size.z);
    };
    return RectAround(m.Point(center).XY(), {across(m[0]), across(m[1])});
}

std::optional<float> BoxCollider::DepthAt(Vector2 point) const {
    // Calculated in the plane of the screen, so a z scale of 0 does no harm.
    const Matrix4& m = Object().Matrix();
    const Vector3 middle = m.Point(center);
    if (size.z != 0 && m[0][2] != 0) // the box is rotated around y, as when a character turns: its side is visible, too
        return WorldRect().Contains(point) ? std::optional(middle.z) : std::nullopt;
    const Vector2 to = point - middle.XY();
    const float area = m[0][0] * m[1][1] - m[0][1] * m[1][0];
    // The box is flattened to a line or point on the screen, so it can't be hit, and the division
    // below would fail.
    if (area == 0) return {};
    // Applies the inverse of the 2D matrix. At a scale of 2, a point 0.8 to the right becomes 0.8
    // * 2 / 4 = 0.4, which is inside a box of width 1.
    const Vector2 local = Vector2{to.x * m[1][1] - to.y * m[0][1], to.y * m[0][0] - to.x * m[1][0]} / area;
    // Points on the edge count as hits, and fabs lets a negative size work like a positive one.
    if (std::fabs(local.x) > std::fabs(size.x) / 2 || std::fabs(local.y) > std::fabs(size.y) / 2) return {};
    if (const ClipRect* clip = ClipRect::Of(Object()); clip && !clip->VisibleRect().Contains(point)) return {};
    return middle.z;
}
