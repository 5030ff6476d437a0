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
    std::transform(each.begin(), each.end(), WriteColors(each.size()).begin(), Color32::Of);
}

void Mesh::SetTriangles(std::span<const int> corners) {
    triangles.assign(corners.begin(), corners.end());
    triangleVersion = NextVersion();
}

std::span<Vector3> Mesh::WriteVertices(size_t count) {
    vertices.resize(count);
    shapeVersion = NextVersion();
    return vertices;
}

std::span<Color32> Mesh::WriteColors(size_t count) {
    colors.resize(count);
    colorVersion = NextVersion();
    return colors;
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
