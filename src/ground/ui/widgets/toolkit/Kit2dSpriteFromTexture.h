#pragma once
#include "engine/Component.h"
#include "engine/draw/Texture.h"
#include "engine/sprites/SpriteCollection.h"

class Kit2dSprite;

/// The size at which a texture is shown.
struct SpriteCollectionSize {
    float pixelsPerMeter = 100; // texels per world unit; also the unit of the sprite's size
    void NameFields(Fields& f);
};

/// Shows a texture that isn't part of a collection, on the sprite of its own object.
///     "Kit2dSprite": {"size": [300, 120]},
///     "Kit2dSpriteFromTexture": {"texture": "Logo/Title", "spriteCollectionSize": {"pixelsPerMeter": 7.5}}
class Kit2dSpriteFromTexture : public Component {
public:
    enum class TextureFormat : int { Normal, ETC1 }; // ETC1: transparency is in a second texture
    static constexpr const char* ETC1Shader = "Unlit/BlendVertexETC1";

    TextureFormat textureFormat = TextureFormat::Normal;
    Vector3 iosScale{1, 1, 1};
    std::shared_ptr<Texture> texture, alphaMap;
    SpriteCollectionSize spriteCollectionSize;
    SpriteAnchor anchor = SpriteAnchor::MiddleCenter;
    Vector2 room;                 // larger pictures are scaled down to fit; zero: no limit
    Vector3 SpriteScale{1, 1, 1}; // used by ReScale

    Ref<Kit2dSprite> Sprite();
    // These replace the last picture. Without a texture, nothing is shown.
    void Create(SpriteCollectionSize size, std::shared_ptr<Texture> picture, SpriteAnchor pivot);
    void CreateETC1(SpriteCollectionSize size, std::shared_ptr<Texture> picture, std::shared_ptr<Texture> alpha,
                    SpriteAnchor pivot, std::string_view shaderName = ETC1Shader);
    void ForceBuild(); // uses the current values of the fields
    void Clear();
    bool HasSpriteCollection() const { return spriteCollection != nullptr; }

    void SetScale(Vector3 scale, bool useIOSScale);
    void ReScale() { SetScale(SpriteScale, false); }

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnDestroy() override { Clear(); }

private:
    std::shared_ptr<SpriteCollection> spriteCollection;
};
