#pragma once
#include "engine/Ref.h"
#include "engine/draw/Shader.h"

struct ResourceKind;

/// A shader with values for its uniforms, by name. Renderers that share a material can be drawn in one call. A copy is
/// independent of the original.
class Material : public Mortal {
public:
    /// From a .material file: {"shader": "Sprite", "queue": 3000, "_MainTex": "Logo/Company", "_Color": [1, 1, 1, 1]}
    static const ResourceKind Kind;
    static std::shared_ptr<Material> FromJson(const class Json& json); // from the content of a .material file

    explicit Material(const Shader* shader) : shader(shader) {}
    explicit Material(std::string_view shaderName, std::shared_ptr<Texture> mainTexture = nullptr);

    std::string name;
    const ::Shader* shader; // can be replaced, which keeps the values; if null, nothing is drawn

    // A value that was never set is the shader's default. SetColor also sets vectors.
    void SetColor(std::string_view property, Color value) { Set(property, value); }
    void SetFloat(std::string_view property, float value) { Set(property, value); }
    void SetInt(std::string_view property, int value) { Set(property, static_cast<float>(value)); }
    void SetTexture(std::string_view property, std::shared_ptr<Texture> value) { Set(property, std::move(value)); }
    Color GetColor(std::string_view property) const;
    float GetFloat(std::string_view property) const;
    int GetInt(std::string_view property) const { return static_cast<int>(GetFloat(property)); }
    std::shared_ptr<Texture> GetTexture(std::string_view property) const;

    std::shared_ptr<Texture> MainTexture() const { return GetTexture("_MainTex"); }
    void SetMainTexture(std::shared_ptr<Texture> texture) { SetTexture("_MainTex", std::move(texture)); }

    /// Materials with a lower queue are drawn first.
    int RenderQueue() const { return queue >= 0 ? queue : shader ? shader->Queue() : 0; }
    void SetRenderQueue(int newQueue) { queue = newQueue; } // -1: the shader's queue

    /// For drawing: activates the material; false if it can't be drawn.
    bool Use(const Matrix4& viewProjection) const;
    bool LooksLike(const Material& other) const;

private:
    void Set(std::string_view property, ShaderValue value);
    const ShaderValue* Get(std::string_view property) const;
    std::vector<std::pair<std::string, ShaderValue>> values;
    int queue = -1;
};
