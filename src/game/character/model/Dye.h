#pragma once
#include "game/character/model/components/ColorSaver.h"

#include <optional>

class Material;
struct GlobalMobData;

/// The two colours of a dye's record.
struct Dye {
    Color diffuse, shadow;

    /// Colour ids are a costume's colour code plus this; the code 0 is no dye.
    static constexpr int NoCostumeDye = 28500;
    /// None without a record, and, with an error, for a text that isn't like "255,0,0/0,0,255".
    static std::optional<Dye> Of(const GlobalMobData* record);
    /// Writes what the shaders of dyed or of plain materials read; choosing the shader is the caller's.
    static void Write(Material& material, const std::optional<Dye>& dye, const ColorSaverData& range, float outline);
};
