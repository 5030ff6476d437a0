#pragma once
#include "engine/Vector.h"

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

    /// Nothing shows beyond those pixels.
    void Collect(int layerMask, const Matrix4& view, const Matrix4& projection, const Rect& pixels);
    /// Tells of each sprite, in order, before any drawing: what it parts is drawn apart.
    void PartAt(Turn turn);
    bool HasBefore(Turn turn) const { return next < groups.size() && entries[groups[next].from].turn < turn; }
    /// Draws those not yet drawn that come before the turn. It leaves another vertex array bound.
    void DrawBefore(Turn turn);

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
        auto operator<=>(const Entry&) const = default;
    };
    struct Group { // with no sprite between them
        size_t from, to; // of the entries
        int stencil;     // where they show; below 0 everywhere
        std::vector<Rect> pixels; // around its figures, none over another
    };
    /// Gives each figure a share of the depths to itself, the farthest first.
    void PartFigures();
    void DrawEntries(size_t from, size_t to);
    Rect PixelsOf(const ModelRenderer& model) const;
    /// Draws the next group and those after it that lie beside each other, ahead of their turns.
    void DrawApart();

    std::vector<Entry> entries;
    std::vector<Group> groups;
    size_t next = 0, drawnTo = 0; // groups
    bool isApart = false; // in a FigurePicture
    Matrix4 viewProjection;
    Rect shown;
};
