#include "engine/draw/ScreenPixels.h"

#include "engine/draw/Material.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SoftwareRendering.h"
#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <SDL.h>

/// Two buffers, without and with a stencil. Never freed: they live as long as the window.
static auto& screenBuffers = *new std::array<std::shared_ptr<RenderTexture>, 2>;
static bool haveStencil = true;

void ScreenPixels::NeedStencil(bool on) {
    haveStencil = on || !SoftwareRendering::HasFastPath() || MixedCall::IsMixing();
}
bool ScreenPixels::HaveStencil() { return haveStencil; }

bool ScreenPixels::AreInMemory() { return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen"; }

static bool FillTheWindow() { return Screen::InWindow().x == 0 && Screen::InWindow().y == 0; }

/// Whether cameras draw directly into the window. That is so with software rendering, as copying is expensive there and
/// a window keeps its pixels after they were shown. But the window only has a stencil if there is no fast path.
static bool AreTheWindowsOwn() {
    return SoftwareRendering::IsOn() && !ScreenPixels::AreInMemory() &&
           haveStencil != SoftwareRendering::HasFastPath() && FillTheWindow();
}

unsigned ScreenPixels::Framebuffer() {
    if (AreTheWindowsOwn()) return 0;
    const int width = Screen::Width(), height = Screen::Height();
    std::shared_ptr<RenderTexture>& buffer = screenBuffers[haveStencil];
    if (!buffer || buffer->Width() != width || buffer->Height() != height) {
        buffer = std::make_shared<RenderTexture>(width, height, haveStencil);
        buffer->smooth = false;
    }
    return buffer->Framebuffer();
}

/// Copies the buffer by drawing it. On the fast path of software rendering, this takes a fraction of
/// glBlitFramebuffer's time.
static void DrawInWindow(const std::shared_ptr<RenderTexture>& buffer, int left, int bottom) {
    constexpr float corners[] = {0, 0, 1, 0, 1, 1, 0, 1}; // of the window and of the texture
    if (!Material("UntintedSolid", buffer).Use(Matrix4::Placement({-1, -1, 0}, {}, {2, 2, 1}))) return;
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(left, bottom, buffer->Width(), buffer->Height());
    glBindVertexArray(0);
    glBindBuffer(GL_ARRAY_BUFFER, 0);
    for (const GLuint attribute : {0u, 1u}) {
        glVertexAttribPointer(attribute, 2, GL_FLOAT, false, 0, corners);
        glEnableVertexAttribArray(attribute);
    }
    glDrawArrays(GL_TRIANGLE_FAN, 0, 4);
}

void ScreenPixels::Show() {
    if (AreTheWindowsOwn()) return;
    const unsigned framebuffer = Framebuffer();
    if (!FillTheWindow()) {
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glClearColor(0, 0, 0, 1);
        glClear(GL_COLOR_BUFFER_BIT);
    }
    const Rect game = Screen::InWindow();
    const auto left = static_cast<int>(game.x), bottom = static_cast<int>(game.y);
    const int width = Screen::Width(), height = Screen::Height();
    if (SoftwareRendering::HasFastPath()) return DrawInWindow(screenBuffers[haveStencil], left, bottom);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, framebuffer);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, left, bottom, left + width, bottom + height, GL_COLOR_BUFFER_BIT,
                      GL_NEAREST);
}
