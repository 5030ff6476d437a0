#pragma once
#include "engine/draw/FigurePicture.h"

#include <cstdint>
#include <vector>

class ModelRenderer;
class SceneObject;

/// The models that one camera sees, in the order in which its draw list draws them between the sprites.
class ModelQueue {
public:
    /// A place in the order of drawing.
    struct Turn {
        int64_t rank; // sorting order and queue
        int depth;    // from far to near
        auto operator<=>(const Turn&) const = default;
    };
    static constexpr Turn Last{INT64_MAX, 0};
    static constexpr size_t MostCopies = 128; // of one mesh in a draw call

    /// `pixels` is the area that the camera fills, and `uncovered` the part of it that is visible.
    void Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& pixels,
                 const Rect& uncovered);
    /// Call this for each sprite, in order, before anything is drawn: models in front of a sprite and behind it are
    /// drawn separately.
    void PartAt(Turn turn);
    /// Draws the figures that need a separate picture, if there are any. Do this before the screen is drawn, as drivers
    /// are slow at switching back and forth.
    bool DrawAhead();
    /// Whether a mask cuts off some of the models.
    bool NeedsStencil() const;
    bool HasBefore(Turn turn) const { return next < groups.size() && entries[groups[next].from].turn < turn; }
    /// Draws all remaining models that come before this turn. Afterwards another vertex array is bound.
    void DrawBefore(Turn turn);

    /// If there are many figures, software rendering draws each one in every second frame only, and moves it in the
    /// others. The figure below this object is always drawn.
    static void DrawAlways(SceneObject& object);

    /// Calls Texture::Keep() for the textures of all models.
    static void KeepPictures();

    // The renderers that are alive and enabled.
    static void Add(ModelRenderer* renderer);
    static void Remove(ModelRenderer* renderer);

    /// An object that makes all models below it one figure.
    static void AddFigure(const SceneObject& object);
    static void RemoveFigure(const SceneObject& object);

private:
    struct Entry {
        Turn turn; // the turn of its figure
        int id;
        ModelRenderer* what;
        const void* mesh;
        bool opaque;
        const SceneObject* figure;
        int numberOfFigure = 0; // counted from the back
        auto operator<=>(const Entry&) const = default;
    };
    struct Group {       // models of one figure, with no sprite between them
        size_t from, to; // in `entries`
        int stencil;     // the models show only where the stencil has this value; negative: everywhere
        Rect seen{};     // the area around the models, in pixels of the screen
        FigurePicture::Drawn drawn{};
    };
    struct Shown { // a group as it was drawn in an earlier frame or this one
        int id;    // the id of its first model
        size_t count;
        Vector2 scale, place; // of the figure, on the screen
        Rect pixels{};
        FigurePicture::Drawn drawn{};
    };
    /// Gives each figure its own range of depths, the farthest first.
    void PartFigures();
    void DrawEntries(size_t from, size_t to);
    Rect PixelsOf(const Group& group) const;
    float SteepnessOf(const Group& group) const;
    Shown ShownOf(const Group& group) const;
    /// Shows the group as it was drawn in the last frame, but at its new place; false if that isn't possible.
    bool ShowAgain(Group& group);
    /// Draws the next groups into the separate picture before their turn, as many as fit.
    void DrawApart();

    std::vector<Entry> entries;
    std::vector<Vector2> depths; // the depth range of each figure (ModelRenderer::depths)
    float roomForRims = 0;       // the distance in depth between two figures
    std::vector<Group> groups;
    std::vector<Shown> shownNow, shownBefore; // in this frame and the last
    int shownInFrame = 0;
    size_t shownAgain = 0;
    size_t next = 0, drawnTo = 0; // indices in `groups`
    bool isApart = false;         // whether figures are being drawn into the FigurePicture
    Matrix4 viewProjection;
    Rect viewport, shown;
};
