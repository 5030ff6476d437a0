#pragma once
#include "engine/Component.h"
#include "engine/draw/Texture.h"
#include "engine/sprites/SpriteCollection.h"

class Kit2dSprite;

/// How large a texture shows.
struct SpriteCollectionSize {
    float pixelsPerMeter = 100; // texels to a world unit; also what the sprite's size counts in
    void NameFields(Fields& f);
};

/// Shows a picture that belongs to no collection on the sprite of its own object.
///     "Kit2dSprite": {"size": [300, 120]},
///     "Kit2dSpriteFromTexture": {"texture": "Logo/Title", "spriteCollectionSize": {"pixelsPerMeter": 7.5}}
class Kit2dSpriteFromTexture : public Component {
public:
    enum class TextureFormat : int { Normal, ETC1 }; // ETC1: the transparency lies in a second texture
    static constexpr const char* ETC1Shader = "Unlit/BlendVertexETC1";

    TextureFormat textureFormat = TextureFormat::Normal;
    Vector3 iosScale{1, 1, 1};
    std::shared_ptr<Texture> texture, alphaMap;
    SpriteCollectionSize spriteCollectionSize;
    SpriteAnchor anchor = SpriteAnchor::MiddleCenter;
    Vector2 room;                 // a picture that is larger shrinks to fit; zero: it shows as large as it is
    Vector3 SpriteScale{1, 1, 1}; // what ReScale returns to

    Ref<Kit2dSprite> Sprite();
    // In place of the last picture; without a texture nothing shows.
    void Create(SpriteCollectionSize size, std::shared_ptr<Texture> picture, SpriteAnchor pivot);
    void CreateETC1(SpriteCollectionSize size, std::shared_ptr<Texture> picture, std::shared_ptr<Texture> alpha,
                    SpriteAnchor pivot, std::string_view shaderName = ETC1Shader);
    void ForceBuild(); // from the fields as they are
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
