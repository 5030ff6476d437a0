#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Uncovered.h"
#include "engine/draw/VisibleRenderers.h"
#include "engine/models/ModelQueue.h"

class ClipRect;

/// What one camera draws, in order, kept from frame to frame. All visible meshes share one set of buffers in world
/// space, and only changes are written and uploaded. A mesh that disappears leaves a hole, so that the others keep
/// their place. Neighbours with the same material, or with plain ones, are drawn in one call.
class DrawList {
public:
    DrawList() = default;
    DrawList(const DrawList&) = delete;
    ~DrawList();

    /// Collects the objects on these layers, and marks in `screen` which pixels of earlier cameras they hide. The view
    /// looks along -z.
    void Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& viewport,
                 Uncovered& screen);
    /// Draws the figures that need a separate picture (ModelQueue).
    bool DrawAhead() { return models.DrawAhead(); }
    /// Whether any of the materials uses masks.
    bool NeedsStencil() const;
    /// Draws everything collected into the current target, except what is hidden. isFast: on the fast path of software
    /// rendering.
    void Draw(bool isFast);

private:
    struct Entry {              // sorted by these members, in this order
        int64_t rank;           // sorting order and queue
        int depth;              // from far to near
        int material, renderer; // ids: neighbours at the same depth are drawn together
        const MeshRenderer* what;
        const ClipRect* clip;
        auto operator<=>(const Entry&) const = default;
    };
    struct Part { // where a mesh is in the buffers, and what was written there
        Entry entry;
        unsigned shape, colors, triangles;
        size_t firstVertex, firstCorner, cornerCount;
        size_t picture; // its texture's index in `pictures`
        Matrix4 matrix;
        bool isWhite = false;    // whether all its vertices are white; only set with software rendering
        uint64_t leftOut = 0;    // a bit for each of its first quads: 1 if it is hidden and not drawn
        bool isInPlaces = false; // only its visible places are drawn
        size_t firstPlace = 0, endOfPlaces = 0;
    };
    struct Vertex {
        Vector3 position;
        Vector2 uv;
        float picture;
    };
    template <class T>
    struct Stream { // a buffer in memory and its copy on the GPU
        std::vector<T> items;
        std::vector<std::pair<size_t, size_t>> changed; // first and end of each range
        size_t uploadedSize = 0;
        unsigned glName = 0;
        T* Write(size_t first, size_t count);
        void Upload(unsigned target);
    };
    void FindEntries(int layerMask, const Matrix4& view, const Rect& seen);
    void Fill();
    struct Quad;
    /// The index, among all vertices, of a corner of the part.
    unsigned VertexAt(const Part& part, size_t corner) const;
    std::optional<Quad> QuadAt(const Part& part, size_t firstCorner) const;
    void LeaveOut(Part& part, uint64_t quads);
    struct Look;
    void Cover(Part& part, Uncovered& screen);
    void LookAt(const Look& look, const Rect& pixels, Uncovered& screen);
    void LookInPieces(const Look& look, const Rect& pixels, Uncovered& screen);
    void JoinRows(size_t& rowBelow, size_t row);
    Vector2 PixelOf(Vector3 place) const; // from the world to pixels of the screen
    Rect SeenIn(const ClipRect& clip) const;
    size_t PictureOf(const Material& material);
    void WritePart(Part& part, const Part* before);
    void Bind();

    VisibleRenderers visible;
    ModelQueue models;
    std::vector<Entry> collected, collectedBefore, entries; // `entries` are sorted
    std::vector<Part> parts, partsBefore;
    MixedCall call;
    std::vector<const Texture*> pictures; // some may no longer exist
    const Material* lastNumbered = nullptr;
    bool tooManyHoles = false;
    Stream<Vertex> vertices;
    Stream<Color32> colors;
    Stream<unsigned> corners;
    unsigned vertexArray = 0;
    Matrix4 viewProjection;
    Rect viewport;
    struct Place {
        Rect pixels;
        size_t firstCorner; // the first corner of the quad that is visible here
    };
    std::vector<Place> places; // where large pictures are visible, from front to back
    // the area still visible behind each entry; the last one: behind later cameras
    std::vector<Rect> uncovered;
};
