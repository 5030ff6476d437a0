#include "engine/draw/FigurePicture.h"

#include "engine/Clock.h"
#include "engine/draw/Material.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ScreenPixels.h"
#include "engine/draw/ShaderDetail.h"
#include "engine/draw/SoftwareRendering.h"

#include <GLES3/gl3.h>

namespace {

/// Never freed: these buffers live as long as the window.
struct FigureBuffers {
    GLuint framebuffer = 0, color = 0, depth = 0;
    int width = 0, height = 0; // in pixels of the screen
    int finer = 2;             // pixels of this picture across one pixel of the screen
    int use = 0, usesTooLarge = 0;
    void Fit(int neededHeight);
};
// for even and odd frames; the second is only used with software rendering, which shows figures of the last frame again
FigureBuffers buffers[2];
int uses;

/// 2 if edges should be smooth and the GPU allows it: the picture then has twice the screen's resolution.
int FinenessWanted() {
    GLint longest = 0;
    glGetIntegerv(GL_MAX_TEXTURE_SIZE, &longest);
    const bool isSmooth = *ShaderDetail::Maximum >= ShaderDetail::WithRims;
    return isSmooth && 2 * std::max(Screen::Width(), Screen::Height()) <= longest ? 2 : 1;
}

/// Keeps the picture about as small as possible, as Begin clears all of it, which is faster than clearing a part. But
/// the picture isn't created again for each small change of the height.
void FigureBuffers::Fit(int neededHeight) {
    constexpr int step = 16, mostUsesTooLarge = 60;
    usesTooLarge = height > neededHeight + 2 * step ? usesTooLarge + 1 : 0;
    const bool isLargeEnough = width == Screen::Width() && neededHeight <= height && finer == FinenessWanted();
    if (framebuffer && isLargeEnough && usesTooLarge < mostUsesTooLarge) return;
    width = Screen::Width();
    height = (neededHeight + step - 1) / step * step;
    finer = FinenessWanted();
    if (!framebuffer) glGenFramebuffers(1, &framebuffer);
    glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
    const auto attach = [&](GLuint& texture, GLenum format, GLenum place, GLint filter) {
        if (texture) glDeleteTextures(1, &texture);
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexStorage2D(GL_TEXTURE_2D, 1, format, finer * width, finer * height);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
        glFramebufferTexture2D(GL_FRAMEBUFFER, place, GL_TEXTURE_2D, texture, 0);
    };
    attach(color, GL_RGBA8, GL_COLOR_ATTACHMENT0, GL_LINEAR);
    attach(depth, GL_DEPTH_COMPONENT24, GL_DEPTH_ATTACHMENT, GL_NEAREST);
}

FigureBuffers& OfFrame() { return buffers[SoftwareRendering::IsOn() ? Clock::FrameCount() % 2 : 0]; }

/// Binds the corners of a square from -1 to 1, which fills the viewport.
void BindSquare() {
    static GLuint square = 0, corners = 0;
    if (square) return glBindVertexArray(square);
    constexpr float places[] = {-1, -1, 1, -1, 1, 1, -1, 1};
    glGenVertexArrays(1, &square);
    glBindVertexArray(square);
    glGenBuffers(1, &corners);
    glBindBuffer(GL_ARRAY_BUFFER, corners);
    glBufferData(GL_ARRAY_BUFFER, sizeof places, places, GL_STATIC_DRAW);
    glVertexAttribPointer(0, 2, GL_FLOAT, false, 0, nullptr);
    glEnableVertexAttribArray(0);
}

GLint viewportBefore[4];

} // namespace

bool FigurePicture::IsWanted() {
    GLint current;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &current);
    return (*ShaderDetail::Maximum >= ShaderDetail::WithRims || !ScreenPixels::HaveStencil()) &&
           static_cast<GLuint>(current) == ScreenPixels::Framebuffer();
}

int FigurePicture::Begin(int height, const Rect& viewport) {
    FigureBuffers& now = OfFrame();
    now.Fit(height);
    glBindFramebuffer(GL_FRAMEBUFFER, now.framebuffer);
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
    glGetIntegerv(GL_VIEWPORT, viewportBefore);
    const auto finer = [&](float pixels) { return now.finer * static_cast<int>(pixels); };
    glViewport(finer(viewport.x), finer(viewport.y), finer(viewport.width), finer(viewport.height));
    return now.use = ++uses;
}

void FigurePicture::End() {
    glViewport(viewportBefore[0], viewportBefore[1], viewportBefore[2], viewportBefore[3]);
    glBindFramebuffer(GL_FRAMEBUFFER, ScreenPixels::Framebuffer());
    // When drivers first read a picture that was just drawn, they finish all drawing on the screen. So read the picture
    // now, before anything is drawn on the screen.
    Cover({}, {OfFrame().use, {}}, -1);
}

bool FigurePicture::Keeps(int use) { return std::ranges::count(buffers, use, &FigureBuffers::use) > 0; }

void FigurePicture::Cover(const Rect& part, const Drawn& drawn, int stencil) {
    const FigureBuffers& from = *std::ranges::find(buffers, drawn.use, &FigureBuffers::use);
    Material material(stencil < 0 ? "Covering" : "Orvane/Stencil/Covering");
    material.SetInt("_Stencil", stencil);
    material.SetFloat("_Finer", static_cast<float>(from.finer));
    material.SetColor("_Shift", {drawn.shift.x, drawn.shift.y, 0, 0});
    material.SetFloat("_Steepness", drawn.steepness);
    if (!material.Use({})) return;
    for (const Shader::Uniform& each : material.shader->Uniforms()) {
        if (each.textureUnit < 0) continue;
        glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(each.textureUnit));
        glBindTexture(GL_TEXTURE_2D, each.name == "_MainTex" ? from.color : from.depth);
    }
    glEnable(GL_SCISSOR_TEST);
    glScissor(static_cast<GLint>(part.x), static_cast<GLint>(part.y), static_cast<GLsizei>(part.width),
              static_cast<GLsizei>(part.height));
    BindSquare();
    glDrawArrays(GL_TRIANGLE_FAN, 0, 4);
    glDisable(GL_SCISSOR_TEST);
}
