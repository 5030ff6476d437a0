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

/// The window that all tutorials use. It darkens the field and the HUD, highlights objects in front of the
/// darkness, points at them, shows explanations, and blocks all touches except the required one. Opened by
/// TutorialManager::TutorialUI. Each function's effect stays until it is switched off. Null objects are ignored.
class TutorialGameWorldUI : public OrvaneUIControl {
public:
    using Action = std::function<void()>;
    static constexpr float BASIC_BLACKSCREEN_ALPHA = 0.6f;

    Ref<LessonScreens> lessons;      // the screens of the prologue
    Ref<GuideImagePanel> imagePanel; // shows pictures with explanations

    // Darkness: over the field, over the HUD, and over the windows.

    void ActivateFieldBlackScr(bool isOn, float alpha = BASIC_BLACKSCREEN_ALPHA);
    void ActivateBattleFieldBlackScr(bool isOn, float alpha = BASIC_BLACKSCREEN_ALPHA);
    void ActivateGameUIBlackScr(bool isOn, float alpha = BASIC_BLACKSCREEN_ALPHA);
    // sets the darkness of all three; negative: the default
    void ActivateScreen(float Character, float BattleField, float GameUI);
    // removes the darkness of all three, and switches the mask on or off
    void ActivateScreen(bool active);
    void FadeInBlackMask(Action AfterWork, float duration); // fades to black
    void FadeOutBlackMask(Action AfterWork, float duration);
    void FadeInOutBlackMask(Action AfterWork, float duration);

    // The mask blocks touches on everything that isn't highlighted.

    void ActivateMask(bool active);
    void SetActiveMaskByTutorial(bool active);
    void ChangeAvtiveMask();
    bool IsMasking() const;

    // Highlighting moves objects in front of the darkness. Doing it twice doesn't change the position to which an
    // object returns.

    void HighlightGameUI(bool isOn, Ref<SceneObject> ui);
    void ClearHighlightUI();
    void HighlightNPC(bool isOn, Ref<NpcControl> npc); // also highlights the hero; taps on the NPC go through the mask

    // Texts.

    void SetHighlightHelp(Vector3 parentPosition, Vector2 highlightSize, const std::string& msg, HudAnchor parentAnchor,
                          HudAnchor helpAnchor); // explains an area that stays bright, with a text next to it
    void ClearHighlightHelp();
    void ActivateInfoMsg(bool isOn, const std::string& msg = {});
    void ActivateInfoSuccess(Action afterWork); // marks the message as done
    bool IsSpeaking() const; // true if a message or help text is visible, or everything except one button is dark

    // Fake buttons (TutorialPointers.cpp): an invisible button over the real one that receives the required tap.

    struct FakeButton {
        Ref<SceneObject> button,
            buttonMiddle = {}; // button: needs a BoxCollider; buttonMiddle: centre of the touch effect, if different
        bool touchEffect = false, arrowEffect = false;
        int dir = 0;
    };
    void InitFakeButton(const FakeButton& over, Action pressButton);
    void InitFakeButton(Action pressButton); // covers the whole screen
    void ClearFakeButton();
    bool HasFakeButton() const { return !FakeButtonFlag; }
    Ref<Kit2dUIItem> FakeButtonItem() const { return fakeButton; }
    bool CloseAsAsked(); // if the required tap is on the top window's close button, presses it

    // Pointers.

    /// direction 0: above the target, 1: below it, 2: on the side nearer to the middle of the screen.
    void ActivateFloatingArrow(bool isOn, Ref<BoxCollider> targetObj = {}, int direction = 0);
    void ShowBlinkArrow(bool isOn);
    // shows a finger that moves the joystick: to the right, or else up
    void ActivateFingerAnimation(bool isOn, bool toTheRight = false);
    bool IsFingerShown() const;
    void SetTouchArea(bool isOn, Ref<SceneObject> parent = {}, Vector3 center = {});
    void SetBattleFieldMenu(bool isOn, Ref<SceneObject> parent = {});

    // Controls.

    void MoveVPadPosToShow(bool show, bool setPos);
    void SetInputButtonEnable(bool isAttack, bool isJump, bool isSkill);
    void InitTutorialUI() { SetInputButtonEnable(false, false, false); }
    void ClearTutoButtons(); // removes the highlights of the controls
    void ShowUpLeverAnimation(bool isOn);
    void ShowRightLeverAnimation(bool isOn);

    void ClearUI(); // resets everything
    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    bool OnClickBackBtn() override { return false; } // the player can't close this window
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
    void PopInfoMsg();
    void PlaceInfoMsg();
    void ClearMenuAndTouchEffect();
    /// An effect attached to another object, but not destroyed with it.
    struct Effect {
        Ref<SceneObject> object, on;
        Vector3 offset;
        void Follow();
    };
    void Show(Effect& effect, const char* name, bool isOn, Ref<SceneObject> parent, Vector3 offset);
    Routine BlinkForwardArrow();
    Routine DragLever(bool toTheRight);

    Ref<ScreenFilter> fieldBlackScr, battleFieldBlackScr, gameUIBlackScr, helpScreen; // helpScreen has a hole
    Ref<SceneObject> tutorialUIMask, infoMsg, successMark, helpBox, floatingArrow;
    Ref<CustomTextMesh> infoText, helpText;
    Ref<Kit2dSprite> moveFinger, forwardArrow;
    Ref<Kit2dUIItem> fakeButton, npcTouch, turnTouch; // turnTouch covers the button that rotates the screen

    struct Raised {
        Ref<SceneObject> object;
        float z; // the object's original z, relative to its parent
    };
    std::vector<Raised> highlightObjZOrderList;
    std::array<Ref<SceneObject>, 2> shownPad; // the joystick and its touch area
    Ref<NpcControl> raisedNpc;
    bool _activeMask = false;

    Action FakeButtonEvent;
    Ref<SceneObject> ButtonForFake;
    // the window and the area that were tapped last; the button itself may have been replaced
    std::pair<Ref<OrvaneUIControl>, Rect> lastTapped;
    bool FakeButtonFlag = true; // true if no tap is required
    Ref<BoxCollider> arrowTarget;
    int arrowDirection = 0;
    Effect touchFX, battleFieldMenuFX;
    Routine blinkArrowCoroutine, arrowAniCoroutine;
};
