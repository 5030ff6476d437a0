#pragma once
#include "engine/Vector.h"

#include <vector>

namespace Figures {

/// Plain shapes have few triangles, for when a figure is small on the screen.
enum class Detail : unsigned char { Full, Plain };

/// Every shape is an outline of points (radius, height), from the bottom up, that is rotated around y and then placed.
struct Shape {
    std::vector<Vector2> outline;
    Matrix4 placement;
    Detail detail = Detail::Full;

    static Shape Ball(Vector3 center, Vector3 radii, const Quaternion& turn, Detail detail);
    static Shape Limb(Vector3 from, float fromRadius, Vector3 to, float toRadius, Detail detail);
    static Shape Ring(Vector3 center, float radius, float thickness, const Quaternion& turn, Detail detail);

    struct Point {
        Vector3 position, normal;
        Vector2 degrees; // longitude, to the right of +z, and latitude
    };
    struct Surface {
        std::vector<Point> points;
        std::vector<unsigned> corners;
    };
    /// Builds the surface, with more triangles for larger shapes.
    Surface Spin(const Matrix4& within) const;
};

/// A placed shape, which hides everything inside it.
class Solid {
public:
    Solid(const Shape& shape, const Matrix4& within);
    bool Hides(Vector3 point) const;

private:
    std::vector<Vector2> outline; // empty if the shape is open or concave: it then hides nothing
    Matrix4 toOwn;
    float depth = 0; // how deep inside a point must be to be hidden, in the shape's own units
};

} // namespace Figures
