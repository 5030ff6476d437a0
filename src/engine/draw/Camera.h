#pragma once
#include "engine/Component.h"
#include "engine/Signal.h"
#include "engine/draw/Texture.h"

#include <optional>

/// What a camera clears in its viewport before it draws.
enum class CameraClear : int { Everything, Stencil, Nothing };
constexpr std::string_view EnumName(CameraClear value) {
    constexpr std::string_view names[] = {"Everything", "Stencil", "Nothing"};
    return static_cast<size_t>(value) < 3 ? names[static_cast<size_t>(value)] : "";
}

/// Draws the scene as seen from its object, looking along z: a larger z is farther away. All cameras draw in each
/// frame, beginning with the lowest order.
class Camera : public Component {
public:
    CameraClear clear = CameraClear::Everything;
    Color background{0, 0, 0, 1};
    int layerMask = -1; // a bit for each layer that the camera shows
    float order = 0;
    Rect viewport{0, 0, 1, 1};             // the part of the screen, or of `target`, that the camera fills; 0 to 1
    std::shared_ptr<RenderTexture> target; // null means the screen

    float orthographicSize = 5; // half the height of the visible area, in world units
    float nearClip = 0.3f, farClip = 1000;

    /// Fires right before the camera draws, even without a window: the last chance to change the scene.
    Signal<> BeforeDraw;
    Signal<> AfterDraw; // for effects on the whole picture; doesn't fire without a screen or with an empty viewport

    /// `projection` if it is set; otherwise one calculated from the members above and the shape of the viewport.
    Matrix4 Projection() const;
    void SetProjection(const Matrix4& matrix) { projection = matrix; }

    // Conversion between the world and pixels of the screen (or target), counted from its lower left corner.
    Rect PixelRect() const;
    Vector3 ScreenToWorld(Vector2 pixel) const; // the point at the camera's own depth
    Vector2 WorldToScreen(Vector3 point) const;

    /// Draws immediately, into the camera's target or the screen.
    void Draw();

    void NameFields(Fields& f) override;
    void OnEnable() override;
    void OnDisable() override;
    Camera();
    ~Camera() override;

    /// Draws with all cameras, in their order.
    static void DrawAll();
    /// Whether distant objects look smaller.
    static bool IsInPerspective(const Matrix4& viewProjection);

private:
    void Collect(class Uncovered& screen);
    bool DrawFiguresAhead();
    void Show();
    Rect WholePixels() const; // PixelRect() in whole pixels
    Matrix4 View() const;
    std::optional<Matrix4> projection;
    std::unique_ptr<class DrawList> list;
};
