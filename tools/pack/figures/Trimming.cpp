#include "tools/pack/figures/Trimming.h"

#include <meshoptimizer.h>

namespace Figures {

using Vertex = ModelMesh::Vertex;
using Corners = std::vector<unsigned>;

// how far the simplified surface may be from the original, in metres; plain shapes aren't simplified
static constexpr float mostError = 0.0005f;

/// Makes vectors equal that differ only by the rounding errors of a rotation.
static Vector3 Rounded(Vector3 v, float steps) {
    const auto round = [=](float each) { return std::round(each * steps) / steps + 0.f; }; // also turns -0 into 0
    return {round(v.x), round(v.y), round(v.z)};
}

static Corners Simplified(const Corners& corners, const std::vector<Vertex>& vertices, float mostError) {
    const float* positions = &vertices[0].position.x;
    const float error = mostError / meshopt_simplifyScale(positions, vertices.size(), sizeof(Vertex));
    Corners fewer(corners.size());
    fewer.resize(meshopt_simplify(fewer.data(), corners.data(), corners.size(), positions, vertices.size(),
                                  sizeof(Vertex), 0, error, 0, nullptr));
    return fewer;
}

/// Leaves out details that are too small to see: adds the vertices that are still used to `to`, and returns the
/// remaining triangles.
static Corners Trimmed(const Corners& triangles, const std::vector<Vertex>& vertices, float mostError,
                       std::vector<Vertex>& to) {
    std::vector<Vertex> own;
    for (const unsigned corner : triangles) {
        Vertex& vertex = own.emplace_back(vertices[corner]);
        vertex.position = Rounded(vertex.position, 1e5f);
        vertex.normal = Rounded(vertex.normal, 1e3f);
    }
    Corners places(own.size()), corners;
    const size_t count =
        meshopt_generateVertexRemap(places.data(), nullptr, own.size(), own.data(), own.size(), sizeof(Vertex));
    meshopt_remapVertexBuffer(own.data(), own.data(), own.size(), sizeof(Vertex), places.data());
    own.resize(count);
    for (size_t i = 0; i < places.size(); i += 3)
        if (const unsigned a = places[i], b = places[i + 1], c = places[i + 2]; a != b && b != c && c != a)
            corners.insert(corners.end(), {a, b, c});

    if (mostError > 0) corners = Simplified(corners, own, mostError);
    meshopt_optimizeVertexCache(corners.data(), Corners(corners).data(), corners.size(), count);
    own.resize(
        meshopt_optimizeVertexFetch(own.data(), corners.data(), corners.size(), own.data(), count, sizeof(Vertex)));
    for (unsigned& corner : corners) corner += static_cast<unsigned>(to.size());
    to.insert(to.end(), own.begin(), own.end());
    return corners;
}

void Trim(ModelMesh& mesh, const ModelMesh& plain) {
    mesh.fewerTriangles.clear();
    std::vector<Vertex> all;
    for (size_t i = 0; i < mesh.subMeshes.size(); i++) {
        mesh.subMeshes[i] = Trimmed(mesh.subMeshes[i], mesh.vertices, mostError, all);
        mesh.fewerTriangles.push_back(Trimmed(plain.subMeshes[i], plain.vertices, 0, all));
    }
    mesh.vertices = std::move(all);
}

} // namespace Figures
