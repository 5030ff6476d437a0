/*
 * Stops a moving point at line segments. SetAABBs keeps the boxes sorted by their lower edge,
 * which lets FindCandidates end its search early. CheckRay then pushes the end of the movement out
 * of the segments it crosses, and reports the triggers on the corrected path.
 */
#include "app/patch/minigame/physics/PhysSystem.h"

#include <algorithm>

namespace MapPhsysics {

static constexpr float Epsilon = 1e-5f;
static constexpr int MostPasses = 50;

static float Dot(Vector2 a, Vector2 b) { return a.x * b.x + a.y * b.y; }

static bool Crosses(Vector2 from, Vector2 to, const LineCollider& segment) {
    const Vector2 across{to.y - from.y, from.x - to.x};
    const float s1 = Dot(segment.from - from, across), s2 = Dot(segment.to - from, across);
    // Both ends of the segment on one side of the ray means no contact; an end exactly on the ray
    // counts. A ray along the segment's own line, or without length, crosses nothing.
    if ((s1 == 0 && s2 == 0) || s1 * s2 > 0) return false;
    return Dot(from - segment.from, segment.normal) * Dot(to - segment.from, segment.normal) <= 0;
}

void PhysSystem::SetAABBs(std::vector<AABB> boxes) {
    std::ranges::move(boxes, std::back_inserter(aabbs));
    std::ranges::stable_sort(aabbs, {}, &AABB::yMin);
}

void PhysSystem::FindCandidates(Vector2 from, Vector2 to) {
    collCandidates.clear();
    triggerCandidates.clear();
    const Vector2 middle = (from + to) / 2, half = (to - from) / 2;
    const Vector2 reach{std::fabs(half.x) + AABB::Margin, std::fabs(half.y) + AABB::Margin};
    const Vector2 low = middle - reach, high = middle + reach;
    const float r2 = Dot(half, half);
    for (const AABB& box : aabbs) {
        // The boxes are sorted by yMin, so the remaining ones start even higher.
        if (box.yMin > high.y) break;
        if (box.yMax < low.y || box.xMin > high.x || box.xMax < low.x) continue;
        for (const LineCollider& each : box.lineColls) {
            const Vector2 a = middle - each.from, b = middle - each.to;
            if (const float away = Dot(a, each.normal); away * away > r2 + Epsilon) continue;
            // Keeps a segment if it comes near the circle that has the ray as its diameter: the
            // middle lies beside the segment, or one of its ends is inside.
            if ((Dot(a, each.dir) >= 0 && Dot(b, each.dir) <= 0) || Dot(a, a) <= r2 || Dot(b, b) <= r2)
                (each.isTrigger ? triggerCandidates : collCandidates).push_back(&each);
        }
    }
}

Collision PhysSystem::CheckRay(Vector2 from, Vector2 to) {
    FindCandidates(from, to);
    Collision result;
    bool moved = true;
    // A push can lead into another segment, so the passes repeat until nothing moves. The limit
    // ends cases where segments keep pushing the point to and fro.
    for (int pass = 0; moved && pass < MostPasses; pass++) {
        moved = false;
        for (const LineCollider* each : collCandidates) {
            const bool fromBehind = Dot(to - from, each->normal) > 0;
            // Movement along the normal passes a penetrable segment, which lets the character jump
            // up through land.
            if (!Crosses(from, to, *each) || (each->isPenetrable && fromBehind)) continue;
            if (!std::ranges::count(result.collided, each)) result.collided.push_back(each);
            // With land at y 0 and an end at y -0.3, the depth is 0.30001 and the point ends just
            // above the land. Its x stays, so it slides along.
            const float depth = std::fabs(Dot(to - each->from, each->normal)) + Epsilon;
            to = to + each->normal * (fromBehind ? -depth : depth);
            moved = true;
        }
    }
    // Checked last, so a ladder behind a wall that stopped the movement isn't reported.
    for (const LineCollider* each : triggerCandidates)
        if (Crosses(from, to, *each)) result.triggered.push_back(each);
    result.projectedPos = to;
    return result;
}

} // namespace MapPhsysics
