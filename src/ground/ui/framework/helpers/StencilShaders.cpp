#include "ground/ui/framework/helpers/StencilShaders.h"

#include "engine/Fields.h"
#include "engine/Format.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/models/ModelRenderer.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/ui/widgets/toolkit/StencilMasks.h"

COMPONENT(UIModelViewer);
COMPONENT(ShaderToStancilShader);

// Markers without behaviour, which templates may use.
class UIInputOnGUI : public Component {};
class CreateTextureFromRT : public Component {};
COMPONENT(UIInputOnGUI);
COMPONENT(CreateTextureFromRT);

static void Change(Material& material, const Shader* shader, int stencilValue) {
    material.shader = shader;
    material.SetInt("_Stencil", stencilValue);
}

void UIModelViewer::NameFields(Fields& f) { f("stencilMask", stencilMask); }

// Each renderer has its own material, which is destroyed with it, so there is nothing to clean up.
void UIModelViewer::ReplaceShaders() {
    const std::string prefix = "Orvane/Stencil/";
    for (const auto& material : CustomUtils::OwnMaterialsBelow(&Object(), false)) {
        if (!material->shader || material->shader->Name().starts_with(prefix)) continue;
        if (const Shader* twin = Shader::Find(prefix + material->shader->Name()))
            Change(*material, twin, stencilMask->stencilValue);
    }
}

void ShaderToStancilShader::NameFields(Fields& f) {
    f("_shaderName", _shaderName);
    f("_type", _type);
    f("_stencilValue", _stencilValue);
}

void ShaderToStancilShader::OnStart() {
    const auto flat = Object().Get<MeshRenderer>();
    const auto solid = Object().Get<ModelRenderer>();
    const auto material = flat ? flat->OwnMaterial() : solid ? solid->OwnMaterial() : nullptr;
    if (!material) return;
    if (const Shader* shader = Shader::Find(_shaderName)) Change(*material, shader, _stencilValue);
    else PlatformLog::Error(Format("{0} 쉐이더를 불러올 수 없습니다.", _shaderName));
}
