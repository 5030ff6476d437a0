#pragma once
#include "engine/draw/Material.h"

#include <array>

/// One draw call for neighbours with several textures: a font's and seven more. Their materials have plain shaders, as
/// nearly all have that show the interface. Where the processor draws, calls are cheap and textures dear: there each
/// texture has a call of its own.
class MixedCall {
public:
    /// For counting calls: from now on it mixes everywhere.
    static void MixAlways(bool on = true);

    /// Whether calls are dear here.
    static bool IsMixing();

    /// Begins a new one. What it shows has a number, which its vertices have too.
    void Begin(const Material& first, size_t number);
    /// False, with no change, if that one needs a call of its own.
    bool Add(const Material& next, size_t number);
    /// For drawing: makes the shader current that shows all of them. areWhite: all their vertices are.
    bool Use(const Matrix4& viewProjection, bool areWhite);

private:
    const Material* only = nullptr;                   // as long as all show the same
    std::array<std::shared_ptr<Texture>, 8> textures; // the font's first
    std::array<float, 8> numbers{};
    size_t count = 0;
    bool isPlain = false;
    Material mixed{"Mixed"}, untinted{"Untinted"};
};
