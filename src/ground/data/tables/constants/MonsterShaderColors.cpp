/*
 * Finds a material's tints by comparing its shader's name with the value of each row. A material
 * without a shader matches no row.
 */
#include "ground/data/tables/constants/MonsterShaderColors.h"

#include "engine/draw/Material.h"

namespace Constants {

DEFINE_ENUM(MonsterShaderColors, MONSTER_SHADER_COLORS)

const MonsterShaderColors* GetMonsterShaderColors(const Material& material) {
    for (const MonsterShaderColors& colors : MonsterShaderColors::Rows())
        if (material.shader && material.shader->Name() == colors.Value) return &colors;
    return nullptr;
}

} // namespace Constants
