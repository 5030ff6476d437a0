#include "engine/draw/ScreenPixels.h"

#include "engine/draw/Screen.h"

#include <GLES3/gl3.h>

static GLuint framebuffer, buffers[2]; // they stay, as the window does
static int width, height;

unsigned ScreenPixels::Framebuffer() {
    if (framebuffer && width == Screen::Width() && height == Screen::Height()) return framebuffer;
    width = Screen::Width();
    height = Screen::Height();
    if (!framebuffer) {
        glGenFramebuffers(1, &framebuffer);
        glGenRenderbuffers(2, buffers);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    const auto attach = [&](GLuint buffer, GLenum format, GLenum place) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorage(GL_RENDERBUFFER, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(buffers[0], GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(buffers[1], GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
    return framebuffer;
}

void ScreenPixels::Show() {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, Framebuffer());
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}
