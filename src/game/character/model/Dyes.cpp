/*
 * Turns dye records into colours and writes them to a model's materials. A colour id leads through
 * DyePiece to its record, SetMaterialColor parses that and picks the shader, and Dye::Write sets
 * the values. The functions for the costume pieces are generated from the DYED_PIECES table, so a
 * new row there adds both of its functions and its call in SetCostumeColor.
 */
#include "game/character/model/CharacterGenerator.h"
#include "game/character/model/Dye.h"
#include "ground/core/Debugs.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "user/character/UserCharacterData.h"

#include <algorithm>
#include <cstdio>

std::optional<Dye> Dye::Of(const GlobalMobData* record) {
    if (!record) return {};
    unsigned c[6];
    // Four digits are read so that 1000 arrives whole and fails the range check below. A space in
    // the form also matches no space at all.
    const char* form = "%4u ,%4u ,%4u /%4u ,%4u ,%4u";
    const auto color = [&](int at) { return Color32{uint8_t(c[at]), uint8_t(c[at + 1]), uint8_t(c[at + 2]), 255}; };
    // The numbers are checked only once all six are filled. "300,0,0/0,0,255" parses but is
    // refused, as 300 wouldn't fit a byte.
    if (std::sscanf(record->ImageResource.c_str(), form, c, c + 1, c + 2, c + 3, c + 4, c + 5) == 6 &&
        std::ranges::max(c) <= 255)
        return Dye{color(0), color(3)};
    return Debugs::LogErrorFormat("Record {0} holds no dye.", record->No), std::nullopt;
}

void Dye::Write(Material& material, const std::optional<Dye>& dye, const ColorSaverData& range, float outline) {
    if (dye) {
        material.SetColor("_MaxColor", range.maxColor);
        material.SetColor("_MinColor", range.minColor);
        material.SetColor("_DiffuseColor", dye->diffuse);
        material.SetColor("_ShadowColor", dye->shadow);
    } else {
        material.SetColor("_Color", {});
    }
    material.SetColor("_OutlineColor", Color32{75, 0, 0, 255});
    material.SetFloat("_Outline", outline);
}

const Shader* CharacterGenerator::BasicOutlineShader() { return Shader::Find("Orvane/BasicOutline"); }
const Shader* CharacterGenerator::ColorizeAlpha2Shader() { return Shader::Find("Unlit/ColorizeAlpha2"); }

void CharacterGenerator::SetMaterialColor(const GlobalMobData* colorInfo, const Materials& targets,
                                          const ColorSaverData& colorSaverData) {
    const std::optional<Dye> dye = Dye::Of(colorInfo);
    for (const auto& each : targets) {
        // Other shaders are left alone. Since both results are among the two accepted shaders, a
        // material can be dyed again or undyed later.
        if (!each || (each->shader != BasicOutlineShader() && each->shader != ColorizeAlpha2Shader())) continue;
        each->shader = dye ? ColorizeAlpha2Shader() : BasicOutlineShader();
        Dye::Write(*each, dye, colorSaverData, 0.004f);
    }
}

static void DyePiece(int colorID, const Materials& materials, const ColorSaverData& range) {
    if (materials.empty()) return;
    // Code 0 gives the id 28500, which is looked up as 0. That has no record, so the dye is
    // removed.
    const GlobalMobData* record = CharacterGenerator::RecordOf(colorID != Dye::NoCostumeDye ? colorID : 0);
    CharacterGenerator::SetMaterialColor(record, materials, range);
}

void CharacterGenerator::SetHairColor(const UserCharacterData& dat, const Build& build, bool) {
    DyePiece(dat.Hair_colorID(), build->hairMaterials, build->hairColorSaverData);
}

// For Helmet, the first function tests Costume_HelmetID() and dyes with HelmetColorID(); the
// second uses ACostume_Helmet() and AHelmetColorID(). If the costume is 0, the materials stay as
// they are, and an existing dye isn't removed.
#define ROW(Piece, Costume, Color, materials, range)                                                            \
    void CharacterGenerator::Set##Piece##CostumeColor(const UserCharacterData& dat, const Build& build) {       \
        if (dat.Costume##ID() != 0) DyePiece(dat.Color##ID(), build->materials, build->range);                  \
    }                                                                                                           \
    void CharacterGenerator::SetAppear##Piece##CostumeColor(const UserCharacterData& dat, const Build& build) { \
        if (dat.A##Costume() != 0) DyePiece(dat.A##Color##ID(), build->materials, build->range);                \
    }
DYED_PIECES(ROW)
#undef ROW

void CharacterGenerator::SetCostumeColor(const UserCharacterData& dat, const Build& build) {
// Uses the same table again, but takes only the first column, to call each setter.
#define ROW(Piece, ...) Set##Piece##CostumeColor(dat, build);
    DYED_PIECES(ROW)
#undef ROW
}
