#pragma once
#include "app/patch/minigame/physics/Line.h"

namespace MapPhsysics {

/// Its segments belong to the system that was asked.
struct Collision {
    std::vector<const LineCollider*> triggered, collided;
    Vector2 projectedPos;
    bool IsCollided() const { return !collided.empty(); }
    bool IsTriggered() const { return !triggered.empty(); }
};

class PhysSystem {
public:
    void SetAABBs(std::vector<AABB> boxes); // adds to those it has
    void Clear() { aabbs.clear(); }
    /// Where a move ends, what stopped it and which ladders it crossed.
    Collision CheckRay(Vector2 from, Vector2 to);

private:
    void FindCandidates(Vector2 from, Vector2 to);
    std::vector<AABB> aabbs; // from the bottom up
    std::vector<const LineCollider*> collCandidates, triggerCandidates;
};

} // namespace MapPhsysics
