#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/sprites/SpriteCollection.h"

#include <optional>

/// Shows one picture of a sprite collection, and is the base of the other kinds of sprite. In a template:
///     "Kit2dSprite": {"sprite": "coin", "size": [24, 24], "color": "#ffffff80", "anchor": "MiddleLeft"}
/// Also "collection" (the common one if not said), "spriteId" in place of a name, "scale", "shader", "sortingOrder" and
/// "createBoxCollider". Sizes are in pixels; without one the picture has its own.
class Kit2dSprite : public MeshRenderer {
public:
    // A name or an id that the collection lacks is logged, and nothing shows; an empty name just shows nothing.
    void SetSprite(std::string_view name);
    void SetSprite(int id);
    void SetSprite(std::shared_ptr<SpriteCollection> from, std::string_view name);
    void SetSprite(std::shared_ptr<SpriteCollection> from, int id);
    const std::string& SpriteName() const;
    int SpriteId() const; // -1 without a picture
    const std::shared_ptr<SpriteCollection>& Collection() const;
    const SpriteDefinition* CurrentSprite() const; // null without a picture

    ::Color Color() const { return color; }
    void SetColor(::Color tint);
    void SetAlpha(float alpha) { SetColor({color.r, color.g, color.b, alpha}); }

    /// In pixels, before the scale.
    Vector2 Dimensions() const;
    void SetDimensions(Vector2 pixels);
    /// Of the picture alone, not of the object's children. A negative one mirrors.
    Vector3 Scale() const { return scale; }
    void SetScale(Vector3 factors);
    /// At MiddleCenter, a picture with a pivot of its own keeps that.
    SpriteAnchor Anchor() const { return anchor; }
    void SetAnchor(SpriteAnchor point);
    /// Whether the object's box collider, if it has one, is kept at the sprite's size.
    bool CreateBoxCollider() const { return createBoxCollider; }
    void SetCreateBoxCollider(bool on);

    /// The whole sprite in its object's space, in world units; the size is negative along a mirrored axis.
    ::Bounds GetBounds() const;

    void NameFields(Fields& f) override;
    void OnWake() override;

protected:
    /// The mesh in the making, in pixels from the sprite's lower left corner.
    struct Shape {
        std::vector<Vector3> vertices;
        std::vector<Vector2> coordinates;
        std::vector<int> triangles;
        /// Adds a rectangle that shows a part of the picture (0 to 1); an empty one adds nothing.
        void AddQuad(Rect pixels, Rect part);
        void AddQuad(const Vector2 (&pixels)[4], const Vector2 (&part)[4]); // corners in turn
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
    Vector2 dimensions{-1, -1}; // below 0: the picture's own
    Vector3 scale{1, 1, 1};
    SpriteAnchor anchor = SpriteAnchor::MiddleCenter;
    bool createBoxCollider = false;
    const Material* collectionMaterial = nullptr; // only compared: a material set from outside stays
    mutable std::optional<const SpriteDefinition*> found;
};

/// Stretches its middle and keeps its edges, by the borders that its picture was drawn with.
class Kit2dSlicedSprite : public Kit2dSprite {
public:
    SpriteBorder Border() const;
    void SetBorder(SpriteBorder pixels); // in place of the picture's

protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;

private:
    std::optional<SpriteBorder> border;
};

/// Fills its size with copies of its picture, from the lower left corner.
class Kit2dTiledSprite : public Kit2dSprite {
protected:
    void MakeShape(Shape& shape, const SpriteDefinition& sprite, Vector2 size) const override;
};

/// Shows a part of its picture, given from 0 to 1.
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
