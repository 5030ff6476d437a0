#pragma once
#include "engine/Vector.h"

#include <memory>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class Texture;

/// A value that a material passes to its shader by name.
using ShaderValue = std::variant<float, Color, Matrix4, std::shared_ptr<Texture>>;

/// How pixels are coloured and blended. Each shader is a file below assets/Shaders: GLSL that declares its uniforms and
/// `vec4 Shade()`, which reads the vertex's `uv` and `color`. Lines above that set the rest:
///     #pragma like Sprite         starts as a copy of another shader
///     #pragma blend add           none, alpha (the default), premultiplied or add
///     #pragma queue 3000          lower ones are drawn first; the default is 3000
///     #pragma stencil equal       write: sets it to the material's "_Stencil"; equal: draws only where it is that
///     #pragma default _Color 1 1 1 1    for materials without that value; textures are white, all else is 0
///     #pragma model               for a ModelRenderer: there are also `outline` (1 on the rim) and `Light()` (0 to 1)
class Shader {
public:
    /// The shader of that name, which is never destroyed; null if there is none.
    static const Shader* Find(std::string_view name);

    const std::string& Name() const { return name; }
    int Queue() const { return queue; }
    bool IsOpaque() const { return blend == Blend::None; }
    bool HasStencil() const { return stencil != Stencil::Off; }
    bool IsForModels() const { return forModels; }
    const ShaderValue* Default(std::string_view property) const; // null if the shader's file sets no default

    /// For drawing: activates the shader; false if it doesn't compile.
    bool Use(const Matrix4& viewProjection, int stencil) const;
    struct Uniform {
        std::string name;
        int location;
        unsigned type;
        int textureUnit;
        ShaderValue initial;
    };
    const std::vector<Uniform>& Uniforms() const { return uniforms; }

private:
    Shader() = default;
    void Read(std::string_view text);
    void Compile() const;
    enum class Blend : unsigned char { None, Alpha, Premultiplied, Add };
    enum class Stencil : unsigned char { Off, Write, Equal };

    std::string name, code;
    std::vector<std::pair<std::string, ShaderValue>> defaults;
    int queue = 3000;
    bool forModels = false;
    Blend blend = Blend::Alpha;
    Stencil stencil = Stencil::Off;
    mutable unsigned program = 0;
    mutable bool compiled = false;
    mutable int viewProjectionPlace = -1;
    mutable std::vector<Uniform> uniforms;
};
