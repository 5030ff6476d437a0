/*
 * Builds sprite collections from packed bytes or from a bare texture, and answers lookups by name
 * and id. Sprites live in a map by id, and the name index holds pointers into that map, so both
 * must be filled through Add. Clips are a plain list that is searched in order. Materials for
 * other shaders are made on first request from the collection's own material.
 */
#include "engine/sprites/SpriteCollection.h"

#include "engine/Json.h"
#include "engine/Pixels.h"
#include "engine/Resources.h"
#include "engine/draw/Texture.h"

std::string_view EnumName(SpriteAnchor anchor) {
    constexpr std::string_view names[] = {"LowerLeft",   "LowerCenter", "LowerRight",  "MiddleLeft", "MiddleCenter",
                                          "MiddleRight", "UpperLeft",   "UpperCenter", "UpperRight"};
    // A negative value becomes a huge size_t, so the one comparison catches both ends of the
    // range.
    return static_cast<size_t>(anchor) < std::size(names) ? names[static_cast<size_t>(anchor)] : "";
}

const ResourceKind SpriteCollection::Kind{
    .name = "sprite collection",
    .endings = {".sprites"},
    .load = [](const ResourceFile& file) { return FromBytes(file.bytes); },
    .loadsOnWorker = true,
    .discard = [](void* made) { static_cast<SpriteCollection*>(made)->material->MainTexture()->Discard(); }};

// Texel positions become fractions of the texture: on one 512 texels wide, x = 128 gives 0.25. The
// size is not scaled, as it doesn't depend on the texture's resolution. A missing pivot means the
// middle.
static SpriteDefinition ReadSprite(const Json& json, const Texture& texture) {
    const Json &texels = json["texels"], &size = json["size"], &pivot = json["pivot"], &border = json["border"];
    const auto width = static_cast<float>(texture.Width()), height = static_cast<float>(texture.Height());
    return {json["name"].AsText(),
            json["id"].AsInt(),
            {texels[0].AsFloat() / width, texels[1].AsFloat() / height, texels[2].AsFloat() / width,
             texels[3].AsFloat() / height},
            {size[0].AsFloat(), size[1].AsFloat()},
            {pivot[0].AsFloat(0.5f), pivot[1].AsFloat(0.5f)},
            {border[0].AsFloat(), border[1].AsFloat(), border[2].AsFloat(), border[3].AsFloat()}};
}

// Without "fps" a clip runs at 10, and without "once" it loops.
static SpriteClip ReadClip(const Json& json) {
    SpriteClip clip{json["name"].AsText(), json["id"].AsInt(), json["fps"].AsFloat(10),
                    json["once"].AsBool() ? WrapMode::Once : WrapMode::Loop};
    for (const Json& frame : json["frames"].Items()) clip.frames.push_back(frame.AsInt());
    return clip;
}

std::shared_ptr<SpriteCollection> SpriteCollection::FromBytes(std::string_view bytes) {
    // The first zero byte is the separator; the PNG after it may contain more of them.
    const size_t end = bytes.find('\0');
    if (end == bytes.npos) return nullptr;
    const Json json = Json::Parse(bytes.substr(0, end));
    const float pixelsPerUnit = json["pixelsPerUnit"].AsFloat(PixelsPerUnit);
    // Written as a negation so that NaN is turned away too.
    if (!(pixelsPerUnit > 0)) return nullptr;

    const std::string& name = json["name"].AsText();
    const auto texture = Texture::FromPng(bytes.substr(end + 1), name);
    const auto collection = std::make_shared<SpriteCollection>(name, texture, pixelsPerUnit);
    for (const Json& sprite : json["sprites"].Items()) collection->Add(ReadSprite(sprite, *texture));
    for (const Json& clip : json["clips"].Items()) collection->clips.push_back(ReadClip(clip));
    return collection;
}

std::shared_ptr<SpriteCollection> SpriteCollection::Common() {
    return Resources::Load<SpriteCollection>("Sprites/A_Common_UI");
}

std::shared_ptr<SpriteCollection> SpriteCollection::FromTexture(std::shared_ptr<Texture> texture, float pixelsPerUnit,
                                                                SpriteAnchor anchor) {
    if (!texture) return nullptr;
    const auto collection = std::make_shared<SpriteCollection>(texture->name, texture, pixelsPerUnit);
    // The id and uv keep their defaults, 0 and the whole texture. For the pivot, LowerRight is 2:
    // 2 % 3 / 2 gives x = 1 and 2 / 3 / 2 gives y = 0.
    collection->Add({.name = "unnamed",
                     .size = {static_cast<float>(texture->Width()), static_cast<float>(texture->Height())},
                     .pivot = PivotOf(anchor)});
    return collection;
}

SpriteCollection::SpriteCollection(std::string name, std::shared_ptr<Texture> texture, float pixelsPerUnit)
    : name(std::move(name)), pixelsPerUnit(pixelsPerUnit),
      material(std::make_shared<Material>("Sprite", std::move(texture))) {}

void SpriteCollection::Add(SpriteDefinition sprite) {
    // If the id is taken, emplace changes nothing and this is the sprite already there. A map's
    // nodes don't move when others are added, so its address can go into byName.
    const SpriteDefinition& kept = sprites.emplace(sprite.id, std::move(sprite)).first->second;
    // After adding id 1 and then id 2, both named "a", Find(2) gives the second sprite but
    // Find("a") still the first.
    byName.emplace(kept.name, &kept);
}

const SpriteDefinition* SpriteCollection::Find(std::string_view spriteName) const {
    const auto found = byName.find(spriteName);
    return found != byName.end() ? found->second : nullptr;
}

const SpriteDefinition* SpriteCollection::Find(int spriteId) const {
    const auto found = sprites.find(spriteId);
    return found != sprites.end() ? &found->second : nullptr;
}

// Of several clips with this name the first one wins. The pointer leads into the clips vector, so
// adding a clip may invalidate it; Kit2dSpriteAnimator copies the clip for its playback.
const SpriteClip* SpriteCollection::FindClip(std::string_view clipName) const {
    const auto found = std::ranges::find(clips, clipName, &SpriteClip::name);
    return found != clips.end() ? &*found : nullptr;
}

const SpriteClip* SpriteCollection::FindClip(int clipId) const {
    const auto found = std::ranges::find(clips, clipId, &SpriteClip::id);
    return found != clips.end() ? &*found : nullptr;
}

const std::shared_ptr<Material>& SpriteCollection::MaterialWith(const std::string& shaderName) {
    if (shaderName.empty()) return material;
    // Creates an empty slot on the first request, which is filled below. The reference returned
    // stays valid when more shaders are added.
    std::shared_ptr<Material>& other = otherMaterials[shaderName];
    if (!other) {
        other = std::make_shared<Material>(*material);
        other->shader = Shader::Find(shaderName);
    }
    return other;
}
