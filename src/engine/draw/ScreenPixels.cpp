#include "engine/draw/ScreenPixels.h"

#include "engine/draw/Material.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Screen.h"
#include "engine/draw/SoftwareRendering.h"
#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <SDL.h>

/// Never freed: these buffers live as long as the window.
static struct {
    GLuint framebuffer = 0, color = 0, depthAndStencil = 0;
    int width = 0, height = 0;
} screenBuffers;

/// Replaces them in frames without a stencil.
static auto& colorsOnly = *new std::shared_ptr<RenderTexture>;
static bool haveStencil = true;

void ScreenPixels::NeedStencil(bool on) {
    haveStencil = on || !SoftwareRendering::HasFastPath() || MixedCall::IsMixing();
}
bool ScreenPixels::HaveStencil() { return haveStencil; }

bool ScreenPixels::AreInMemory() { return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen"; }

/// With software rendering, a copy is expensive, and a window keeps its pixels after they were shown. But it always has
/// a stencil, so frames without one are drawn elsewhere.
static bool AreTheWindowsOwn() { return haveStencil && SoftwareRendering::IsOn() && !ScreenPixels::AreInMemory(); }

static unsigned FramebufferOfColors() {
    const int width = Screen::Width(), height = Screen::Height();
    if (!colorsOnly || colorsOnly->Width() != width || colorsOnly->Height() != height) {
        colorsOnly = std::make_shared<RenderTexture>(width, height, false);
        colorsOnly->smooth = false;
    }
    return colorsOnly->Framebuffer();
}

unsigned ScreenPixels::Framebuffer() {
    if (AreTheWindowsOwn()) return 0;
    if (!haveStencil) return FramebufferOfColors();
    auto& [framebuffer, color, depthAndStencil, width, height] = screenBuffers;
    if (framebuffer && width == Screen::Width() && height == Screen::Height()) return framebuffer;
    width = Screen::Width();
    height = Screen::Height();
    if (!framebuffer) {
        glGenFramebuffers(1, &framebuffer);
        glGenRenderbuffers(1, &color);
        glGenRenderbuffers(1, &depthAndStencil);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    const auto attach = [](GLuint buffer, GLenum format, GLenum place) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorage(GL_RENDERBUFFER, format, screenBuffers.width, screenBuffers.height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(depthAndStencil, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
    return framebuffer;
}

/// Much faster than glBlitFramebuffer with software rendering.
static void DrawInWindow() {
    constexpr float corners[] = {0, 0, 1, 0, 1, 1, 0, 1}; // of the window and of the texture
    if (!Material("Untinted", colorsOnly).Use(Matrix4::Placement({-1, -1, 0}, {}, {2, 2, 1}))) return;
    glDisable(GL_BLEND);
    glBindFramebuffer(GL_FRAMEBUFFER, 0);
    glViewport(0, 0, colorsOnly->Width(), colorsOnly->Height());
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
    if (!haveStencil) return DrawInWindow();
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    const int width = screenBuffers.width, height = screenBuffers.height;
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}
