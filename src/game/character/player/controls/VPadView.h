#pragma once
#include "engine/AnimationCurve.h"
#include "engine/Vector.h"
#include "game/character/player/controls/HighlightedView.h"

#include <functional>

class Kit2dSprite;
class Kit2dUIItem;
enum class HORIZONTALINPUT : int;
enum class VERTICALINPUT : int;

/// The visible joystick. Its knob follows the finger, and each change of direction is reported.
class VPadView : public HighlightedView {
public:
    /// Static: the base stays in place. Dynamic: the base appears where the finger touches the screen.
    enum class Mode : int { Static = 0, Dynamic = 1 };
    static constexpr const char* HandleIcon = "scene_icon_41";

    void Init();
    void OnBind(std::function<void(HORIZONTALINPUT)> onHor, std::function<void(VERTICALINPUT)> onVer);
    // These end a touch without reporting it.
    void OnRelease();
    void SetMode(Mode mode);
    void StopTouch();

    bool IsTouching() const { return isTouching; }
    Ref<SceneObject> PadTouchAreaSceneObject() const;
    void ForceHandlePos(Vector3 position);
    void ForceShowLever();
    /// Shows a hint: the knob moves in a direction automatically.
    void SetActiveLeverAnimation(bool on, HORIZONTALINPUT hor, VERTICALINPUT ver, const std::string& handleIcon);

    /// Returns the direction of (x, y) in degrees clockwise from straight up, from 0 to below 360.
    static float FindDegree(float x, float y);

    void NameFields(Fields& f) override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void StartTouch();
    void StopTouchInternal();
    void UpdateLever();
    void Swing();
    void ShowArrow(bool on, Vector2 direction = {});

    Ref<Kit2dUIItem> uiItem;
    Ref<SceneObject> lever, handle, arrow;
    Ref<Kit2dSprite> handleSprite, leverFinger;
    float handleRange = 0, centerTolerance = 0;
    Vector2 handleOffset;
    AnimationCurve leverAnimationCurve;
    float leverAnimationTime = 0;

    bool isInitialized = false, isTouching = false;
    Mode curMode = Mode::Static;
    Vector3 touchStartPos;
    HORIZONTALINPUT curHorInput{};
    VERTICALINPUT curVerInput{};
    std::function<void(HORIZONTALINPUT)> onHorInputChanged;
    std::function<void(VERTICALINPUT)> onVerInputChanged;
    bool doLeverAnim = false;
    Vector2 leverAnimDirection;
    float animElapsedTime = 0;
};
