#include "tools/pack/figures/Trimming.h"

#include <meshoptimizer.h>

namespace Figures {

using Vertex = ModelMesh::Vertex;
using Corners = std::vector<unsigned>;

static constexpr float mostError = 0.0025f; // in metres

/// Places that differ only by the rounding of a turn become the same.
static Vector3 Rounded(Vector3 v, float steps) {
    const auto round = [=](float each) { return std::round(each * steps) / steps + 0.f; }; // and no -0
    return {round(v.x), round(v.y), round(v.z)};
}

void Trim(ModelMesh& mesh) {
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

        const float* positions = &own[0].position.x;
        const float error = mostError / meshopt_simplifyScale(positions, count, sizeof(Vertex));
        corners.resize(meshopt_simplify(corners.data(), Corners(corners).data(), corners.size(), positions, count,
                                        sizeof(Vertex), 0, error, 0, nullptr));
        meshopt_optimizeVertexCache(corners.data(), Corners(corners).data(), corners.size(), count);
        own.resize(meshopt_optimizeVertexFetch(own.data(), corners.data(), corners.size(), own.data(), count, sizeof(Vertex)));
        for (unsigned& corner : corners) corner += static_cast<unsigned>(all.size());
        all.insert(all.end(), own.begin(), own.end());
    }
    mesh.vertices = std::move(all);
}

} // namespace Figures
