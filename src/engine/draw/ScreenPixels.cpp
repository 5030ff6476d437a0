#include "engine/draw/ScreenPixels.h"

#include "engine/Clock.h"
#include "engine/PerRun.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ShaderDetail.h"

#include <GLES3/gl3.h>

namespace {

constexpr int samples = 4; // what any phone can do

/// It stays, as the window does.
struct Buffer {
    GLuint framebuffer = 0, color = 0, depthAndStencil = 0;
    int width = 0, height = 0;

    GLuint Fit(int sampleCount) {
        if (framebuffer && width == Screen::Width() && height == Screen::Height()) return framebuffer;
        width = Screen::Width();
        height = Screen::Height();
        if (!framebuffer) {
            glGenFramebuffers(1, &framebuffer);
            glGenRenderbuffers(1, &color);
            glGenRenderbuffers(1, &depthAndStencil);
        }
        glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
        const auto attach = [&](GLuint buffer, GLenum format, GLenum place) {
            glBindRenderbuffer(GL_RENDERBUFFER, buffer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, sampleCount, format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
        };
        attach(color, GL_RGBA8, GL_COLOR_ATTACHMENT0);
        attach(depthAndStencil, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
        return framebuffer;
    }
};
Buffer smooth, flat;
PerRun<int> flatInFrame(-1);

bool IsFlat() {
    return *flatInFrame == Clock::FrameCount() || *ShaderDetail::Maximum < ShaderDetail::WithRims;
}

void Copy(GLuint from, GLuint to) {
    glBindFramebuffer(GL_READ_FRAMEBUFFER, from);
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, to);
    glBlitFramebuffer(0, 0, flat.width, flat.height, 0, 0, flat.width, flat.height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
}

} // namespace

unsigned ScreenPixels::Framebuffer() {
    return IsFlat() ? flat.Fit(0) : smooth.Fit(samples);
}

unsigned ScreenPixels::Flat() {
    if (IsFlat()) return flat.Fit(0);
    const GLuint from = smooth.Fit(samples), to = flat.Fit(0);
    Copy(from, to);
    *flatInFrame = Clock::FrameCount();
    return to;
}

void ScreenPixels::Show() { Copy(Flat(), 0); }
