#include "engine/draw/Camera.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/SceneObject.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ScreenPixels.h"

#include <GLES3/gl3.h>

static PerRun<std::vector<Ref<Camera>>> cameras, drawing;
static PerRun<bool> hooked;
static PerRun<float> picturesKeptAt;

/// From time to time: what no object shows any more gives back its pixels.
static void KeepPictures() {
    constexpr float seconds = 1;
    if (std::fabs(Clock::UnscaledTime() - *picturesKeptAt) < seconds) return;
    *picturesKeptAt = Clock::UnscaledTime();
    VisibleRenderers::KeepPictures();
    ModelQueue::KeepPictures();
    Texture::GiveBack();
}

static void DrawAll() {
    drawStats = {};
    if (Screen::IsOpen()) KeepPictures();
    const auto earlier = [](const auto& a, const auto& b) { return a->order < b->order; };
    if (!std::is_sorted(cameras->begin(), cameras->end(), earlier))
        std::stable_sort(cameras->begin(), cameras->end(), earlier);
    *drawing = *cameras; // what happens before one draws may end others
    for (const Ref<Camera>& each : *drawing)
        if (each && each->ActiveAndEnabled()) each->Draw();
}

Camera::Camera() = default;
Camera::~Camera() = default;

COMPONENT(Camera);

void Camera::NameFields(Fields& f) {
    f("clear", clear);
    f("background", background);
    f("layerMask", layerMask);
    f("order", order);
    f("viewport", viewport);
    f("target", target);
    f("orthographicSize", orthographicSize);
    f("nearClip", nearClip);
    f("farClip", farClip);
}

void Camera::OnEnable() {
    cameras->push_back(this);
    if (!std::exchange(*hooked, true)) Engine::OnDraw().Add(nullptr, DrawAll);
}

void Camera::OnDisable() { std::erase(*cameras, this); }

Rect Camera::PixelRect() const {
    const float width = static_cast<float>(target ? target->Width() : Screen::Width());
    const float height = static_cast<float>(target ? target->Height() : Screen::Height());
    return {viewport.x * width, viewport.y * height, viewport.width * width, viewport.height * height};
}

Matrix4 Camera::Projection() const {
    if (projection) return *projection;
    const Rect pixels = PixelRect();
    const float depth = farClip - nearClip;
    Matrix4 result;
    result[0][0] = pixels.width > 0 ? pixels.height / pixels.width / orthographicSize : 1;
    result[1][1] = 1 / orthographicSize;
    result[2][2] = -2 / depth;
    result[2][3] = -(farClip + nearClip) / depth;
    return result;
}

// The view looks along -z, as projections expect.
Matrix4 Camera::View() const {
    return Matrix4::Placement({}, {}, {1, 1, -1}) *
           Matrix4::Placement(Object().Position(), Object().Rotation(), {1, 1, 1}).Inverse();
}

Vector3 Camera::ScreenToWorld(Vector2 pixel) const {
    const Rect pixels = PixelRect();
    const float x = (pixel.x - pixels.x) / pixels.width * 2 - 1, y = (pixel.y - pixels.y) / pixels.height * 2 - 1;
    const Vector3 point = (Projection() * View()).Inverse().Point({x, y, 0});
    return {point.x, point.y, Object().Position().z};
}

Vector2 Camera::WorldToScreen(Vector3 point) const {
    const Rect pixels = PixelRect();
    const Vector3 seen = (Projection() * View()).Point(point);
    return {pixels.x + (seen.x + 1) / 2 * pixels.width, pixels.y + (seen.y + 1) / 2 * pixels.height};
}

void Camera::Draw() {
    const Ref<Camera> self = this;
    BeforeDraw();
    if (!self || !Screen::IsOpen()) return;

    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->Framebuffer() : ScreenPixels::Framebuffer());
    const Rect pixels = PixelRect();
    const GLint left = static_cast<GLint>(std::lround(pixels.x)), bottom = static_cast<GLint>(std::lround(pixels.y));
    const GLsizei width = static_cast<GLsizei>(std::lround(pixels.Right())) - left;
    const GLsizei height = static_cast<GLsizei>(std::lround(pixels.Top())) - bottom;
    if (width <= 0 || height <= 0) return;
    glViewport(left, bottom, width, height);
    if (clear != CameraClear::Nothing) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(left, bottom, width, height);
        glClearColor(background.r, background.g, background.b, background.a);
        glClear(GL_STENCIL_BUFFER_BIT | (clear == CameraClear::Everything ? GL_COLOR_BUFFER_BIT : 0));
        glDisable(GL_SCISSOR_TEST);
    }
    if (!list) list = std::make_unique<DrawList>();
    list->Draw(layerMask, View(), Projection());
    AfterDraw();
}
