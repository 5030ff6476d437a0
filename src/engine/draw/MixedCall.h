#pragma once
#include "engine/draw/Material.h"

#include <array>

/// One draw call for consecutive meshes with different textures: a font's and up to seven others. Their materials must
/// have plain shaders, as nearly all of the user interface has. With software rendering, draw calls are cheap and
/// texture reads expensive, so there each texture has a call of its own.
class MixedCall {
public:
    /// For tests: from now on, textures are combined even with software rendering, so that draw calls can be counted as
    /// on a phone.
    static void MixAlways(bool on = true);

    /// Whether meshes with different textures share a draw call, as calls are expensive here.
    static bool IsMixing();

    /// Begins a new call. `number` identifies the material's texture; the mesh's vertices contain the same number.
    void Begin(const Material& first, size_t number);
    /// Adds a material; returns false and changes nothing if it needs a call of its own.
    bool Add(const Material& next, size_t number);
    /// For drawing: activates the shader that draws all added materials. areWhite: all their vertices are white.
    bool Use(const Matrix4& viewProjection, bool areWhite);

private:
    const Material* only = nullptr;                   // the first material, as long as all have the same texture
    std::array<std::shared_ptr<Texture>, 8> textures; // the font's texture comes first
    std::array<float, 8> numbers{};
    size_t count = 0;
    bool isPlain = false;
    Material mixed{"Mixed"}, untinted{"Untinted"};
};
