#include "engine/draw/Shader.h"

#include "engine/Format.h"
#include "engine/Log.h"
#include "engine/device/AppFolders.h"
#include "engine/device/Files.h"
#include "engine/draw/SoftwareRendering.h"
#include "engine/draw/Texture.h"
#include "engine/models/ModelColors.h"

#include <GLES3/gl3.h>
#include <mutex>
#include <set>
#include <sstream>

namespace {

// Vertices are in world space already, as one call draws several objects.
constexpr const char* vertexCode = R"(#version 300 es
uniform mat4 viewProjection;
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in float vertexPicture; // the number of its texture, if a draw call has several
out vec4 color;
out vec2 swappedUv; // see SoftwareRendering
flat out float picture;
void main() {
    swappedUv = vertexUv.yx;
    color = vertexColor;
    picture = vertexPicture;
    gl_Position = viewProjection * vec4(vertexPosition, 1);
}
)";
// Each vertex follows up to four bones; a rigid mesh has one. The rim (outline) is an enlarged copy of the mesh. It
// lies farther back, so that it shows around the figure and its limbs but not around each lock of hair.
constexpr const char* modelVertexCode = R"(#version 300 es
uniform mat4 viewProjection;
uniform float _Outline;
layout(std140) uniform Pose { mat3x4 bones[256]; vec4 depths[128]; }; // depths: one for each copy
layout(std140) uniform Colors { vec4 colors[1024]; }; // those of one copy are next to each other
layout(location = 0) in vec3 vertexPosition;
layout(location = 1) in vec2 vertexUv;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec3 vertexNormal;
layout(location = 4) in vec4 vertexBones;
layout(location = 5) in vec4 vertexWeights;
// The mesh's vertices and bones; how far the rim is moved back, in its widths, and at most.
layout(location = 6) in vec4 counts;
out vec2 swappedUv;
out vec4 color;
out float light; // negative where it is dark; nearly linear within a triangle
flat out float outline;
void TakeColors();
void main() {
    outline = gl_VertexID < int(counts.x) ? 0.0 : 1.0;
    TakeColors();
    int first = gl_InstanceID * int(counts.y);
    mat3x4 pose = bones[first + int(vertexBones.x)] * vertexWeights.x;
    if (vertexWeights.x < 1.0)
        for (int i = 1; i < 4; i++) pose += bones[first + int(vertexBones[i])] * vertexWeights[i];
    swappedUv = vertexUv.yx;
    color = vertexColor;
    vec3 normal = vec4(vertexNormal, 0) * pose;
    normal /= max(length(normal), 1e-6);
    light = dot(normal, vec3(0.24, 0.56, -0.79));
    gl_Position = viewProjection * vec4(vec4(vertexPosition, 1) * pose + normal * (outline * _Outline * 2.75), 1);
    float perLength = length(vec3(viewProjection[0].z, viewProjection[1].z, viewProjection[2].z));
    vec4 depth = depths[gl_InstanceID];
    gl_Position.xy += gl_Position.w * depth.zw;
    float back = min(outline * _Outline * counts.z * perLength * depth.x, counts.w);
    gl_Position.z = gl_Position.z * depth.x + back + gl_Position.w * depth.y;
}
)";
constexpr const char* modelFragmentStart = R"(in float light;
flat in float outline;
in vec3 tint;
flat in vec3 glow;
float Light() { return smoothstep(-0.02, 0.1, light); }
#line 1
)";
constexpr const char* fullPrecision = "#version 300 es\nprecision highp float;\nprecision highp sampler2D;\n";
constexpr const char* lessPrecision = "#version 300 es\nprecision mediump float;\n";
constexpr const char* fragmentStart = R"(in vec4 color;
in highp vec2 swappedUv;
#define uv swappedUv.yx
out vec4 pixel;
#line 1
)";
constexpr const char* fragmentEnd = "\nvoid main() { pixel = Shade(); }\n";

std::map<std::string, std::unique_ptr<Shader>, std::less<>>& Known() {
    static auto& known = *new std::map<std::string, std::unique_ptr<Shader>, std::less<>>;
    return known;
}

/// Code that passes each copy's own colours to the fragment shader. A plain figure only needs `tint` and `glow`, so
/// they are separate.
std::string ColorCode(bool forVertices) {
    std::string declared, taken;
    for (size_t i = 0; i < std::size(ModelColors); i++) {
        declared += Format("flat {0} vec4 {1};\n", forVertices ? "out" : "in", ModelColors[i]);
        taken += Format("    {0} = colors[gl_InstanceID * {1} + {2}];\n", ModelColors[i], std::size(ModelColors), i);
    }
    if (!forVertices) return declared;
    return declared + "out vec3 tint;\nflat out vec3 glow;\nvoid TakeColors() {\n" + taken + R"(
    tint = vertexColor.rgb * _Color.rgb * (1.0 - outline);
    glow = mix(_Flash.rgb, _OutlineColor.rgb, outline);
}
)";
}

GLuint Stage(GLenum kind, const std::string& code, const std::string& name) {
    const GLuint stage = glCreateShader(kind);
    const char* text = code.c_str();
    glShaderSource(stage, 1, &text, nullptr);
    glCompileShader(stage);
    char report[1024] = "";
    glGetShaderInfoLog(stage, sizeof report, nullptr, report);
    if (*report) PlatformLog::Error("Shader " + name + ": " + report);
    return stage;
}

} // namespace

const Shader* Shader::Find(std::string_view name) {
    static std::recursive_mutex lock; // files loaded in the background create materials, too
    std::lock_guard guard(lock);
    if (const auto found = Known().find(name); found != Known().end()) return found->second.get();
    if (name.find("..") != name.npos) return nullptr; // the name may come from a downloaded material
    const std::string file = "Shaders/" + std::string(name) + ".glsl",
                      text = ReadFile(AppFolders::Assets() + "/" + file);
    if (text.empty()) return nullptr;
    static std::set<std::string> reading;
    if (!reading.insert(file).second) return PlatformLog::Error(file + " is like itself"), nullptr;
    std::unique_ptr<Shader> shader(new Shader);
    shader->Read(text);
    reading.erase(file);
    shader->name = name;
    return Known().emplace(name, std::move(shader)).first->second.get();
}

void Shader::Read(std::string_view text) {
    std::string own;
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line); own += '\n') {
        std::istringstream words(line);
        std::string start, what, value;
        words >> start >> what >> value;
        if (start != "#pragma") {
            own += line;
        } else if (what == "like") {
            if (const Shader* other = Find(value)) {
                *this = *other;
                program = 0;
                compiled = false;
            } else {
                PlatformLog::Error("There is no shader " + value);
            }
        } else if (what == "blend") {
            blend = value == "none"            ? Blend::None
                    : value == "add"           ? Blend::Add
                    : value == "premultiplied" ? Blend::Premultiplied
                                               : Blend::Alpha;
        } else if (what == "model") {
            forModels = true;
        } else if (what == "queue") {
            queue = std::atoi(value.c_str());
        } else if (what == "stencil") {
            stencil = value == "write" ? Stencil::Write : value == "equal" ? Stencil::Equal : Stencil::Off;
        } else if (what == "default") {
            float r = 0;
            Color color{0, 0, 0, 0};
            words >> r;
            // replaces the default of the shader that this one is "like"
            std::erase_if(defaults, [&](const auto& each) { return each.first == value; });
            if (words >> color.g >> color.b >> color.a) {
                color.r = r;
                defaults.emplace_back(value, color);
            } else {
                defaults.emplace_back(value, r);
            }
        }
    }
    if (own.find_first_not_of(" \n") != own.npos) code = own;
}

const ShaderValue* Shader::Default(std::string_view property) const {
    const auto found = std::ranges::find(defaults, property, &std::pair<std::string, ShaderValue>::first);
    return found != defaults.end() ? &found->second : nullptr;
}

void Shader::Compile() const {
    compiled = true;
    uniforms.clear();
    const GLuint made = glCreateProgram();
    const std::string fragmentCode = std::string(SoftwareRendering::IsOn() ? fullPrecision : lessPrecision) +
                                     fragmentStart + (forModels ? ColorCode(false) + modelFragmentStart + code : code) +
                                     fragmentEnd;
    for (const GLuint stage :
         {Stage(GL_VERTEX_SHADER, forModels ? modelVertexCode + ColorCode(true) : vertexCode, name),
          Stage(GL_FRAGMENT_SHADER, fragmentCode, name)}) {
        glAttachShader(made, stage);
        glDeleteShader(stage);
    }
    glLinkProgram(made);
    GLint good = 0, count = 0;
    glGetProgramiv(made, GL_LINK_STATUS, &good);
    if (!good) {
        char report[1024] = "";
        glGetProgramInfoLog(made, sizeof report, nullptr, report);
        PlatformLog::Error("Shader " + name + " can't be linked: " + report);
        return glDeleteProgram(made);
    }

    program = made;
    glUseProgram(program);
    if (forModels) glUniformBlockBinding(program, glGetUniformBlockIndex(program, "Colors"), 1);
    glGetProgramiv(program, GL_ACTIVE_UNIFORMS, &count);
    int textures = 0;
    for (GLuint i = 0; i < static_cast<GLuint>(count); i++) {
        char uniformName[128];
        GLint size;
        GLenum type;
        glGetActiveUniform(program, i, sizeof uniformName, nullptr, &size, &type, uniformName);
        Uniform uniform{uniformName, glGetUniformLocation(program, uniformName), type, -1, 0.f};
        if (uniform.location < 0) continue; // uniforms in a buffer, such as the pose, have no location
        if (uniform.name == "viewProjection") {
            viewProjectionPlace = uniform.location;
            continue;
        }
        if (type == GL_SAMPLER_2D) {
            uniform.initial = Texture::White();
            uniform.textureUnit = textures++;
            glUniform1i(uniform.location, uniform.textureUnit);
        } else if (type == GL_FLOAT_MAT4) {
            uniform.initial = Matrix4{};
        } else if (type != GL_FLOAT) {
            uniform.initial = Color{0, 0, 0, 0};
        }
        if (const ShaderValue* said = Default(uniform.name)) uniform.initial = *said;
        uniforms.push_back(std::move(uniform));
    }
}

bool Shader::Use(const Matrix4& viewProjection, int stencilValue) const {
    if (!compiled) Compile();
    if (!program) return false;
    glUseProgram(program);
    glUniformMatrix4fv(viewProjectionPlace, 1, GL_TRUE, &viewProjection.m[0][0]);

    // The target's own alpha always grows with what covers it, however colours are blended.
    const GLenum source = blend == Blend::Premultiplied ? GL_ONE : GL_SRC_ALPHA;
    const GLenum rest = blend == Blend::Add ? GL_ONE : GL_ONE_MINUS_SRC_ALPHA;
    (blend == Blend::None ? glDisable : glEnable)(GL_BLEND);
    glBlendFuncSeparate(source, rest, GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

    (stencil == Stencil::Off ? glDisable : glEnable)(GL_STENCIL_TEST);
    glStencilFunc(stencil == Stencil::Write ? GL_ALWAYS : GL_EQUAL, stencilValue, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, stencil == Stencil::Write ? GL_REPLACE : GL_KEEP);
    return true;
}
