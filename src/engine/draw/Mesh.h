#pragma once
#include "engine/Vector.h"

#include <span>
#include <string>
#include <vector>

struct ResourceKind;

/// Triangles to draw, made at run time and free to change in every frame. What changes is uploaded, once, when it is
/// next drawn: new colours alone upload only colours.
class Mesh {
public:
    static const ResourceKind Kind; // has no files: a copied renderer shares the mesh

    explicit Mesh(std::string name = {}) : name(std::move(name)) {}

    std::string name;

    void Clear();
    void SetVertices(std::span<const Vector3> positions);
    void SetTextureCoordinates(std::span<const Vector2> coordinates); // (0, 0) is the texture's lower left corner
    void SetColors(std::span<const Color32> each);                    // white where there is none
    void SetColors(std::span<const Color> each);
    void SetTriangles(std::span<const int> corners); // three vertex numbers each, seen from either side
    // Its own storage, at that length, to be filled before it is next drawn: this saves the copy.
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
    // No two meshes ever have the same version, so that one that took another's place is told from it.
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
