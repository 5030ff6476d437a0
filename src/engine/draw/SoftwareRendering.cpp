#include "engine/draw/SoftwareRendering.h"

#include <GLES2/gl2ext.h>
#include <GLES3/gl3.h>

static bool Says(GLenum name, std::string_view part) {
    const auto* text = reinterpret_cast<const char*>(glGetString(name));
    return text && std::string_view(text).find(part) != std::string_view::npos;
}

bool SoftwareRendering::IsOn() {
    static const bool isOn = Says(GL_RENDERER, "llvmpipe");
    return isOn;
}

bool SoftwareRendering::HasFastPath() {
#ifdef __SSE2__ // other processors have no fast path
    static const bool has = IsOn() && (Says(GL_VERSION, "Mesa 22.3.") || Says(GL_VERSION, "Mesa 25.0."));
    return has;
#else
    return false;
#endif
}

void SoftwareRendering::AllocateColors(int width, int height) {
    if (!HasFastPath()) return glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAX_LEVEL, 0); // otherwise the driver allocates memory for mipmaps, too
    glTexImage2D(GL_TEXTURE_2D, 0, GL_BGRA_EXT, width, height, 0, GL_BGRA_EXT, GL_UNSIGNED_BYTE, nullptr);
}

void SoftwareRendering::UploadColors(int firstRow, int width, int rows, const unsigned char* pixels) {
    const auto upload = [&](GLenum order, const void* from) {
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, firstRow, width, rows, order, GL_UNSIGNED_BYTE, from);
    };
    if (!HasFastPath()) return upload(GL_RGBA, pixels);
    static auto& blueFirst = *new std::vector<Color32>; // the pixels with blue first; static to reuse its memory
    blueFirst.resize(static_cast<size_t>(width) * static_cast<size_t>(rows));
    std::memcpy(blueFirst.data(), pixels, blueFirst.size() * sizeof(Color32));
    for (Color32& each : blueFirst) std::swap(each.r, each.b);
    upload(GL_BGRA_EXT, blueFirst.data());
}

Matrix4 SoftwareRendering::WidenViewport(const Rect& pixels, const Matrix4& viewProjection) {
    constexpr int longest = 16384;
    const int width = static_cast<int>(pixels.width), height = static_cast<int>(pixels.height);
    // odd, so that the viewport grows by whole pixels on each side
    const int times = (longest / std::max({width, height, 1}) - 1) | 1;
    glViewport(static_cast<int>(pixels.x) - times / 2 * width, static_cast<int>(pixels.y) - times / 2 * height,
               times * width, times * height);
    const float scale = 1 / static_cast<float>(times);
    return Matrix4::Placement({}, {}, {scale, scale, 1}) * viewProjection;
}
