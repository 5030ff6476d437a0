#include "engine/draw/MixedCall.h"

#include "engine/draw/SoftwareRendering.h"
#include "engine/draw/Texture.h"

static bool mixesAlways;
void MixedCall::MixAlways(bool on) { mixesAlways = on; }
bool MixedCall::IsMixing() { return mixesAlways || !SoftwareRendering::IsOn(); }

/// Whether the material has one of the shaders that the shader "Mixed" can replace.
static bool HasPlainShader(const Material& material) {
    static const Shader* const plain[] = {Shader::Find("Sprite"), Shader::Find("Text"),
                                          Shader::Find("Orvane/TextShader")};
    return std::ranges::count(plain, material.shader) > 0;
}

/// The shader that draws the same if all vertices are white; null if there is none.
static const Shader* WithoutTint(const Shader* shader) {
    static const std::map<const Shader*, const Shader*> all{{Shader::Find("Sprite"), Shader::Find("Untinted")},
                                                            {Shader::Find("Solid"), Shader::Find("UntintedSolid")}};
    const auto found = all.find(shader);
    return found == all.end() ? nullptr : found->second;
}

void MixedCall::Begin(const Material& first, size_t number) {
    only = &first;
    count = 0;
    isPlain = HasPlainShader(first);
    if (!isPlain) return;
    textures = {};
    numbers.fill(-1);
    Add(first, number);
}

bool MixedCall::Add(const Material& next, size_t number) {
    if (!isPlain || !HasPlainShader(next)) return false;
    const float wanted = static_cast<float>(number);
    if (std::ranges::count(numbers, wanted)) return true;
    if (count > 0 && !IsMixing()) return false;
    const auto texture = next.MainTexture() ? next.MainTexture() : Texture::White();
    size_t unit = texture->HoldsGlyphs() ? 0 : 1;
    while (unit > 0 && unit < textures.size() && textures[unit]) unit++;
    if (unit == textures.size() || textures[unit]) return false;
    textures[unit] = texture;
    numbers[unit] = wanted;
    count++;
    return true;
}

bool MixedCall::Use(const Matrix4& viewProjection, bool areWhite) {
    constexpr const char* names[] = {"_Font",     "_Picture1", "_Picture2", "_Picture3",
                                     "_Picture4", "_Picture5", "_Picture6", "_Picture7"};
    const auto bound = std::exchange(textures, {}); // clears `textures`, as this object must not keep them alive
    if (const Shader* shader = WithoutTint(only->shader); shader && areWhite && count < 2) {
        untinted.shader = shader;
        untinted.SetMainTexture(only->MainTexture());
        const bool ready = untinted.Use(viewProjection);
        untinted.SetMainTexture(nullptr);
        return ready;
    }
    if (count < 2) return only->Use(viewProjection);
    for (size_t unit = 0; unit < bound.size(); unit++) mixed.SetTexture(names[unit], bound[unit]);
    mixed.SetColor("_Numbers", {numbers[0], numbers[1], numbers[2], numbers[3]});
    mixed.SetColor("_MoreNumbers", {numbers[4], numbers[5], numbers[6], numbers[7]});
    const bool ready = mixed.Use(viewProjection);
    for (const char* name : names) mixed.SetTexture(name, nullptr);
    return ready;
}
