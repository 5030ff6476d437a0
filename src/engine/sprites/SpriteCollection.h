#pragma once
#include "engine/WrapMode.h"
#include "engine/draw/Material.h"

#include <map>
#include <unordered_map>

class Fields;

/// The point of a sprite that is at its object's position.
enum class SpriteAnchor : int {
    LowerLeft, LowerCenter, LowerRight, MiddleLeft, MiddleCenter, MiddleRight, UpperLeft, UpperCenter, UpperRight
};
std::string_view EnumName(SpriteAnchor anchor);
/// In fractions of width and height, from the lower left corner.
constexpr Vector2 PivotOf(SpriteAnchor anchor) {
    return {static_cast<float>(static_cast<int>(anchor) % 3) / 2, static_cast<float>(static_cast<int>(anchor) / 3) / 2};
}

/// The edges of a sliced sprite that don't stretch, in pixels.
struct SpriteBorder {
    float left = 0, bottom = 0, right = 0, top = 0;
};

/// One sprite of a collection.
struct SpriteDefinition {
    std::string name;
    int id = 0;
    Rect uv{0, 0, 1, 1};
    Vector2 size; // in pixels, whatever the texture's resolution
    Vector2 pivot{0.5f, 0.5f};
    SpriteBorder border;
};

/// An animation that shows one sprite after another.
struct SpriteClip {
    std::string name;
    int id = 0;
    float fps = 10;
    WrapMode wrapMode = WrapMode::Loop;
    std::vector<int> frames; // sprite ids
};

/// Many sprites on one texture, found by name or by id, and the clips made from them. The pack tool creates collections
/// from the art files (tools/pack/art/README.md). At run time, create one with a texture and Add().
class SpriteCollection {
public:
    /// Loaded from a .sprites file: a description as JSON, a zero byte, and the texture as PNG.
    static const ResourceKind Kind;
    static std::shared_ptr<SpriteCollection> FromBytes(std::string_view bytes); // invalid data: null or a FormatError

    /// The user interface's collection, used by sprites that don't name another one.
    static std::shared_ptr<SpriteCollection> Common();
    /// A collection with only one sprite, "unnamed" with id 0: the whole texture, one texel per pixel.
    static std::shared_ptr<SpriteCollection> FromTexture(std::shared_ptr<Texture> texture, float pixelsPerUnit,
                                                         SpriteAnchor anchor = SpriteAnchor::MiddleCenter);

    SpriteCollection(std::string name, std::shared_ptr<Texture> texture, float pixelsPerUnit);

    std::string name;
    const float pixelsPerUnit;
    const std::shared_ptr<Material> material;
    std::vector<SpriteClip> clips;

    /// If the id or name already exists, it keeps referring to the first sprite.
    void Add(SpriteDefinition sprite);

    // Null if there is none.
    const SpriteDefinition* Find(std::string_view spriteName) const;
    const SpriteDefinition* Find(int spriteId) const;
    const SpriteClip* FindClip(std::string_view clipName) const;
    const SpriteClip* FindClip(int clipId) const;

    bool IsValidSpriteId(int spriteId) const { return Find(spriteId); }
    const std::map<int, SpriteDefinition>& Sprites() const { return sprites; }

    /// The same material with another shader; each shader's material is created once and shared.
    const std::shared_ptr<Material>& MaterialWith(const std::string& shaderName);

private:
    struct NameHash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::map<int, SpriteDefinition> sprites;
    std::unordered_map<std::string, const SpriteDefinition*, NameHash, std::equal_to<>> byName;
    std::map<std::string, std::shared_ptr<Material>> otherMaterials;
};
