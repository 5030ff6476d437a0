#include "engine/draw/BlurEffect.h"

#include "engine/Numbers.h"
#include "engine/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ScreenPixels.h"

#include <GLES3/gl3.h>

COMPONENT(BlurEffect);

void BlurEffect::OnEnable() {
    camera = Object().Get<Camera>();
    if (camera) camera->AfterDraw.Add(this, &BlurEffect::Blur);
}

void BlurEffect::OnDisable() {
    if (camera) camera->AfterDraw.Remove(this, &BlurEffect::Blur);
    halvings = {};
}

// Halves the picture a few times, then doubles it again, smoothly each time. That is close to a Gaussian blur, and
// needs no shader.
void BlurEffect::Blur() {
    struct Area {
        unsigned framebuffer;
        int x, y, width, height;
    };
    const Rect pixels = camera->PixelRect();
    std::array<Area, std::tuple_size_v<decltype(halvings)> + 1> areas;
    areas[0] = {camera->target ? camera->target->Framebuffer() : ScreenPixels::Framebuffer(), RoundToInt(pixels.x),
                RoundToInt(pixels.y), RoundToInt(pixels.width), RoundToInt(pixels.height)};
    for (size_t i = 0; i < halvings.size(); i++) {
        const int width = std::max(1, areas[i].width / 2), height = std::max(1, areas[i].height / 2);
        auto& half = halvings[i];
        if (!half || half->Width() != width || half->Height() != height)
            half = std::make_shared<RenderTexture>(width, height);
        areas[i + 1] = {half->Framebuffer(), 0, 0, width, height};
    }
    const auto copy = [](const Area& from, const Area& to) {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, from.framebuffer);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to.framebuffer);
        glBlitFramebuffer(from.x, from.y, from.x + from.width, from.y + from.height, to.x, to.y, to.x + to.width,
                          to.y + to.height, GL_COLOR_BUFFER_BIT, GL_LINEAR);
    };
    for (size_t i = 1; i < areas.size(); i++) copy(areas[i - 1], areas[i]);
    for (size_t i = areas.size() - 1; i > 0; i--) copy(areas[i], areas[i - 1]);
    glBindFramebuffer(GL_FRAMEBUFFER, areas[0].framebuffer);
}
