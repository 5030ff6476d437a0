#include "engine/draw/SoftwareRendering.h"

#include <GLES3/gl3.h>

bool SoftwareRendering::IsOn() {
    static const bool does = [] {
        const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
        return name && std::string_view(name).find("llvmpipe") != std::string_view::npos;
    }();
    return does;
}
