#pragma once
#include "engine/Vector.h"
#include "ground/core/EnumBaseType.h"

class Material;

#define MONSTER_SHADER_COLORS(ROW) \
    ROW(OrvaneOutlineShader, {0, "Orvane/BasicOutline"}, {255, 255, 255}, {150, 150, 150}, {0.075f, 0.075f, 0.075f}) \
    ROW(OrvaneAlphaShader, {1, "Custom/OrvaneAlphaShader"}, {255, 255, 255, 130}, {150, 150, 150, 130}, {0, 0, 0})

namespace Constants {

enum class MonsterShaderColorType : int { Default = 0, OnLocked = 1, OnHit = 2 };

/// The tints of a monster's material. The value is the name of the shader that uses them.
struct MonsterShaderColors : EnumBaseType<MonsterShaderColors, uint8_t> {
    Color32 mainColor_Original;
    Color32 mainColor_OnLocked; // when targeted by the player
    Color mainColor_OnHit;
    ENUM_ROWS(MonsterShaderColors, MONSTER_SHADER_COLORS)
};

/// Null if the material uses another shader.
const MonsterShaderColors* GetMonsterShaderColors(const Material& material);

} // namespace Constants
