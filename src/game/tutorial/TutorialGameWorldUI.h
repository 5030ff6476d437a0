#pragma once
#include "engine/Vector.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"

#include <array>

class BoxCollider;
class CustomTextMesh;
class GuideImagePanel;
class Kit2dSprite;
class Kit2dUIItem;
class LessonScreens;
class NpcControl;
class ScreenFilter;
enum class HudAnchor : int;

/// The window that every tutorial draws with: it darkens field and display, lifts single things out of the dark, points
/// at them, explains, and takes all touches but the one that is asked for. TutorialManager::TutorialUI opens it. Each
/// part stays as it was set until it is switched off; what isn't there is passed over.
class TutorialGameWorldUI : public OrvaneUIControl {
public:
    using Action = std::function<void()>;
    static constexpr float BASIC_BLACKSCREEN_ALPHA = 0.6f;

    Ref<LessonScreens> lessons;      // of the prologue
    Ref<GuideImagePanel> imagePanel; // pictures that explain

    // The dark: over the field, over the field's display, over the windows.

    void ActivateFieldBlackScr(bool isOn, float alpha = BASIC_BLACKSCREEN_ALPHA);
    void ActivateBattleFieldBlackScr(bool isOn, float alpha = BASIC_BLACKSCREEN_ALPHA);
    void ActivateGameUIBlackScr(bool isOn, float alpha = BASIC_BLACKSCREEN_ALPHA);
    void ActivateScreen(float Character, float BattleField, float GameUI); // all three; below 0 is the basic darkness
    void ActivateScreen(bool active);                                      // all three, clear, and the mask
    void FadeInBlackMask(Action AfterWork, float duration);                // to black
    void FadeOutBlackMask(Action AfterWork, float duration);
    void FadeInOutBlackMask(Action AfterWork, float duration);

    // The mask, which keeps touches from all that isn't raised.

    void ActivateMask(bool active);
    void SetActiveMaskByTutorial(bool active);
    void ChangeAvtiveMask();
    bool IsMasking() const;

    // Raising above the dark. An object raised twice goes back to its first place.

    void HighlightGameUI(bool isOn, Ref<SceneObject> ui);
    void ClearHighlightUI();
    void HighlightNPC(bool isOn, Ref<NpcControl> npc); // with the own character; it takes touches through the mask

    // Texts.

    void SetHighlightHelp(Vector3 parentPosition, Vector2 highlightSize, const std::string& msg, HudAnchor parentAnchor,
                          HudAnchor helpAnchor); // beside an area that stays bright
    void ClearHighlightHelp();
    void ActivateInfoMsg(bool isOn, const std::string& msg = {});
    void ActivateInfoSuccess(Action afterWork); // ticks the message off
    bool IsSpeaking() const; // a message or a help text is shown, or all but the button that is asked for is dark

    // Fake buttons (TutorialPointers.cpp): the touch that is asked for lands on one that lies over the real button.

    struct FakeButton {
        Ref<SceneObject> button,
            buttonMiddle = {}; // with a BoxCollider; the touch effect's middle, if it isn't that one's
        bool touchEffect = false, arrowEffect = false;
        int dir = 0;
    };
    void InitFakeButton(const FakeButton& over, Action pressButton);
    void InitFakeButton(Action pressButton); // over the whole screen
    void ClearFakeButton();
    bool HasFakeButton() const { return !FakeButtonFlag; }
    Ref<Kit2dUIItem> FakeButtonItem() const { return fakeButton; }
    bool CloseAsAsked(); // presses the cross of the front window, if that is the touch that is asked for

    // Pointers.

    /// 0 above the target, 1 below it, 2 whichever is nearer the middle of the screen.
    void ActivateFloatingArrow(bool isOn, Ref<BoxCollider> targetObj = {}, int direction = 0);
    void ShowBlinkArrow(bool isOn);
    void ActivateFingerAnimation(bool isOn, bool toTheRight = false); // else it pushes the pad's lever up
    bool IsFingerShown() const;
    void SetTouchArea(bool isOn, Ref<SceneObject> parent = {}, Vector3 center = {});
    void SetBattleFieldMenu(bool isOn, Ref<SceneObject> parent = {});

    // The controls.

    void MoveVPadPosToShow(bool show, bool setPos);
    void SetInputButtonEnable(bool isAttack, bool isJump, bool isSkill);
    void InitTutorialUI() { SetInputButtonEnable(false, false, false); }
    void ClearTutoButtons(); // their highlights
    void ShowUpLeverAnimation(bool isOn);
    void ShowRightLeverAnimation(bool isOn);

    void ClearUI(); // all of it
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override { return false; } // it is no window of the player's
    void OnLateFrame() override;
    void OnDestroy() override;
    void NameFields(Fields& f) override;

private:
    static bool IsController(const SceneObject& ui);
    void MakeScreens();
    void LetMessagesThrough();
    void ClickFakeButton();
    void TouchRaisedNpc();
    void FollowTargets();
    void KeepRaised();
    void KeepPadRaised();
    void FollowNpc();
    void FollowTurnButton();
    void PointAside(Rect npc);
    void PlaceArrow();
    void PlaceInfoMsg();
    void ClearMenuAndTouchEffect();
    /// An effect that stands on another object, but outlives it.
    struct Effect {
        Ref<SceneObject> object, on;
        Vector3 offset;
        void Follow();
    };
    void Show(Effect& effect, const char* name, bool isOn, Ref<SceneObject> parent, Vector3 offset);
    Routine BlinkForwardArrow();
    Routine DragLever(bool toTheRight);

    Ref<ScreenFilter> fieldBlackScr, battleFieldBlackScr, gameUIBlackScr, helpScreen; // the last one has a hole
    Ref<SceneObject> tutorialUIMask, infoMsg, successMark, helpBox, floatingArrow;
    Ref<CustomTextMesh> infoText, helpText;
    Ref<Kit2dSprite> moveFinger, forwardArrow;
    Ref<Kit2dUIItem> fakeButton, npcTouch, turnTouch; // the last one lies over the button that turns the screen

    struct Raised {
        Ref<SceneObject> object;
        float z; // within its parent
    };
    std::vector<Raised> highlightObjZOrderList;
    std::array<Ref<SceneObject>, 2> shownPad; // with its touch area
    Ref<NpcControl> raisedNpc;
    bool _activeMask = false;

    Action FakeButtonEvent;
    Ref<SceneObject> ButtonForFake;
    std::pair<Ref<OrvaneUIControl>, Rect> lastTapped; // the button itself may have been replaced
    bool FakeButtonFlag = true; // no touch is awaited
    Ref<BoxCollider> arrowTarget;
    int arrowDirection = 0;
    Effect touchFX, battleFieldMenuFX;
    Routine blinkArrowCoroutine, arrowAniCoroutine;
};
