#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/Rects.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Screen.h"
#include "ground/core/Debugs.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"

COMPONENT(Kit2dCamera);

static constexpr Rect Whole{0, 0, 1, 1};
static constexpr float UsualPhone = 9.f / 16; // width to height in portrait
static PerRun<std::vector<Ref<Kit2dCamera>>> cameras;

void Kit2dCamera::Settings::NameFields(Fields& f) {
    f("orthographicPixelsPerMeter", orthographicPixelsPerMeter);
    f("rect", rect);
}

void Kit2dCamera::NameFields(Fields& f) {
    f("cameraSettings", cameraSettings);
    f("nativeResolutionWidth", nativeResolutionWidth);
    f("nativeResolutionHeight", nativeResolutionHeight);
    f("zoomFactor", zoomFactor);
    f("isGameCamera", isGameCamera);
}

void Kit2dCamera::OnWake() {
    const Rect screen = RectBetween({}, TargetResolution());
    OnScreenChange(screen, screen, ScreenMode::Landscape);
    ScreenWrapper::OnScreenChanged().Add(this, &Kit2dCamera::OnScreenChange);
    ScreenCamera()->BeforeDraw.Add(this, &Kit2dCamera::UpdateCameraMatrix);
    UpdateCameraMatrix();
}

void Kit2dCamera::OnEnable() { cameras->push_back(this); }
void Kit2dCamera::OnDisable() { std::erase(*cameras, this); }

const std::vector<Ref<Kit2dCamera>>& Kit2dCamera::FromTheFront() {
    const auto inFront = [](const auto& a, const auto& b) {
        return a->ScreenCamera()->order > b->ScreenCamera()->order;
    };
    if (!std::ranges::is_sorted(*cameras, inFront)) std::ranges::stable_sort(*cameras, inFront);
    return *cameras;
}

Ref<Kit2dCamera> Kit2dCamera::OfUI() {
    for (const auto& each : *cameras)
        if (!each->isGameCamera) return each;
    return nullptr;
}

Ref<Camera> Kit2dCamera::ScreenCamera() const {
    if (!camera) camera = Object().Get<Camera>();
    if (!camera) camera = Object().Add<Camera>();
    return camera;
}

Vector2 Kit2dCamera::NativeResolution() const {
    return {static_cast<float>(nativeResolutionWidth), static_cast<float>(nativeResolutionHeight)};
}

Vector2 Kit2dCamera::TargetResolution() const {
    return {static_cast<float>(Screen::Width()), static_cast<float>(Screen::Height())};
}

void Kit2dCamera::OnScreenChange(Rect resolution, Rect safe, ScreenMode mode) {
    Debugs::Log("OnScreenChange : ", mode);
    const float w = resolution.width, h = resolution.height;
    if (w <= 0 || h <= 0) return;
    const bool folded = mode == ScreenMode::PortraitFolded;
    const float left = std::max(safe.x, w - safe.Right()), top = h - safe.Top();
    const float band = w * Reference.y / Reference.x, rest = h - band; // in folded mode, the game is a band at the top
    const Rect bandOfScreen{0, rest / h, 1, band / h};

    wanted.mode = mode;
    wanted.deviceSize = folded && isGameCamera ? Reference : Vector2{w, h};
    const auto fractions = [size = wanted.deviceSize](const Rect& r) {
        return Rect{r.x / size.x, r.y / size.y, r.width / size.x, r.height / size.y};
    };
    if (folded) {
        const float bottom = isGameCamera ? 0 : rest;
        wanted.game = isGameCamera ? Whole : bandOfScreen;
        wanted.uiSafe = fractions({left, bottom + top, w - 2 * left, band - 2 * top});
        wanted.mainUI = fractions({safe.x, bottom, safe.width, safe.Top() - rest});
        wanted.screenSafe = isGameCamera ? wanted.uiSafe : fractions(safe);
    } else {
        const float bottom = std::max(safe.y, top);
        wanted.game = Whole;
        wanted.uiSafe = fractions({left, bottom, w - 2 * left, h - 2 * bottom});
        wanted.mainUI = wanted.screenSafe = fractions(safe);
    }

    camRect = folded && isGameCamera ? bandOfScreen : Whole;
    camRectDue.reset();
    if (folded && isGameCamera) camRectDue = Clock::RealTime() + 0.1;
    else cameraSettings.rect = camRect;
}

void Kit2dCamera::UpdateCameraMatrix() {
    if (camRectDue && Clock::Reached(*camRectDue)) {
        cameraSettings.rect = camRect;
        camRectDue.reset();
    }
    Camera& engineCamera = *ScreenCamera();
    engineCamera.viewport = cameraSettings.rect;
    wanted.nearClip = engineCamera.nearClip;
    wanted.farClip = engineCamera.farClip;
    wanted.zoom = zoomFactor;
    wanted.native = NativeResolution() / cameraSettings.orthographicPixelsPerMeter;
    if (wanted == built) return;
    built = wanted;

    Vector2 native = built.native, size;
    const float aspect = built.deviceSize.x / built.deviceSize.y;
    if (isGameCamera) {
        const auto settings = CustomConfig::OrvaneUISettings();
        if (settings && ShowsPortrait()) native = native / settings->PortraitCameraZoomFactor;
        // On a long phone, show as much of the field's width as on a usual one; otherwise the player would see too
        // little of it.
        const float height = ShowsPortrait() ? native.y * std::max(1.f, UsualPhone / aspect) : native.y;
        size = {height * aspect, height};
    } else {
        const float a = aspect * built.uiSafe.width / built.uiSafe.height;
        const bool narrow = a <= native.x / native.y;
        const Vector2 safe = narrow ? Vector2{native.x, native.x / a} : Vector2{native.y * a, native.y};
        size = {safe.x / built.uiSafe.width, safe.y / built.uiSafe.height};
    }
    _screenExtents = RectAround({}, size);
    _nativeScreenExtents = RectAround({}, native);
    engineCamera.SetProjection(Projection(zoomFactor));
    OnScreenExtentsChange(ScreenExtents(), GameScreenExtents(), MainUIExtents(), UISafeAreaExtents());
}

Matrix4 Kit2dCamera::Projection(float zoom) const {
    Matrix4 m;
    m[0][0] = 2 * zoom / _screenExtents.width;
    m[1][1] = 2 * zoom / _screenExtents.height;
    m[2][2] = 2 / (built.nearClip - built.farClip);
    m[2][3] = (built.nearClip + built.farClip) / (built.nearClip - built.farClip);
    return m;
}

Rect Kit2dCamera::Extents(const Rect& part) const {
    const Rect& all = _screenExtents;
    return {all.x + part.x * all.width, all.y + part.y * all.height, part.width * all.width, part.height * all.height};
}

bool Kit2dCamera::ShowsPortrait() const { return built.mode == ScreenMode::Portrait; }

float Kit2dCamera::TabletShare() const {
    return ShowsPortrait() ? std::min(1.f, _screenExtents.height / _screenExtents.width * UsualPhone) : 1;
}

Rect Kit2dCamera::GetScreenRect(RectSize which) const {
    using enum RectSize;
    if (which == Custom) return {};
    const Rect whole = which == OrvaneScreen || which == NativeOnPortrait ? GameScreenExtents() : UISafeAreaExtents();
    if (which == OrvaneScreen || which == SafeUIScreen || !ShowsPortrait()) return whole;
    return RectAround({}, {whole.width, GameScreenExtents().width * Reference.y / Reference.x});
}

Vector2 Kit2dCamera::GetLandscapeExtents() const {
    const float height = NativeResolution().y / cameraSettings.orthographicPixelsPerMeter;
    const Vector2 screen = TargetResolution();
    return {height * std::max(screen.x, screen.y) / std::min(screen.x, screen.y), height};
}

void Kit2dCamera::ExtentsSignal::operator()(Rect screen, Rect game, Rect mainUI, Rect uiSafe) const {
    const auto buffer = handlers;
    for (size_t i = 0; buffer && i < buffer->size(); i++) {
        const Handler& each = (*buffer)[i];
        if (each.life.Ended() || !handlers || !std::ranges::count(*handlers, each.function, &Handler::function))
            continue;
        try {
            static_cast<Callback<Rect, Rect, Rect, Rect>&> (*each.function)(screen, game, mainUI, uiSafe);
        } catch (...) {
            PlatformLog::CurrentException("extents listener");
        }
    }
}
