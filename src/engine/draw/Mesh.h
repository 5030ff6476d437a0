#pragma once
#include "engine/Vector.h"

#include <span>
#include <string>
#include <vector>

struct ResourceKind;

/// Triangles to draw, made at run time, which may change in every frame. Changes are uploaded once, when the mesh is
/// next drawn. If only colours changed, only they are uploaded.
class Mesh {
public:
    static const ResourceKind Kind; // meshes have no files; this only lets a copied renderer share the mesh

    explicit Mesh(std::string name = {}) : name(std::move(name)) {}

    std::string name;

    void Clear();
    void SetVertices(std::span<const Vector3> positions);
    void SetTextureCoordinates(std::span<const Vector2> coordinates); // (0, 0) is the texture's lower left corner
    void SetColors(std::span<const Color32> each);                    // vertices without a colour are white
    void SetColors(std::span<const Color> each);
    void SetTriangles(std::span<const int> corners); // three vertex indices each, visible from both sides
    // The mesh's own storage, resized to this length. Fill it before the mesh is next drawn: this saves a copy.
    std::span<Vector3> WriteVertices(size_t count);
    std::span<Color32> WriteColors(size_t count);

    const std::vector<Vector3>& Vertices() const { return vertices; }
    const std::vector<Vector2>& TextureCoordinates() const { return coordinates; }
    const std::vector<Color32>& Colors() const { return colors; }
    const std::vector<int>& Triangles() const { return triangles; }
    int VertexCount() const { return static_cast<int>(vertices.size()); }

    /// The box around the vertices, unless another one was set.
    ::Bounds Bounds() const;
    void SetBounds(const ::Bounds& box);
    void RecalculateBounds() { boundsSet = false; }

private:
    friend class DrawList;
    static unsigned NextVersion();
    // No two meshes ever have the same version, so a mesh that replaces another is noticed.
    unsigned shapeVersion = NextVersion(), colorVersion = NextVersion(), triangleVersion = NextVersion();
    std::vector<Vector3> vertices;
    std::vector<Vector2> coordinates;
    std::vector<Color32> colors;
    std::vector<int> triangles;
    ::Bounds bounds;
    bool boundsSet = false;
    mutable ::Bounds measured;
    mutable unsigned measuredVersion = 0;
};
