#pragma once
#include "engine/draw/FigurePicture.h"

#include <cstdint>
#include <vector>

class ModelRenderer;
class SceneObject;

/// The models that one camera sees, in the order in which its draw list fits them between the sprites.
class ModelQueue {
public:
    /// A place in the order of drawing.
    struct Turn {
        int64_t rank; // sorting order and queue
        int depth;    // from far to near
        auto operator<=>(const Turn&) const = default;
    };
    static constexpr Turn Last{INT64_MAX, 0};
    static constexpr size_t MostCopies = 128; // of one mesh in a call

    /// The camera fills those pixels, but nothing shows beyond the uncovered ones.
    void Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& pixels,
                 const Rect& uncovered);
    /// Tells of each sprite, in order, before any drawing: what it parts is drawn apart.
    void PartAt(Turn turn);
    /// Draws what needs a picture of its own, if there is any: best before the screen itself, as drivers dislike
    /// turning to and fro.
    bool DrawAhead();
    /// Whether a mask cuts off some of them.
    bool NeedsStencil() const;
    bool HasBefore(Turn turn) const { return next < groups.size() && entries[groups[next].from].turn < turn; }
    /// Draws those not yet drawn that come before the turn. It leaves another vertex array bound.
    void DrawBefore(Turn turn);

    /// Where the processor draws many figures, each is drawn in every second frame only, and moved in the others. But
    /// the one that this object holds is always drawn.
    static void DrawAlways(SceneObject& object);

    /// Keeps the pictures of all models.
    static void KeepPictures();

    // The renderers that are alive and enabled.
    static void Add(ModelRenderer* renderer);
    static void Remove(ModelRenderer* renderer);

    /// What holds the models below it together as one figure.
    static void AddFigure(const SceneObject& object);
    static void RemoveFigure(const SceneObject& object);

private:
    struct Entry {
        Turn turn; // that of its figure
        int id;
        ModelRenderer* what;
        const void* mesh;
        bool opaque;
        const SceneObject* figure;
        int numberOfFigure = 0; // from the back
        auto operator<=>(const Entry&) const = default;
    };
    struct Group {       // of one figure, with no sprite between
        size_t from, to; // of the entries
        int stencil;     // where they show; below 0 everywhere
        Rect seen{};     // around them, in pixels of the screen
        FigurePicture::Drawn drawn{};
    };
    struct Shown { // a group as it was drawn
        int id;    // of its first model
        size_t count;
        Vector2 scale, place; // the figure's on the screen
        Rect pixels{};
        FigurePicture::Drawn drawn{};
    };
    /// Gives each figure a share of the depths to itself, the farthest first.
    void PartFigures();
    void DrawEntries(size_t from, size_t to);
    Rect PixelsOf(const Group& group) const;
    float SteepnessOf(const Group& group) const;
    Shown ShownOf(const Group& group) const;
    /// As it was drawn in the last frame, if it was, but at its new place.
    bool ShowAgain(Group& group);
    /// Draws the next groups ahead of their turns, as many as there is room for.
    void DrawApart();

    std::vector<Entry> entries;
    std::vector<Vector2> depths; // of each figure, as a ModelRenderer takes them
    float roomForRims = 0;       // between two figures
    std::vector<Group> groups;
    std::vector<Shown> shownNow, shownBefore; // in this frame and the last
    int shownInFrame = 0;
    size_t shownAgain = 0;
    size_t next = 0, drawnTo = 0; // groups
    bool isApart = false;         // in a FigurePicture
    Matrix4 viewProjection;
    Rect viewport, shown;
};
