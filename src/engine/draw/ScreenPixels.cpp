#include "engine/draw/ScreenPixels.h"

#include "engine/draw/Screen.h"
#include "engine/draw/SoftwareRendering.h"

#include <GLES3/gl3.h>
#include <SDL.h>

/// They stay, as the window does.
static struct {
    GLuint framebuffer = 0, color = 0, depthAndStencil = 0;
    int width = 0, height = 0;
} screenBuffers;

bool ScreenPixels::AreInMemory() { return std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen"; }

/// Where the processor draws, a copy is dear, and a window still has its pixels after they were shown.
static bool AreTheWindowsOwn() { return SoftwareRendering::IsOn() && !ScreenPixels::AreInMemory(); }

unsigned ScreenPixels::Framebuffer() {
    if (AreTheWindowsOwn()) return 0;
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

void ScreenPixels::Show() {
    if (AreTheWindowsOwn()) return;
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    const int width = screenBuffers.width, height = screenBuffers.height;
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}
