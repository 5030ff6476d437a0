#pragma once
#include "engine/Vector.h"

#include <vector>

namespace Figures {

/// Plain shapes have few triangles, and serve where they are small.
enum class Detail : unsigned char { Full, Plain };

/// Every shape is an outline (radius, height), from the bottom up, that is spun about y and then placed.
struct Shape {
    std::vector<Vector2> outline;
    Matrix4 placement;
    Detail detail = Detail::Full;

    static Shape Ball(Vector3 center, Vector3 radii, const Quaternion& turn, Detail detail);
    static Shape Limb(Vector3 from, float fromRadius, Vector3 to, float toRadius, Detail detail);
    static Shape Ring(Vector3 center, float radius, float thickness, const Quaternion& turn, Detail detail);

    struct Point {
        Vector3 position, normal;
        Vector2 degrees; // to the right of +z, and above the equator
    };
    struct Surface {
        std::vector<Point> points;
        std::vector<unsigned> corners;
    };
    /// Finer the larger it is.
    Surface Spin(const Matrix4& within) const;
};

/// A placed shape, which hides what lies in it.
class Solid {
public:
    Solid(const Shape& shape, const Matrix4& within);
    bool Hides(Vector3 point) const;

private:
    std::vector<Vector2> outline; // empty if it is open, or bent inwards
    Matrix4 toOwn;
    float depth = 0; // from which on its flat faces don't matter, in its own measure
};

} // namespace Figures
