#pragma once
#include "engine/draw/FigurePicture.h"

#include <cstdint>
#include <vector>

class ModelRenderer;
class SceneObject;

/// The 3D models that one camera sees. A DrawList draws the sprites, and calls this queue for the models between them.
class ModelQueue {
public:
    /// A place in the order of drawing.
    struct Turn {
        int64_t rank; // the renderer's sorting order, then the material's render queue
        int depth;    // along the view; larger values are nearer and drawn later
        auto operator<=>(const Turn&) const = default;
    };
    static constexpr Turn Last{INT64_MAX, 0};
    static constexpr size_t MostCopies = 128; // copies of one mesh in one draw call

    /// `pixels` is the area that the camera fills. `uncovered` is the part of it that later cameras don't hide.
    void Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& pixels,
                 const Rect& uncovered);
    /// Call this with the turn of each sprite, in order, before anything is drawn: models behind the sprite are then
    /// drawn before it, and the others after it.
    void PartAt(Turn turn);
    /// If figures need the separate FigurePicture, draws as many as fit into it and returns true. Call this before
    /// anything is drawn on the screen, as drivers are slow at switching between the two.
    bool DrawAhead();
    /// Whether some of the models show only inside or outside a mask.
    bool NeedsStencil() const;
    bool HasBefore(Turn turn) const { return next < groups.size() && entries[groups[next].from].turn < turn; }
    /// Draws the models that come before this turn and haven't been drawn yet. Bind your own vertex array again
    /// afterwards.
    void DrawBefore(Turn turn);

    /// With software rendering and many figures, up to half of them aren't redrawn in a frame: their last picture is
    /// moved. Those below this object are always redrawn.
    static void DrawAlways(SceneObject& object);

    /// Calls Texture::Keep() for the textures of all models.
    static void KeepPictures();

    // For ModelRenderer, when it is enabled or disabled.
    static void Add(ModelRenderer* renderer);
    static void Remove(ModelRenderer* renderer);

    /// From now on, all models below this object are one figure.
    static void AddFigure(const SceneObject& object);
    static void RemoveFigure(const SceneObject& object);

private:
    struct Entry {
        Turn turn; // the renderer's rank, with the depth of its figure
        int id;
        ModelRenderer* what;
        const void* mesh;
        bool opaque;
        const SceneObject* figure;
        int numberOfFigure = 0; // 1 is the farthest figure
        auto operator<=>(const Entry&) const = default;
    };
    struct Group {       // consecutive models of one figure, with no sprite between them
        size_t from, to; // indices in `entries`
        int stencil;     // the models show only where the stencil has this value; negative: everywhere
        Rect seen{};     // the visible area around the models, in pixels of the screen
        FigurePicture::Drawn drawn{};
    };
    struct Shown { // how a group was drawn, in this frame or the last
        int id;    // the id of its first model
        size_t count;
        Vector2 scale, place; // the camera's scale, and the figure's position on the screen
        Rect pixels{};
        FigurePicture::Drawn drawn{};
    };
    /// Divides the depth buffer's range among the figures, so that a nearer figure is entirely in front of a farther
    /// one.
    void PartFigures();
    void DrawEntries(size_t from, size_t to);
    Rect PixelsOf(const Group& group) const;
    float SteepnessOf(const Group& group) const;
    Shown ShownOf(const Group& group) const;
    /// Has the group's picture from the last frame shown at its new place, which saves drawing it. False if that isn't
    /// possible.
    bool ShowAgain(Group& group);
    /// Draws the next groups into the FigurePicture, as many as fit. DrawBefore later copies each to the screen at its
    /// turn.
    void DrawApart();

    std::vector<Entry> entries;
    std::vector<Vector2> depths; // by a figure's number: its part of the depth range, as in ModelRenderer::depths
    // the part of the depth range that stays free behind each figure, for its rim (outline)
    float roomForRims = 0;
    std::vector<Group> groups;
    std::vector<Shown> shownNow, shownBefore; // the groups drawn in this frame and in the last one
    int shownInFrame = 0;
    size_t shownAgain = 0;
    // indices in `groups`: of the next one to show, and the end of those in the FigurePicture
    size_t next = 0, drawnTo = 0;
    bool isApart = false;         // whether this camera's figures are drawn into the FigurePicture first
    Matrix4 viewProjection;
    Rect viewport, shown;
};
