#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/sprites/SpriteCollection.h"

#include <optional>

/// Shows one sprite of a collection, and is the base class of the other kinds of sprites. In a template:
///     "Kit2dSprite": {"sprite": "coin", "size": [24, 24], "color": "#ffffff80", "anchor": "MiddleLeft"}
/// Other fields: "collection" (default: the common one), "spriteId" instead of a name, "scale", "shader",
/// "sortingOrder" and "createBoxCollider". Sizes are in pixels; the default is the sprite's own size.
class Kit2dSprite : public MeshRenderer {
public:
    // A name or id that isn't in the collection is logged, and nothing is shown. An empty name shows nothing.
    void SetSprite(std::string_view name);
    void SetSprite(int id);
    void SetSprite(std::shared_ptr<SpriteCollection> from, std::string_view name);
    void SetSprite(std::shared_ptr<SpriteCollection> from, int id);
    const std::string& SpriteName() const;
    int SpriteId() const; // -1 if nothing is shown
    const std::shared_ptr<SpriteCollection>& Collection() const;
    const SpriteDefinition* CurrentSprite() const; // null if nothing is shown

    ::Color Color() const { return color; }
    void SetColor(::Color tint);
    void SetAlpha(float alpha) { SetColor({color.r, color.g, color.b, alpha}); }

    /// Size in pixels, before scaling.
    Vector2 Dimensions() const;
    void SetDimensions(Vector2 pixels);
    /// Scales only the sprite, not the object's children. A negative scale mirrors it.
    Vector3 Scale() const { return scale; }
    void SetScale(Vector3 factors);
    /// With MiddleCenter, a sprite that has its own pivot uses that.
    SpriteAnchor Anchor() const { return anchor; }
    void SetAnchor(SpriteAnchor point);
    /// Whether the object's box collider, if there is one, always gets the size of the sprite.
    bool CreateBoxCollider() const { return createBoxCollider; }
    void SetCreateBoxCollider(bool on);

    /// The sprite's rectangle in the object's space, in world units. The size is negative on a mirrored axis.
    ::Bounds GetBounds() const;

    void NameFields(Fields& f) override;
    void OnWake() override;

protected:
    /// The mesh while it is being built, in pixels from the sprite's lower left corner.
    struct Shape {
        std::vector<Vector3> vertices;
        std::vector<Vector2> coordinates;
        std::vector<int> triangles;
        /// Adds a rectangle that shows part of the texture area (0 to 1). An empty rectangle adds nothing.
        void AddQuad(Rect pixels, Rect part);
        void AddQuad(const Vector2 (&pixels)[4], const Vector2 (&part)[4]); // corners in order
    };
    virtual void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const;
    void Build();
    template <class T>
    void Change(T& field, const T& value) {
        if (field == value) return;
        field = value;
        Build();
    }

private:
    void Show(std::shared_ptr<SpriteCollection> from, std::string_view name, int id);
    void Paint();
    Vector2 Pivot() const;

    mutable std::shared_ptr<SpriteCollection> collection;
    std::string spriteName, shaderName;
    int spriteId = -1;
    ::Color color;
    Vector2 dimensions{-1, -1}; // below 0: the sprite's own size
    Vector3 scale{1, 1, 1};
    SpriteAnchor anchor = SpriteAnchor::MiddleCenter;
    bool createBoxCollider = false;
    const Material* collectionMaterial = nullptr; // applied last; after that, a material set by other code stays
    mutable std::optional<const SpriteDefinition*> found;
};

/// Stretches only the middle. The borders, which are part of the sprite's definition, keep their size.
class Kit2dSlicedSprite : public Kit2dSprite {
public:
    SpriteBorder Border() const;
    void SetBorder(SpriteBorder pixels); // replaces the sprite's own border

protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;

private:
    std::optional<SpriteBorder> border;
};

/// Fills its size with copies of the sprite, starting in the lower left corner.
class Kit2dTiledSprite : public Kit2dSprite {
protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;
};

/// Shows only a part of the sprite, given by two corners from 0 to 1.
class Kit2dClippedSprite : public Kit2dSprite {
public:
    void SetClipBottomLeft(Vector2 corner) { Change(clipBottomLeft, corner); }
    void SetClipTopRight(Vector2 corner) { Change(clipTopRight, corner); }
    void NameFields(Fields& f) override;

protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;

private:
    Vector2 clipBottomLeft, clipTopRight{1, 1};
};
