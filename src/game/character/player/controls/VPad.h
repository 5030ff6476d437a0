#pragma once
#include "engine/Signal.h"
#include "engine/Vector.h"
#include "game/character/player/controls/HighlightedView.h"

class VPadView;
enum class HORIZONTALINPUT : int;
enum class VERTICALINPUT : int;

/// The logic of the joystick, independent of its view: its state, and the directions in which it is moved.
class VPad : public Mortal, public HighlightState {
public:
    Signal<HORIZONTALINPUT> OnChangeHorizontalInput;
    Signal<VERTICALINPUT> OnChangeVerticalInput;

    void BindView(Ref<VPadView> view);
    void ResetLayer(); // unbinds the view without raising signals

    /// These two end the touch, and report that the joystick has no direction.
    void ButtonRelease();
    void ForceTouchEnd() { ButtonRelease(); }
    void SetActiveVPad(bool enabled);

    bool IsDynamic() const { return isDynamic; }
    void SetDynamicController(bool setDynamic);
    void SimpleSwapControllType() { SetDynamicController(!isDynamic); }

    bool IsTouching() const;
    bool isFloating() const { return IsTouching(); }
    bool CanPlayAuto() const { return !IsTouching(); }

    // Shows how to use the joystick. For guides and tutorials.
    void SetActiveLeverAnimation(bool on, HORIZONTALINPUT hor, VERTICALINPUT ver, std::string icon);
    bool IsDoingGuideAnimation() const { return doLeverAnim; }
    void ForceShowLever();
    void SetHandleLocalPos(Vector3 position);
    void SetOriginalPosShow() {}
    void SetOriginalPosHide() {}
    Ref<SceneObject> PadSceneObject() const;
    Ref<SceneObject> PadTouchAreaSceneObject() const;

private:
    void Unbind();
    void ReportNoDirection();
    void ShowMode();

    Ref<VPadView> curView;
    bool isActive = false, isDynamic = false, doLeverAnim = false;
    HORIZONTALINPUT leverAnimHor{};
    VERTICALINPUT leverAnimVer{};
    std::string handleIcon;
};
