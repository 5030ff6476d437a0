/*
 * Makes round shapes by turning an outline around the y axis. Ball, Limb and Ring only compute an
 * outline and its placement; Spin turns these into points and triangles, and Solid uses the same
 * outline to tell what lies deep inside. Outlines must run with the inside on their left, as the
 * normals, the order of the corners and Solid rely on it.
 */
#include "tools/pack/figures/Shape.h"

#include <numbers>

namespace Figures {

static constexpr float pi = std::numbers::pi_v<float>;

static int StepsAround(float radius, Detail detail) {
    // Only a few different results, so that a belt has as many sides as the skirt under it.
    if (detail == Detail::Plain) return radius < 5 ? 6 : radius < 10 ? 8 : radius < 20 ? 12 : 16;
    constexpr float flatness = 0.05f; // how far an edge may be from the true circle: more shows in the largest windows
    // For radius 10, pi / 2 / 0.1 is 15.7, which is rounded up to 16 and doubled to 32.
    return std::clamp(2 * static_cast<int>(std::ceil(pi / 2 / std::sqrt(2 * flatness / radius))), 10, 52);
}

static void AddArc(std::vector<Vector2>& outline, Vector2 center, float radius, float from, float to, int steps) {
    for (int i = 0; i <= steps; i++) {
        const float angle = from + (to - from) * static_cast<float>(i) / static_cast<float>(steps);
        outline.push_back(center + Vector2{std::cos(angle), std::sin(angle)} * radius);
    }
}

Shape Shape::Ball(Vector3 center, Vector3 radii, const Quaternion& turn, Detail detail) {
    const float largest = std::max({radii.x, radii.y, radii.z});
    // A sphere of the largest radius is squeezed to the others: radii 4, 5, 4 scale it by 0.8, 1,
    // 0.8.
    Shape shape{{}, Matrix4::Placement(center, turn, radii / largest), detail};
    AddArc(shape.outline, {}, largest, -pi / 2, pi / 2, StepsAround(largest, detail) / 2 + 1);
    return shape;
}

Shape Shape::Limb(Vector3 from, float fromRadius, Vector3 to, float toRadius, Detail detail) {
    const float length = (to - from).Length();
    // The two ends must differ, as their distance divides here. For a vertical limb the cross
    // product is zero, and x serves as the axis for a turn of 0 or 180 degrees.
    const Vector3 along = (to - from) / length, axis = Cross({0, 1, 0}, along);
    const float degrees = std::acos(std::clamp(along.y, -1.f, 1.f)) * 180 / pi;
    Shape shape{{},
                Matrix4::Placement(from, Quaternion::AngleAxis(degrees, axis.Length() > 0 ? axis : Vector3{1, 0, 0}),
                                   {1, 1, 1}), detail};
    // The angle at which a straight side touches both spheres: radii 3 and 1 at a distance of 4
    // give asin(0.5), which is 30 degrees.
    const float slope = std::asin(std::clamp((fromRadius - toRadius) / length, -1.f, 1.f));
    AddArc(shape.outline, {}, fromRadius, -pi / 2, slope, StepsAround(fromRadius, detail) / 4 + 1);
    AddArc(shape.outline, {0, length}, toRadius, slope, pi / 2, StepsAround(toRadius, detail) / 4 + 1);
    return shape;
}

Shape Shape::Ring(Vector3 center, float radius, float thickness, const Quaternion& turn, Detail detail) {
    Shape shape{{}, Matrix4::Placement(center, turn, {1, 1, 1}), detail};
    AddArc(shape.outline, {radius, 0}, thickness, -pi, pi, detail == Detail::Plain ? 6 : 8);
    return shape;
}

Shape::Surface Shape::Spin(const Matrix4& within) const {
    const Matrix4 matrix = within * placement;
    const Vector3 x = matrix.Direction({1, 0, 0}), y = matrix.Direction({0, 1, 0}), z = matrix.Direction({0, 0, 1});
    const bool mirrored = Dot(Cross(x, y), z) < 0;
    // Cross products keep the normals perpendicular under uneven scaling. They point inwards if
    // the matrix mirrors, hence the negative length below.
    const Vector3 normalX = Cross(y, z), normalY = Cross(z, x), normalZ = Cross(x, y);
    const auto steps = static_cast<unsigned>(StepsAround(std::ranges::max(outline, {}, &Vector2::x).x, detail));
    const auto unit = [](Vector2 v) { return v.Length() > 0 ? v / v.Length() : v; };

    Surface surface;
    for (size_t row = 0; row < outline.size(); row++) {
        const Vector2 at = outline[row];
        Vector2 along =
            unit(at - outline[row ? row - 1 : 0]) + unit(outline[std::min(row + 1, outline.size() - 1)] - at);
        if (std::fabs(at.x) < 0.001f) along = {row ? -1.f : 1.f, 0}; // the normal at a tip follows the axis
        // The first and last points of a row coincide behind the shape, but have different
        // longitudes.
        for (unsigned step = 0; step <= steps; step++) {
            const float angle = pi * (2 * static_cast<float>(step) / static_cast<float>(steps) - 1);
            const float sin = std::sin(angle), cos = std::cos(angle);
            const Vector3 normal = normalX * (along.y * sin) - normalY * along.x + normalZ * (along.y * cos);
            surface.points.push_back({matrix.Point({at.x * sin, at.y, at.x * cos}),
                                      normal / (mirrored ? -normal.Length() : normal.Length()),
                                      Vector2{angle, std::atan2(at.y, at.x)} * (180 / pi)});
            if (row == 0 || step == 0) continue;
            // A row has steps + 1 points, so a + 1 is the neighbour of d in the row before. With
            // 10 steps and d = 12, the triangles are 0, 1, 12 and 0, 12, 11; mirroring swaps b and
            // c to keep the outside facing out.
            const auto d = static_cast<unsigned>(surface.points.size() - 1), a = d - steps - 2;
            const unsigned b = mirrored ? d - 1 : a + 1, c = mirrored ? a + 1 : d - 1;
            for (const unsigned corner : {a, b, d, a, d, c}) surface.corners.push_back(corner);
        }
    }
    return surface;
}

static float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

Solid::Solid(const Shape& shape, const Matrix4& within) {
    constexpr float nothing = 0.01f, faces = 0.6f;
    const std::vector<Vector2>& all = shape.outline;
    if (all.front().x > nothing || all.back().x > nothing) return;
    for (size_t i = 2; i < all.size(); i++)
        if (Cross(all[i - 1] - all[i - 2], all[i] - all[i - 1]) < -nothing) return;
    outline = all;
    const Matrix4 matrix = within * shape.placement;
    toOwn = matrix.Inverse();
    // Dividing by the smallest scale makes the depth at least 0.6 in every direction once the
    // shape is placed: a smallest scale of 0.5 gives 1.2.
    depth = faces / std::min({matrix.Direction({1, 0, 0}).Length(), matrix.Direction({0, 1, 0}).Length(),
                              matrix.Direction({0, 0, 1}).Length()});
}

bool Solid::Hides(Vector3 point) const {
    const Vector3 own = toOwn.Point(point);
    const Vector2 at{std::hypot(own.x, own.z), own.y};
    for (size_t i = 1; i < outline.size(); i++) {
        const Vector2 along = outline[i] - outline[i - 1];
        // The cross product is the distance from the edge times its length, positive on the
        // inside. Multiplying the depth instead of dividing lets edges of length 0 pass.
        if (Cross(along, at - outline[i - 1]) < depth * along.Length()) return false;
    }
    return !outline.empty();
}

} // namespace Figures
