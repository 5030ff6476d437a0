/*
 * Chooses the shaders of a preview's materials from two settings, the dye and the stencil. Dyeable
 * materials get their shader from the dye, others keep theirs, and useStencil decides between the
 * plain and the prefixed variant. The setting is remembered, so parts built later follow it too.
 */
#include "game/character/model/Dye.h"
#include "game/character/model/preview/UICharacterBuildData.h"

const Shader* UICharacterBuildData::GetShader(const std::string& name) {
    // A failed search leaves null in the map, so the next call searches again.
    const Shader*& shader = shaderDic[name];
    return shader ? shader : shader = Shader::Find(name);
}

void UICharacterBuildData::ChangeColorOfParts(const Slot& part, int colorID) {
    if (!part) return;
    const GlobalMobData* record = CharacterGenerator::RecordOf(colorID != Dye::NoCostumeDye ? colorID : 0);
    const std::optional<Dye> dye = Dye::Of(record);
    // A record that yields no dye leaves the part as it is.
    if (record && !dye) return;
    const std::string name = dye ? BodyPartInfo::dyeableShader2 : BodyPartInfo::dyeableShader;
    const Shader* shader = GetShader(useStencil ? stencilShaderPrefix + name : name);
    for (const auto& [material, range] : part->dyeableMaterialList) {
        material->shader = shader;
        Dye::Write(*material, dye, range, outlineWidth);
        if (useStencil) material->SetInt(stencilProp, StencilValue);
    }
}

void UICharacterBuildData::ToggleStencilling(const Materials& materials) {
    const std::string prefix = stencilShaderPrefix;
    for (const auto& material : materials) {
        if (!material || !material->shader) continue;
        const std::string& name = material->shader->Name();
        if (name.starts_with(prefix) == useStencil) continue;
        // The prefix is added or cut off: "Orvane/BasicOutline" becomes
        // "Orvane/Stencil/Orvane/BasicOutline" and back. Without such a variant the material keeps
        // its shader.
        const Shader* other = GetShader(useStencil ? prefix + name : name.substr(prefix.size()));
        if (!other) continue;
        material->shader = other;
        if (useStencil) material->SetInt(stencilProp, StencilValue);
    }
}

void UICharacterBuildData::SetUseStencil(bool value) {
    useStencil = value;
    for (const BodyPartInfo* part : BodyParts())
        if (part->Type != PartType::Weapon) ToggleStencilling(part->materialList);
}
