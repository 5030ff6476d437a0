#include "ground/ui/widgets/toolkit/Kit2dSpriteFromTexture.h"

#include "engine/Fields.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"

COMPONENT(Kit2dSpriteFromTexture);

void SpriteCollectionSize::NameFields(Fields& f) { f("pixelsPerMeter", pixelsPerMeter); }

void Kit2dSpriteFromTexture::NameFields(Fields& f) {
    f("textureFormat", textureFormat);
    f("iosScale", iosScale);
    f("texture", texture);
    f("alphaMap", alphaMap);
    f("spriteCollectionSize", spriteCollectionSize);
    f("anchor", anchor);
    InPixels(f, "room", room);
}

void Kit2dSpriteFromTexture::OnWake() {
    SpriteScale = Sprite()->Scale();
    ForceBuild();
}

Ref<Kit2dSprite> Kit2dSpriteFromTexture::Sprite() {
    if (const auto sprite = Object().Get<Kit2dSprite>()) return sprite;
    PlatformLog::Info("Kit2dSpriteFromTexture - Missing sprite object. Creating.");
    return Object().Add<Kit2dSprite>();
}

/// Returns the texels per world unit. Increases the given number if the picture wouldn't fit into `room`.
static float FittedTo(Vector2 room, const Texture& picture, float texels) {
    if (room.x > 0) texels = std::max(texels, static_cast<float>(picture.Width()) / room.x);
    if (room.y > 0) texels = std::max(texels, static_cast<float>(picture.Height()) / room.y);
    return texels;
}

void Kit2dSpriteFromTexture::Create(SpriteCollectionSize size, std::shared_ptr<Texture> picture, SpriteAnchor pivot) {
    Clear();
    if (!picture) return;
    textureFormat = TextureFormat::Normal;
    spriteCollectionSize = size;
    anchor = pivot;
    texture = std::move(picture);
    alphaMap = nullptr;
    spriteCollection = SpriteCollection::FromTexture(texture, FittedTo(room, *texture, size.pixelsPerMeter), anchor);
    spriteCollection->material->name = "SpriteFromTexture " + texture->name;
    Sprite()->SetSprite(spriteCollection, 0);
}

void Kit2dSpriteFromTexture::CreateETC1(SpriteCollectionSize size, std::shared_ptr<Texture> picture,
                                        std::shared_ptr<Texture> alpha, SpriteAnchor pivot,
                                        std::string_view shaderName) {
    Create(size, std::move(picture), pivot);
    if (!spriteCollection) return;
    textureFormat = TextureFormat::ETC1;
    alphaMap = std::move(alpha);
    if (!alphaMap) return; // the picture's own transparency is used
    spriteCollection->material->shader = Shader::Find(shaderName);
    spriteCollection->material->SetTexture("_AlphaMap", alphaMap);
}

void Kit2dSpriteFromTexture::ForceBuild() {
    if (textureFormat == TextureFormat::ETC1) CreateETC1(spriteCollectionSize, texture, alphaMap, anchor);
    else Create(spriteCollectionSize, texture, anchor);
}

void Kit2dSpriteFromTexture::Clear() {
    const auto old = std::exchange(spriteCollection, nullptr);
    const auto sprite = Object().Get<Kit2dSprite>();
    if (old && sprite && sprite->Collection() == old) sprite->SetSprite(nullptr, -1);
}

void Kit2dSpriteFromTexture::SetScale(Vector3 scale, bool useIOSScale) {
    Sprite()->SetScale(useIOSScale ? Scale(scale, iosScale) : scale);
}
