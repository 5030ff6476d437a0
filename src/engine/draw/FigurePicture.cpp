#include "engine/draw/FigurePicture.h"

#include "engine/draw/Material.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ScreenPixels.h"
#include "engine/draw/ShaderDetail.h"

#include <GLES3/gl3.h>

namespace {

constexpr int samplesOfFigures = 4; // what any phone can do

/// They stay, as the window does.
struct FigureBuffers {
    GLuint drawn = 0, drawnColor = 0, drawnDepth = 0; // with samples
    GLuint made = 0, pixels = 0;                      // of them
    GLuint square = 0, squareCorners = 0;             // from -1 to 1
    int width = 0, height = 0;
    void Fit();
    void BindSquare();
} figures;

void FigureBuffers::Fit() {
    if (drawn && width == Screen::Width() && height == Screen::Height()) return;
    width = Screen::Width();
    height = Screen::Height();
    if (!drawn) {
        for (GLuint* each : {&drawn, &made}) glGenFramebuffers(1, each);
        for (GLuint* each : {&drawnColor, &drawnDepth}) glGenRenderbuffers(1, each);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, drawn);
    const auto attach = [&](GLuint buffer, GLenum format, GLenum place) {
        glBindRenderbuffer(GL_RENDERBUFFER, buffer);
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samplesOfFigures, format, width, height);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, buffer);
    };
    attach(drawnColor, GL_RGBA8, GL_COLOR_ATTACHMENT0);
    attach(drawnDepth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT);

    if (pixels) glDeleteTextures(1, &pixels);
    glGenTextures(1, &pixels);
    glBindTexture(GL_TEXTURE_2D, pixels);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_NEAREST);
    glBindFramebuffer(GL_FRAMEBUFFER, made);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, pixels, 0);
}

void FigureBuffers::BindSquare() {
    if (square) return glBindVertexArray(square);
    constexpr float corners[] = {-1, -1, 1, -1, -1, 1, 1, 1};
    glGenVertexArrays(1, &square);
    glBindVertexArray(square);
    glGenBuffers(1, &squareCorners);
    glBindBuffer(GL_ARRAY_BUFFER, squareCorners);
    glBufferData(GL_ARRAY_BUFFER, sizeof corners, corners, GL_STATIC_DRAW);
    glVertexAttribPointer(0, 2, GL_FLOAT, false, 0, nullptr);
    glEnableVertexAttribArray(0);
}

void ClipTo(const Rect& part) {
    glEnable(GL_SCISSOR_TEST);
    glScissor(static_cast<GLint>(part.x), static_cast<GLint>(part.y), static_cast<GLsizei>(part.width),
              static_cast<GLsizei>(part.height));
}

} // namespace

bool FigurePicture::IsWanted() {
    GLint current;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &current);
    return *ShaderDetail::Maximum >= ShaderDetail::WithRims && static_cast<GLuint>(current) == ScreenPixels::Framebuffer();
}

void FigurePicture::Begin(std::span<const Rect> parts) {
    figures.Fit();
    glBindFramebuffer(GL_FRAMEBUFFER, figures.drawn);
    glClearColor(0, 0, 0, 0);
    for (const Rect& part : parts) {
        ClipTo(part);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }
    glDisable(GL_SCISSOR_TEST);
}

void FigurePicture::End(std::span<const Rect> parts) {
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, figures.made);
    for (const Rect& part : parts) {
        const auto left = static_cast<GLint>(part.x), bottom = static_cast<GLint>(part.y);
        const auto right = static_cast<GLint>(part.Right()), top = static_cast<GLint>(part.Top());
        glBlitFramebuffer(left, bottom, right, top, left, bottom, right, top, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }
    glBindFramebuffer(GL_FRAMEBUFFER, ScreenPixels::Framebuffer());
}

void FigurePicture::Cover(const Rect& part, int stencil) {
    Material material(stencil < 0 ? "Covering" : "Orvane/Stencil/Covering");
    material.SetInt("_Stencil", stencil);
    if (!material.Use({})) return;
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, figures.pixels);
    ClipTo(part);
    figures.BindSquare();
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glDisable(GL_SCISSOR_TEST);
}
