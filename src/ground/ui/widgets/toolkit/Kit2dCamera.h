#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "ground/core/NamedEnum.h"

#include <optional>
#include <vector>

class Camera;
namespace ScreenWrapper { enum class ScreenMode : int; }

/// The screen rectangles that a layout can use.
NAMED_ENUM(RectSize, int, Custom, OrvaneScreen, SafeUIScreen, NativeOnPortrait, SafeNativeOnPortrait)

/// Adapts its object's Camera to the screen and its mode. The field camera always shows its native height, or more on a
/// long phone in portrait. A UI camera fits its whole native size into the safe area. Touches reach only items that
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

    // In world units, relative to the camera.
    Rect ScreenExtents() const { return _screenExtents; }
    Rect GameScreenExtents() const { return Extents(built.game); }
    Rect MainUIExtents() const { return Extents(built.mainUI); }
    Rect UISafeAreaExtents() const { return Extents(built.uiSafe); }
    Rect ScreenSafeAreaExtents() const { return Extents(built.screenSafe); }
    Rect NativeScreenExtents() const { return _nativeScreenExtents; }
    Rect GetScreenRect(RectSize which) const;
    Vector2 GetLandscapeExtents() const;
    /// Passes the extents of the screen, game screen, main UI and UI safe area. A handler that was removed by an
    /// earlier handler isn't called.
    struct ExtentsSignal : Signal<Rect, Rect, Rect, Rect> {
        void operator()(Rect screen, Rect game, Rect mainUI, Rect uiSafe) const;
    } OnScreenExtentsChange;
    ScreenMode CurAppliedScreenMode() const { return built.mode; }
    bool ShowsPortrait() const; // false in folded mode, which uses the landscape view
    /// The scale of the HUD on a tablet in portrait compared to a usual phone, because the tablet's screen is shorter
    /// and larger. 1 on phones and in landscape.
    float TabletShare() const;

    float ZoomFactor() const { return zoomFactor; }
    void SetZoomFactor(float zoom) { zoomFactor = std::fmax(0.01f, zoom); }
    Matrix4 ProjectionMatrix() const { return Projection(1); } // without zoom
    Vector2 NativeResolution() const;
    Vector2 TargetResolution() const;
    Settings& CameraSettings() { return cameraSettings; }
    Ref<Camera> ScreenCamera() const;

    /// Updates the projection and extents now instead of before drawing.
    void UpdateCameraMatrix();
    void OnScreenChange(Rect resolution, Rect safeArea, ScreenMode mode); // in pixels

    static const std::vector<Ref<Kit2dCamera>>& FromTheFront(); // enabled cameras, front to back
    static Ref<Kit2dCamera> OfUI();                             // the camera that draws the windows; may be null

    void NameFields(Fields& f) override;
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;

private:
    struct Inputs {
        Vector2 deviceSize;
        Rect game, uiSafe, mainUI, screenSafe; // as fractions of the screen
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
    std::optional<double> camRectDue; // real time at which the viewport changes
    mutable Ref<Camera> camera;
};
