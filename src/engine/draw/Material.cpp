#include "engine/draw/Material.h"

#include "engine/Json.h"
#include "engine/Resources.h"
#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>

const ResourceKind Material::Kind{"material", {".material"}, [](const ResourceFile& file) {
    auto material = FromJson(Json::Parse(file.bytes));
    material->name = file.name;
    return material;
}};

std::shared_ptr<Material> Material::FromJson(const Json& json) {
    auto material = std::make_shared<Material>(json["shader"].AsText());
    material->SetRenderQueue(json["queue"].AsInt(-1));
    for (const auto& [key, value] : json.Members()) {
        if (!key.starts_with('_')) continue;
        const auto part = [&](int i) { return value[i].AsFloat(i == 3 ? 1 : 0); };
        if (value.IsText()) material->SetTexture(key, Resources::Load<Texture>(value.AsText()));
        else if (value.IsList()) material->SetColor(key, {part(0), part(1), part(2), part(3)});
        else material->SetFloat(key, value.AsFloat());
    }
    return material;
}

Material::Material(std::string_view shaderName, std::shared_ptr<Texture> mainTexture)
    : shader(::Shader::Find(shaderName)) {
    if (mainTexture) SetMainTexture(std::move(mainTexture));
}

const ShaderValue* Material::Get(std::string_view property) const {
    for (const auto& [key, value] : values)
        if (key == property) return &value;
    return shader ? shader->Default(property) : nullptr;
}

void Material::Set(std::string_view property, ShaderValue value) {
    const auto present = std::ranges::find(values, property, &std::pair<std::string, ShaderValue>::first);
    if (present != values.end()) present->second = std::move(value);
    else values.emplace_back(property, std::move(value));
}

template <class T>
static T ValueOr(const ShaderValue* value, T fallback) {
    const T* found = value ? std::get_if<T>(value) : nullptr;
    return found ? *found : fallback;
}

Color Material::GetColor(std::string_view property) const { return ValueOr(Get(property), Color{}); }
float Material::GetFloat(std::string_view property) const { return ValueOr(Get(property), 0.f); }
std::shared_ptr<Texture> Material::GetTexture(std::string_view property) const {
    return ValueOr(Get(property), std::shared_ptr<Texture>());
}

bool Material::LooksLike(const Material& other) const {
    const auto same = [](const auto& a, const auto& b) {
        const auto equals = [&]<class T>(const T& value) {
            if constexpr (std::equality_comparable<T>) return value == std::get<T>(b.second);
            else return std::memcmp(&value, &std::get<T>(b.second), sizeof value) == 0;
        };
        return a.first == b.first && a.second.index() == b.second.index() && std::visit(equals, a.second);
    };
    return shader == other.shader && std::ranges::equal(values, other.values, same);
}

bool Material::Use(const Matrix4& viewProjection) const {
    if (!shader || !shader->Use(viewProjection, GetInt("_Stencil"))) return false;
    for (const ::Shader::Uniform& uniform : shader->Uniforms()) {
        const ShaderValue* value = Get(uniform.name);
        if (!value || value->index() != uniform.initial.index()) value = &uniform.initial;
        if (const auto* number = std::get_if<float>(value)) {
            glUniform1f(uniform.location, *number);
        } else if (const auto* matrix = std::get_if<Matrix4>(value)) {
            glUniformMatrix4fv(uniform.location, 1, GL_TRUE, &matrix->m[0][0]);
        } else if (const auto* color = std::get_if<Color>(value)) {
            if (uniform.type == GL_FLOAT_VEC4) glUniform4fv(uniform.location, 1, &color->r);
            else if (uniform.type == GL_FLOAT_VEC3) glUniform3fv(uniform.location, 1, &color->r);
            else if (uniform.type == GL_FLOAT_VEC2) glUniform2fv(uniform.location, 1, &color->r);
        } else if (const auto* texture = std::get_if<std::shared_ptr<Texture>>(value)) {
            glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(uniform.textureUnit));
            (*texture ? *texture : Texture::White())->Bind();
        }
    }
    return true;
}
