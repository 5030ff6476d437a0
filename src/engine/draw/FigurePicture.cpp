#include "engine/draw/FigurePicture.h"

#include "engine/draw/Material.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ScreenPixels.h"
#include "engine/draw/ShaderDetail.h"

#include <GLES3/gl3.h>

namespace {

/// They stay, as the window does.
struct FigureBuffers {
    GLuint framebuffer = 0, color = 0, depth = 0;
    GLuint square = 0, squareCorners = 0; // from -1 to 1
    int width = 0, height = 0;            // of the screen
    int finer = 2;                        // so many pixels across one of the screen
    void Fit();
    void BindSquare();
} figures;

void FigureBuffers::Fit() {
    if (framebuffer && width == Screen::Width() && height == Screen::Height()) return;
    width = Screen::Width();
    height = Screen::Height();
    GLint longest = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &longest);
    finer = 2 * std::max(width, height) <= longest ? 2 : 1;
    if (!framebuffer) {
        glGenFramebuffers(1, &framebuffer);
        glGenRenderbuffers(1, &depth);
    }
    if (color) glDeleteTextures(1, &color);
    glGenTextures(1, &color);
    glBindTexture(GL_TEXTURE_2D, color);
    glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, finer * width, finer * height);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
    glBindRenderbuffer(GL_RENDERBUFFER, depth);
    glRenderbufferStorage(GL_RENDERBUFFER, GL_DEPTH_COMPONENT24, finer * width, finer * height);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, color, 0);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, depth);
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

void ClipTo(const Rect& part, int scale) {
    const auto pixel = [=](float at) { return static_cast<GLint>(at) * scale; };
    glEnable(GL_SCISSOR_TEST);
    glScissor(pixel(part.x), pixel(part.y), pixel(part.width), pixel(part.height));
}

/// Makes the viewport larger, or smaller again.
void ScaleViewport(int times, int parts) {
    GLint now[4];
    glGetIntegerv(GL_VIEWPORT, now);
    for (GLint& each : now) each = each * times / parts;
    glViewport(now[0], now[1], now[2], now[3]);
}

} // namespace

bool FigurePicture::IsWanted() {
    GLint current;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &current);
    return *ShaderDetail::Maximum >= ShaderDetail::WithRims && static_cast<GLuint>(current) == ScreenPixels::Framebuffer();
}

void FigurePicture::Begin(std::span<const Rect> parts) {
    figures.Fit();
    glBindFramebuffer(GL_FRAMEBUFFER, figures.framebuffer);
    glClearColor(0, 0, 0, 0);
    for (const Rect& part : parts) {
        ClipTo(part, figures.finer);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    }
    glDisable(GL_SCISSOR_TEST);
    ScaleViewport(figures.finer, 1);
}

void FigurePicture::End() {
    ScaleViewport(1, figures.finer);
    glBindFramebuffer(GL_FRAMEBUFFER, ScreenPixels::Framebuffer());
}

void FigurePicture::Cover(const Rect& part, int stencil) {
    Material material(stencil < 0 ? "Covering" : "Orvane/Stencil/Covering");
    material.SetInt("_Stencil", stencil);
    material.SetFloat("_Finer", static_cast<float>(figures.finer));
    if (!material.Use({})) return;
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, figures.color);
    ClipTo(part, 1);
    figures.BindSquare();
    glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
    glDisable(GL_SCISSOR_TEST);
}
