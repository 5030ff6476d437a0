#include "tools/pack/figures/Trimming.h"

#include <meshoptimizer.h>
#include <numeric>

namespace Figures {

using Vertex = ModelMesh::Vertex;
using Corners = std::vector<unsigned>;

// In metres.
static constexpr float mostError = 0.0025f, mostErrorWhereSmall = 0.006f;

/// Places that differ only by the rounding of a turn become the same.
static Vector3 Rounded(Vector3 v, float steps) {
    const auto round = [=](float each) { return std::round(each * steps) / steps + 0.f; }; // and no -0
    return {round(v.x), round(v.y), round(v.z)};
}

static Corners Simplified(const Corners& corners, const std::vector<Vertex>& vertices, float mostError) {
    const float* positions = &vertices[0].position.x;
    const float error = mostError / meshopt_simplifyScale(positions, vertices.size(), sizeof(Vertex));
    Corners fewer(corners.size());
    fewer.resize(meshopt_simplify(fewer.data(), corners.data(), corners.size(), positions, vertices.size(), sizeof(Vertex),
                                  0, error, 0, nullptr));
    return fewer;
}

/// Little of a small or thin shape would be left, like a buckle or the string of a bow: they stay as they are.
static void KeepSmallShapes(Corners& fewer, const Corners& corners, size_t vertexCount) {
    Corners next(vertexCount); // leads to the vertex that stands for all of its shape
    std::iota(next.begin(), next.end(), 0u);
    const auto shapeOf = [&](unsigned vertex) {
        while (next[vertex] != vertex) vertex = next[vertex] = next[next[vertex]];
        return vertex;
    };
    for (size_t i = 0; i < corners.size(); i++) next[shapeOf(corners[i])] = shapeOf(corners[i - i % 3]);
    constexpr int leastCorners = 3 * 48;
    std::vector<int> left(vertexCount); // corners of each shape
    for (const unsigned corner : fewer) left[shapeOf(corner)]++;
    const auto isSmall = [&](unsigned corner) { return left[shapeOf(corner)] < leastCorners; };
    std::erase_if(fewer, isSmall);
    std::ranges::copy_if(corners, std::back_inserter(fewer), isSmall);
}

void Trim(ModelMesh& mesh) {
    mesh.fewerTriangles.clear();
    std::vector<Vertex> all;
    for (Corners& corners : mesh.subMeshes) {
        std::vector<Vertex> own;
        for (const unsigned corner : corners) {
            Vertex& vertex = own.emplace_back(mesh.vertices[corner]);
            vertex.position = Rounded(vertex.position, 1e5f);
            vertex.normal = Rounded(vertex.normal, 1e3f);
        }
        Corners places(own.size());
        const size_t count = meshopt_generateVertexRemap(places.data(), nullptr, own.size(), own.data(), own.size(), sizeof(Vertex));
        meshopt_remapVertexBuffer(own.data(), own.data(), own.size(), sizeof(Vertex), places.data());
        own.resize(count);
        corners.clear();
        for (size_t i = 0; i < places.size(); i += 3)
            if (const unsigned a = places[i], b = places[i + 1], c = places[i + 2]; a != b && b != c && c != a)
                corners.insert(corners.end(), {a, b, c});

        corners = Simplified(corners, own, mostError);
        meshopt_optimizeVertexCache(corners.data(), Corners(corners).data(), corners.size(), count);
        own.resize(meshopt_optimizeVertexFetch(own.data(), corners.data(), corners.size(), own.data(), count, sizeof(Vertex)));
        Corners& fewer = mesh.fewerTriangles.emplace_back(Simplified(corners, own, mostErrorWhereSmall));
        KeepSmallShapes(fewer, corners, own.size());
        meshopt_optimizeVertexCache(fewer.data(), Corners(fewer).data(), fewer.size(), own.size());
        for (Corners* each : {&corners, &fewer})
            for (unsigned& corner : *each) corner += static_cast<unsigned>(all.size());
        all.insert(all.end(), own.begin(), own.end());
    }
    mesh.vertices = std::move(all);
}

} // namespace Figures
