#pragma once
#include "engine/draw/Material.h"

#include <array>

/// One draw call for neighbours with several textures: that of a font and seven more. Their materials have plain
/// shaders, as nearly all of the interface has. With software rendering, calls are cheap and texture reads expensive,
/// so each texture has a call of its own.
class MixedCall {
public:
    /// From now on it mixes even with software rendering, so that calls can be counted as on a phone.
    static void MixAlways(bool on = true);

    /// Whether draw calls are expensive here.
    static bool IsMixing();

    /// Begins a new call. The number stands for its texture; its vertices have it, too.
    void Begin(const Material& first, size_t number);
    /// False, with no change, if the next one needs a call of its own.
    bool Add(const Material& next, size_t number);
    /// For drawing: activates the shader that draws all of them. areWhite: all their vertices are white.
    bool Use(const Matrix4& viewProjection, bool areWhite);

private:
    const Material* only = nullptr;                   // as long as all have the same texture
    std::array<std::shared_ptr<Texture>, 8> textures; // the font's first
    std::array<float, 8> numbers{};
    size_t count = 0;
    bool isPlain = false;
    Material mixed{"Mixed"}, untinted{"Untinted"};
};
