#pragma once
#include "engine/Vector.h"

#include <array>
#include <span>
#include <vector>

struct ResourceKind;

/// The shape of a 3D model. It is uploaded to the GPU once, when first drawn, and isn't changed after that.
class ModelMesh {
public:
    static const ResourceKind Kind; // meshes have no files of their own: they are part of a model's template
    static constexpr size_t MaxBones = 256;

    struct Vertex {
        Vector3 position, normal;
        Vector2 uv;
        Color32 color; // alpha: how strongly a dye changes the colour
        std::array<unsigned char, 4> bones{};
        std::array<float, 4> weights{1, 0, 0, 0};
    };
    std::vector<Vertex> vertices;
    /// The triangles of each sub-mesh, which has its own material. Cross(b - a, c - a) points outwards.
    std::vector<std::vector<unsigned>> subMeshes;
    /// For each sub-mesh, simplified triangles that are used when the model looks small. They may be empty.
    std::vector<std::vector<unsigned>> fewerTriangles;
    /// For each bone, the matrix from the mesh's space to the bone's; empty for a rigid mesh.
    std::vector<Matrix4> bindPoses;
    Bounds bounds;

    void RecalculateBounds();
    /// For each bone, the box around the vertices that follow it, in the mesh's space.
    const std::vector<Bounds>& BoundsOfBones() const;
    /// Adds the other mesh's sub-meshes and bones after its own. If that makes too many bones, it changes nothing and
    /// returns false.
    bool Append(const ModelMesh& other);

    // For drawing.
    /// Binds the buffers, and returns how many vertices come before those of the rim (outline).
    size_t Bind(bool isSmall) const;
    void Draw(size_t from, size_t to, bool withRim, bool isSmall,
              // how many copies to draw; only with a rim can a call draw several sub-meshes
              size_t copies) const;

    ModelMesh() = default;
    ModelMesh(const ModelMesh&) = delete;
    ~ModelMesh();

private:
    const std::vector<unsigned>& Triangles(size_t subMesh, bool isSmall) const;

    struct Drawn {
        unsigned vertexArray = 0, buffers[2]{};
        size_t vertexCount = 0;
        void Upload(const ModelMesh& mesh, bool isSmall);
    };
    mutable Drawn whole, small;                // separate buffers, as many models are never drawn large
    mutable std::vector<Bounds> boundsOfBones; // calculated on first use
};

/// The upright box around a box that was moved, turned and scaled.
Bounds TransformBounds(const Matrix4& matrix, const Bounds& bounds);
