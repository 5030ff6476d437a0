#pragma once
#include "engine/draw/MeshRenderer.h"

/// What one camera draws, in order, kept from frame to frame: all meshes share one set of buffers in world space, and
/// only the stretch that changed is written and uploaded again. Neighbours with the same material are one draw call.
class DrawList {
public:
    DrawList() = default;
    DrawList(const DrawList&) = delete;
    ~DrawList();

    /// Draws what is on the layers into the current target. The view looks along -z.
    void Draw(int layerMask, const Matrix4& view, const Matrix4& projection);

    // The renderers that are alive and enabled.
    static void Add(MeshRenderer* renderer);
    static void Remove(MeshRenderer* renderer);

private:
    struct Entry { // in the order of comparison
        int64_t rank; // sorting order and queue
        int depth;    // from far to near
        int material, renderer; // ids: neighbours at the same depth are drawn together
        const MeshRenderer* what;
        auto operator<=>(const Entry&) const = default;
    };
    struct Part { // where a mesh lies in the buffers, and what was written there
        unsigned shape, colors, triangles;
        size_t firstVertex, firstCorner;
        Matrix4 matrix;
    };
    struct Vertex {
        Vector3 position;
        Vector2 uv;
    };
    template <class T>
    struct Stream { // a buffer here and its copy on the graphics processor
        std::vector<T> items;
        size_t changedFrom = 0, changedTo = 0, uploadedSize = 0;
        unsigned glName = 0;
        T* Write(size_t first, size_t count);
        void Upload(unsigned target);
    };
    void Collect(int layerMask, const Matrix4& view);
    void Fill();

    std::vector<Entry> entries;
    std::vector<Part> parts;
    Stream<Vertex> vertices;
    Stream<Color32> colors;
    Stream<unsigned> corners;
    unsigned vertexArray = 0;
};
