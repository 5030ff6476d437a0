#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Uncovered.h"
#include "engine/draw/VisibleRenderers.h"
#include "engine/models/ModelQueue.h"

class ClipRect;

/// What one camera draws, in order, kept from frame to frame: all meshes in sight share one set of buffers in world
/// space, and only what changed is written and uploaded again. A mesh that goes leaves a hole, so that the others stay
/// where they are. Neighbours with the same material, or with plain ones, are one draw call.
class DrawList {
public:
    DrawList() = default;
    DrawList(const DrawList&) = delete;
    ~DrawList();

    /// Takes up what is on the layers, and covers with it what earlier cameras show. The view looks along -z.
    void Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& viewport,
                 Uncovered& screen);
    /// As ModelQueue's.
    bool DrawAhead() { return models.DrawAhead(); }
    /// Whether it has masks.
    bool NeedsStencil() const;
    /// Draws it into the current target, but for what others hide. isFast: on the fast path of software rendering.
    void Draw(bool isFast);

private:
    struct Entry {              // in the order of comparison
        int64_t rank;           // sorting order and queue
        int depth;              // from far to near
        int material, renderer; // ids: neighbours at the same depth are drawn together
        const MeshRenderer* what;
        const ClipRect* clip;
        auto operator<=>(const Entry&) const = default;
    };
    struct Part { // where a mesh lies in the buffers, and what was written there
        Entry entry;
        unsigned shape, colors, triangles;
        size_t firstVertex, firstCorner, cornerCount;
        size_t picture; // the number of its texture
        Matrix4 matrix;
        bool isWhite = false;    // all its vertices, as far as software rendering cares
        uint64_t leftOut = 0;    // a bit for each of its first quads: nobody sees it, so it has no corners
        bool isInPlaces = false; // drawn only there
        size_t firstPlace = 0, endOfPlaces = 0;
    };
    struct Vertex {
        Vector3 position;
        Vector2 uv;
        float picture;
    };
    template <class T>
    struct Stream { // a buffer here and its copy on the graphics processor
        std::vector<T> items;
        std::vector<std::pair<size_t, size_t>> changed; // from and to
        size_t uploadedSize = 0;
        unsigned glName = 0;
        T* Write(size_t first, size_t count);
        void Upload(unsigned target);
    };
    void FindEntries(int layerMask, const Matrix4& view, const Rect& seen);
    void Fill();
    struct Quad;
    /// Of all, by the number of one of the part's corners.
    unsigned VertexAt(const Part& part, size_t corner) const;
    std::optional<Quad> QuadAt(const Part& part, size_t firstCorner) const;
    void LeaveOut(Part& part, uint64_t quads);
    struct Look;
    void Cover(Part& part, Uncovered& screen);
    void LookAt(const Look& look, const Rect& pixels, Uncovered& screen);
    void LookInPieces(const Look& look, const Rect& pixels, Uncovered& screen);
    void JoinRows(size_t& rowBelow, size_t row);
    Vector2 PixelOf(Vector3 place) const; // of the screen, from the world
    Rect SeenIn(const ClipRect& clip) const;
    size_t PictureOf(const Material& material);
    void WritePart(Part& part, const Part* before);
    void Bind();

    VisibleRenderers visible;
    ModelQueue models;
    std::vector<Entry> collected, collectedBefore, entries; // the last are sorted
    std::vector<Part> parts, partsBefore;
    MixedCall call;
    std::vector<const Texture*> pictures; // by number; some may be gone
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
        size_t firstCorner; // of its quad
    };
    std::vector<Place> places;   // where large pictures show, from the front to the back
    std::vector<Rect> uncovered; // what each entry and those after it leave open; the last is what later cameras do
};
