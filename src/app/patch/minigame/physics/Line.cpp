/*
 * Finds points on polylines and cuts a line into colliders, one for each segment. GenAABB chooses
 * each segment's open side, and the LineCollider constructor turns that into the unit normal which
 * PhysSystem uses to push a point back.
 */
#include "app/patch/minigame/physics/Line.h"

#include <algorithm>

namespace MapPhsysics {

void Line::Scale(float x, float y) {
    for (Vector2& each : vertices) each = {each.x * x, each.y * y};
}

// Needs at least one point. A segment includes its left end but not its right, so the last point
// gives false: on (0,0), (2,1), x 1 gives (1, 0.5) and true, x 2 gives (2,1) and false. Vertical
// segments never match, which also avoids a division by zero.
bool Line::GetXProjPoint(float x, Vector2& pos) const {
    for (size_t i = 1; i < vertices.size() && x >= GetFirstPos().x; i++)
        if (const Vector2 a = vertices[i - 1], b = vertices[i]; a.x <= x && x < b.x) {
            pos = {x, a.y + (x - a.x) * (b.y - a.y) / (b.x - a.x)};
            return true;
        }
    pos = x < GetFirstPos().x ? GetFirstPos() : GetLastPos();
    return false;
}

// The same from top to bottom: the upper end is on the line, the lower end already counts as
// beyond it.
bool Line::GetYProjPoint(float y, Vector2& pos) const {
    for (size_t i = 1; i < vertices.size() && y <= GetFirstPos().y; i++)
        if (const Vector2 a = vertices[i - 1], b = vertices[i]; a.y >= y && y > b.y) {
            pos = {a.x + (y - a.y) * (b.x - a.x) / (b.y - a.y), y};
            return true;
        }
    pos = y > GetFirstPos().y ? GetFirstPos() : GetLastPos();
    return false;
}

// The normal points to the open side, whatever the direction of the segment.
static bool OpensLeft(Line::LineType type, Vector2 a, Vector2 b) {
    // Land from (0,0) to (2,0) opens left, which gives the normal (0,1), upwards. A LeftWall drawn
    // downwards also opens left, and its normal points right.
    switch (type) {
    case Line::LineType::Land: return a.x < b.x;
    case Line::LineType::LeftWall: return a.y >= b.y;
    case Line::LineType::RightWall: return a.y < b.y;
    case Line::LineType::Ceiling: return a.x >= b.x;
    default: return true;
    }
}

AABB Line::GenAABB() const {
    using enum LineCollider::ColliderType;
    using enum LineCollider::NormalType;
    // The colliders keep this copy, so later changes to the line don't reach them.
    const auto shared = std::make_shared<const Line>(*this);
    AABB box;
    for (size_t i = 0; i < vertices.size(); i++) {
        const Vector2 b = vertices[i];
        box.xMin = std::min(box.xMin, b.x - AABB::Margin);
        box.xMax = std::max(box.xMax, b.x + AABB::Margin);
        box.yMin = std::min(box.yMin, b.y - AABB::Margin);
        box.yMax = std::max(box.yMax, b.y + AABB::Margin);
        // The first point only widens the box; a segment needs two.
        if (i == 0) continue;
        const Vector2 a = vertices[i - 1];
        box.lineColls.emplace_back(shared, a, b, lineType == LineType::Ladder ? Trigger : Penetrable,
                                   OpensLeft(lineType, a, b) ? Left : Right);
    }
    return box;
}

LineCollider::LineCollider(std::shared_ptr<const Line> line, Vector2 from, Vector2 to, ColliderType type,
                           NormalType side)
    : line(std::move(line)), from(from),
      to(to), min{std::min(from.x, to.x), std::min(from.y, to.y)}, max{std::max(from.x, to.x), std::max(from.y, to.y)},
      isPenetrable(type == ColliderType::Penetrable), isTrigger(type == ColliderType::Trigger) {
    if (from != to) dir = (to - from) / (to - from).Length();
    // The side counts only for penetrable segments; a trigger gets the right-hand normal.
    normal = isPenetrable && side == NormalType::Left ? Vector2{-dir.y, dir.x} : Vector2{dir.y, -dir.x};
}

} // namespace MapPhsysics
