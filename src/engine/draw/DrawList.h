#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Uncovered.h"
#include "engine/draw/VisibleRenderers.h"
#include "engine/models/ModelQueue.h"

class ClipRect;

/// The meshes that one camera draws, in order. They are copied into one set of buffers in world space, which is kept
/// from frame to frame: only changes are written and uploaded. A mesh that disappears leaves a hole there, so that the
/// others needn't move. Consecutive meshes are drawn in one call if they have the same material, or materials that
/// MixedCall can combine.
class DrawList {
public:
    DrawList() = default;
    DrawList(const DrawList&) = delete;
    ~DrawList();

    /// Collects the visible objects on these layers. `screen` contains what later cameras hide; the pixels that these
    /// objects hide are added, for earlier cameras. The view looks along -z.
    void Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& viewport,
                 Uncovered& screen);
    /// Draws the 3D figures that first need a separate picture, and returns whether there are any
    /// (ModelQueue::DrawAhead).
    bool DrawAhead() { return models.DrawAhead(); }
    /// Whether any of the materials uses the stencil, for masks.
    bool NeedsStencil() const;
    /// Draws everything collected, except what is hidden, into the current framebuffer. isFast: in the way that the
    /// fast path of SoftwareRendering needs.
    void Draw(bool isFast);

private:
    struct Entry {              // sorted by these members, in this order
        int64_t rank;           // the renderer's sorting order, then the material's render queue
        int depth;              // along the view; larger values are nearer and drawn later
        // ids: at the same depth, renderers with the same material are drawn one after the other
        int material, renderer;
        const MeshRenderer* what;
        const ClipRect* clip;
        auto operator<=>(const Entry&) const = default;
    };
    struct Part { // the copy of a mesh in the buffers, and the state of the mesh when it was copied
        Entry entry;
        unsigned shape, colors, triangles;
        size_t firstVertex, firstCorner, cornerCount;
        size_t picture; // the index of its texture in `pictures`
        Matrix4 matrix;
        bool isWhite = false;    // whether all its vertices are white; only set on the fast path
        uint64_t leftOut = 0;    // a bit for each of the mesh's first 64 quads: 1 if it is hidden and not drawn
        bool isInPlaces = false; // whether only its visible areas are drawn, which are in `places`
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
        // the ranges to upload: first index, and the index after the last
        std::vector<std::pair<size_t, size_t>> changed;
        size_t uploadedSize = 0;
        unsigned glName = 0;
        T* Write(size_t first, size_t count);
        void Upload(unsigned target);
    };
    void FindEntries(int layerMask, const Matrix4& view, const Rect& seen);
    void Fill();
    struct Quad;
    /// The index in `vertices` for a corner of the part's triangles.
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
    std::vector<Entry> collected, collectedBefore, entries; // `entries` are the collected ones, sorted
    std::vector<Part> parts, partsBefore;
    MixedCall call;
    std::vector<const Texture*> pictures; // only for comparing, as some may no longer exist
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
        size_t firstCorner; // the first corner of the quad that is visible there
    };
    std::vector<Place> places; // the visible areas of the parts with `isInPlaces`, from front to back
    // rectangles around the pixels that are still visible behind each entry; the last one: behind later cameras
    std::vector<Rect> uncovered;
};
