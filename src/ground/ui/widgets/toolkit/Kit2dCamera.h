#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/NamedEnum.h"

#include <optional>
#include <vector>

class Camera;
namespace ScreenWrapper { enum class ScreenMode : int; }

/// The rectangles of the screen that a layout can ask for.
NAMED_ENUM(RectSize, int, Custom, OrvaneScreen, SafeUIScreen, NativeOnPortrait, SafeNativeOnPortrait)

/// Makes its object's Camera follow the screen and its mode. The field camera keeps its native height on screen, or more
/// on a long phone held upright; a UI camera its whole native size inside the safe area. Touches reach the items that
/// such a camera shows.
class Kit2dCamera : public Component {
public:
    using ScreenMode = ScreenWrapper::ScreenMode;
    static constexpr Vector2 Reference{854, 480};
    struct Settings {
        float orthographicPixelsPerMeter = 7.5f;
        Rect rect{0, 0, 1, 1}; // the viewport
        void NameFields(Fields& f);
    };
    Settings cameraSettings;
    int nativeResolutionWidth = 854, nativeResolutionHeight = 480;
    bool isGameCamera = true;

    // In world units about the camera.
    Rect ScreenExtents() const { return _screenExtents; }
    Rect GameScreenExtents() const { return Extents(built.game); }
    Rect MainUIExtents() const { return Extents(built.mainUI); }
    Rect UISafeAreaExtents() const { return Extents(built.uiSafe); }
    Rect ScreenSafeAreaExtents() const { return Extents(built.screenSafe); }
    Rect NativeScreenExtents() const { return _nativeScreenExtents; }
    Rect GetScreenRect(RectSize which) const;
    Vector2 GetLandscapeExtents() const;
    /// Screen, game screen, main UI and UI-safe extents. A listener that an earlier one removes isn't called.
    struct ExtentsSignal : Signal<Rect, Rect, Rect, Rect> {
        void operator()(Rect screen, Rect game, Rect mainUI, Rect uiSafe) const;
    } OnScreenExtentsChange;
    ScreenMode CurAppliedScreenMode() const { return built.mode; }
    bool ShowsPortrait() const; // folded, the game has its landscape view
    /// How much smaller the display over the field is on an upright tablet than on the usual phone, as its screen is
    /// shorter and larger. 1 on phones, and lying.
    float TabletShare() const;

    float ZoomFactor() const { return zoomFactor; }
    void SetZoomFactor(float zoom) { zoomFactor = std::fmax(0.01f, zoom); }
    Matrix4 ProjectionMatrix() const { return Projection(1); } // without the zoom
    Vector2 NativeResolution() const;
    Vector2 TargetResolution() const;
    Settings& CameraSettings() { return cameraSettings; }
    Ref<Camera> ScreenCamera() const;

    /// Rebuilds projection and extents now; else that happens before it draws.
    void UpdateCameraMatrix();
    void OnScreenChange(Rect resolution, Rect safeArea, ScreenMode mode); // in pixels

    static const std::vector<Ref<Kit2dCamera>>& FromTheFront(); // the enabled ones
    static Ref<Kit2dCamera> OfUI();                             // the one that draws the windows, if there is one

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Inputs {
        Vector2 deviceSize;
        Rect game, uiSafe, mainUI, screenSafe; // fractions of the screen
        ScreenMode mode{};
        float nearClip = 0, farClip = 0, zoom = 0;
        Vector2 native; // in world units
        bool operator==(const Inputs&) const = default;
    };
    Rect Extents(const Rect& fractions) const;
    Matrix4 Projection(float zoom) const;

    float zoomFactor = 1;
    Inputs wanted, built;
    Rect _screenExtents, _nativeScreenExtents, camRect;
    std::optional<double> camRectDue; // real time
    mutable Ref<Camera> camera;
};
