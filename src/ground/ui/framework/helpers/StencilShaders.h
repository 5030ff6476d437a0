#pragma once
#include "engine/Component.h"
#include "ground/core/NamedEnum.h"

class MyUIStencilMask;

/// Clips a preview model to a mask, by switching its materials to the stencil versions of their shaders.
class UIModelViewer : public Component {
public:
    Ref<MyUIStencilMask> stencilMask;
    void ReplaceShaders(); // call it whenever the model has been built
    void NameFields(Fields& f) override;
};

/// When it starts, switches the material of the renderer on its object to the stencil version of a shader.
class ShaderToStancilShader : public Component {
public:
    NAMED_MEMBER_ENUM(Type, int, None, BlendVertexColor, BlendVertexETC1) // saved in templates, but has no effect here
    std::string _shaderName;
    Type _type = Type::None;
    int _stencilValue = 0;

    void NameFields(Fields& f) override;
    void OnStart() override;
};
