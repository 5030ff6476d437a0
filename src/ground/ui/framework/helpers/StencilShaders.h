#pragma once
#include "engine/Component.h"
#include "ground/core/NamedEnum.h"

class MyUIStencilMask;

/// Keeps a preview model inside a mask, by putting its materials on their shaders' stencil twins.
class UIModelViewer : public Component {
public:
    Ref<MyUIStencilMask> stencilMask;
    void ReplaceShaders(); // whenever the model has been built
    void NameFields(Fields& f) override;
};

/// The same for its object's one renderer, at its start.
class ShaderToStancilShader : public Component {
public:
    NAMED_MEMBER_ENUM(Type, int, None, BlendVertexColor, BlendVertexETC1) // our shaders need no keywords for either
    std::string _shaderName;
    Type _type = Type::None;
    int _stencilValue = 0;

    void NameFields(Fields& f) override;
    void OnStart() override;
};
