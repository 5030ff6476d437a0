#include "engine/draw/Mesh.h"

#include "engine/Resources.h"

#include <atomic>

const ResourceKind Mesh::Kind{"mesh", {}, {}};

unsigned Mesh::NextVersion() {
    static std::atomic<unsigned> last = 0;
    return ++last;
}

void Mesh::Clear() {
    vertices.clear();
    coordinates.clear();
    colors.clear();
    triangles.clear();
    shapeVersion = colorVersion = triangleVersion = NextVersion();
    boundsSet = false;
}

void Mesh::SetVertices(std::span<const Vector3> positions) {
    vertices.assign(positions.begin(), positions.end());
    shapeVersion = NextVersion();
}

void Mesh::SetTextureCoordinates(std::span<const Vector2> each) {
    coordinates.assign(each.begin(), each.end());
    shapeVersion = NextVersion();
}

void Mesh::SetColors(std::span<const Color32> each) {
    colors.assign(each.begin(), each.end());
    colorVersion = NextVersion();
}

void Mesh::SetColors(std::span<const Color> each) {
    colors.resize(each.size());
    std::transform(each.begin(), each.end(), colors.begin(), Color32::Of);
    colorVersion = NextVersion();
}

void Mesh::SetTriangles(std::span<const int> corners) {
    triangles.assign(corners.begin(), corners.end());
    triangleVersion = NextVersion();
}

Bounds Mesh::Bounds() const {
    if (boundsSet || vertices.empty()) return boundsSet ? bounds : ::Bounds{};
    if (std::exchange(measuredVersion, shapeVersion) == shapeVersion) return measured;
    Vector3 min = vertices[0], max = min;
    for (const Vector3& v : vertices) {
        min = {std::min(min.x, v.x), std::min(min.y, v.y), std::min(min.z, v.z)};
        max = {std::max(max.x, v.x), std::max(max.y, v.y), std::max(max.z, v.z)};
    }
    return measured = ::Bounds::Between(min, max);
}

void Mesh::SetBounds(const ::Bounds& box) {
    bounds = box;
    boundsSet = true;
}
