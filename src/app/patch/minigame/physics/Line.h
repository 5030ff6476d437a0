#pragma once
#include "engine/Vector.h"

#include <memory>
#include <vector>

/// The minigame's physics: polylines, which stop a moving point.
namespace MapPhsysics {

struct AABB;

/// Land goes from left to right, ladders from top to bottom.
struct Line {
    enum class LineType : int { Land = 0, LeftWall = 1, RightWall = 2, Ceiling = 3, Ladder = 4 };
    LineType lineType = LineType::Land;
    std::vector<Vector2> vertices;

    void AddPoint(Vector2 pos) { vertices.push_back(pos); }
    void Scale(float x, float y);
    Vector2 GetFirstPos() const { return vertices.front(); }
    Vector2 GetLastPos() const { return vertices.back(); }
    /// Finds the point of the line at this x. If x is beyond an end, `pos` is that end and the result is false.
    bool GetXProjPoint(float x, Vector2& pos) const;
    bool GetYProjPoint(float y, Vector2& pos) const;
    AABB GenAABB() const; // its colliders share one copy of the line
};

/// One segment of a line.
struct LineCollider {
    enum class ColliderType : int { Basic = 0, Penetrable = 1, Trigger = 2 };
    enum class NormalType : int { Left = 0, Right = 1 };
    LineCollider(std::shared_ptr<const Line> line, Vector2 from, Vector2 to, ColliderType type, NormalType side);

    std::shared_ptr<const Line> line;
    Vector2 from, to, dir, normal, min, max;
    bool isPenetrable; // only stops movement against its normal
    bool isTrigger;    // stops nothing, only reports contact
};

struct AABB {
    static constexpr float Margin = 0.1f;
    std::vector<LineCollider> lineColls;
    float xMin = 1e8f, xMax = -1e8f, yMin = 1e8f, yMax = -1e8f;
};

} // namespace MapPhsysics
