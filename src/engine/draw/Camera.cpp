#include "engine/draw/Camera.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Fields.h"
#include "engine/PerRun.h"
#include "engine/Rects.h"
#include "engine/SceneObject.h"
#include "engine/draw/DrawList.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "engine/draw/ScreenPixels.h"

#include <GLES3/gl3.h>
#include <ranges>

static PerRun<std::vector<Ref<Camera>>> cameras, drawing;
static Rect WholeScreen() { return {0, 0, static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())}; }
static PerRun<bool> areCamerasHooked;
static PerRun<Uncovered> onScreen, onTarget; // the pixels hidden in the current frame; kept to reuse their memory
static PerRun<double> picturesKeptAt;

/// Once a second, frees the pixels of textures that no enabled object has used for a while.
static void KeepPictures() {
    constexpr float seconds = 1;
    if (std::fabs(Clock::UnscaledTime() - *picturesKeptAt) < seconds) return;
    *picturesKeptAt = Clock::UnscaledTime();
    VisibleRenderers::KeepPictures();
    ModelQueue::KeepPictures();
    Texture::GiveBack();
}

void Camera::DrawAll() {
    drawStats = {};
    if (Screen::IsOpen()) KeepPictures();
    const auto earlier = [](const auto& a, const auto& b) { return a->order < b->order; };
    if (!std::is_sorted(cameras->begin(), cameras->end(), earlier))
        std::stable_sort(cameras->begin(), cameras->end(), earlier);
    *drawing = *cameras; // a copy, as a handler of BeforeDraw may destroy cameras
    for (const Ref<Camera>& each : *drawing)
        if (each && each->ActiveAndEnabled()) each->BeforeDraw();
    if (!Screen::IsOpen() || Screen::IsHidden()) return;
    std::erase_if(*drawing, [](const auto& each) { return !each || !each->ActiveAndEnabled(); });
    onScreen->Reset(WholeScreen());
    for (const Ref<Camera>& each : *drawing | std::views::reverse) each->Collect(*onScreen);
    if (!drawing->empty())
        ScreenPixels::NeedStencil(std::ranges::any_of(
            *drawing, [](const Ref<Camera>& each) { return !each->target && each->list->NeedsStencil(); }));
    // only one camera: the separate picture has no room for the figures of others
    for (const Ref<Camera>& each : *drawing)
        if (each->DrawFiguresAhead()) break;
    for (const Ref<Camera>& each : *drawing)
        if (each) each->Show();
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
    if (!std::exchange(*areCamerasHooked, true)) Engine::OnDraw().Add(nullptr, DrawAll);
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

bool Camera::IsInPerspective(const Matrix4& viewProjection) {
    const float* last = viewProjection[3];
    return last[0] != 0 || last[1] != 0 || last[2] != 0;
}

// Objects look along z, but projections expect a view along -z.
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
    onScreen->Reset(WholeScreen());
    Collect(*onScreen);
    Show();
}

Rect Camera::WholePixels() const {
    const Rect pixels = PixelRect();
    return RectBetween({std::round(pixels.x), std::round(pixels.y)},
                       {std::round(pixels.Right()), std::round(pixels.Top())});
}

void Camera::Collect(Uncovered& screen) {
    if (!list) list = std::make_unique<DrawList>();
    const Rect pixels = WholePixels();
    // this camera's effects mix neighbouring pixels, so what earlier cameras drew must be complete
    if (!AfterDraw.Empty()) screen.Reset(WholeScreen());
    if (target) onTarget->Reset(pixels);
    list->Collect(layerMask, View(), Projection(), pixels, target ? *onTarget : screen);
    if (!target && clear == CameraClear::Everything) screen.Cover(pixels);
}

bool Camera::DrawFiguresAhead() {
    const Rect pixels = WholePixels();
    if (target || !HasArea(pixels)) return false;
    glBindFramebuffer(GL_FRAMEBUFFER, ScreenPixels::Framebuffer());
    glViewport(static_cast<GLint>(pixels.x), static_cast<GLint>(pixels.y), static_cast<GLsizei>(pixels.width),
               static_cast<GLsizei>(pixels.height));
    return list->DrawAhead();
}

void Camera::Show() {
    const Rect pixels = WholePixels();
    if (!HasArea(pixels)) return;
    const auto left = static_cast<GLint>(pixels.x), bottom = static_cast<GLint>(pixels.y);
    const auto width = static_cast<GLsizei>(pixels.width), height = static_cast<GLsizei>(pixels.height);
    glBindFramebuffer(GL_FRAMEBUFFER, target ? target->Framebuffer() : ScreenPixels::Framebuffer());
    glViewport(left, bottom, width, height);
    if (clear != CameraClear::Nothing) {
        glEnable(GL_SCISSOR_TEST);
        glScissor(left, bottom, width, height);
        glClearColor(background.r, background.g, background.b, background.a);
        // Depth and stencil share memory: if both are cleared together, neither has to be read first.
        glClear(GL_STENCIL_BUFFER_BIT | GL_DEPTH_BUFFER_BIT |
                (clear == CameraClear::Everything ? GL_COLOR_BUFFER_BIT : 0));
        glDisable(GL_SCISSOR_TEST);
    }
    list->Draw(!target && !ScreenPixels::HaveStencil());
    AfterDraw();
}
