#pragma once
#include "game/character/model/components/ColorSaver.h"

#include <optional>

class Material;
struct GlobalMobData;

/// The two colours in a dye's record.
struct Dye {
    Color diffuse, shadow;

    /// A colour id is a costume's colour code plus this number. Code 0 means no dye.
    static constexpr int NoCostumeDye = 28500;
    /// Reads a dye's record. Empty if `record` is null. If its text doesn't look like "255,0,0/0,0,255", also logs an
    /// error.
    static std::optional<Dye> Of(const GlobalMobData* record);
    /// Sets the values that the shaders for dyed and normal materials use. The caller must set the shader itself.
    static void Write(Material& material, const std::optional<Dye>& dye, const ColorSaverData& range, float outline);
};
