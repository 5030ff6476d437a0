#pragma once
#include "app/patch/minigame/physics/Line.h"

namespace MapPhsysics {

/// Its pointers are only valid as long as the PhysSystem that returned it.
struct Collision {
    std::vector<const LineCollider*> triggered, collided;
    Vector2 projectedPos;
    bool IsCollided() const { return !collided.empty(); }
    bool IsTriggered() const { return !triggered.empty(); }
};

class PhysSystem {
public:
    void SetAABBs(std::vector<AABB> boxes); // adds the boxes to the existing ones
    void Clear() { aabbs.clear(); }
    /// Where a movement ends, what stopped it, and which ladders it crossed.
    Collision CheckRay(Vector2 from, Vector2 to);

private:
    void FindCandidates(Vector2 from, Vector2 to);
    std::vector<AABB> aabbs; // sorted from bottom to top
    std::vector<const LineCollider*> collCandidates, triggerCandidates;
};

} // namespace MapPhsysics
