#include "game/tutorial/LessonScreens.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "game/character/player/UIInputManager.h"
#include "game/director/BattleDisplay.h"
#include "game/travel/FieldPortalUI.h"
#include "game/tutorial/FieldGuidance.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(LessonScreens);

static constexpr float Dim = TutorialGameWorldUI::BASIC_BLACKSCREEN_ALPHA;
static constexpr float Beat = 0.8f; // seconds between the parts of an introduction
static constexpr int MoveText = 166000, JumpText = 166048, AttackText = 166002, SkillText = 166003, PortalName = 261489;

static UIInputManager& Controls() { return *UIInputManager::Instance(); }

void LessonScreens::NameFields(Fields& f) {
    f("TargetObject", TargetObject);
    f("portalTemplate", portalTemplate);
    f("battleTutorialSkipButton", battleTutorialSkipButton);
}

TutorialGameWorldUI& LessonScreens::Overlay() const { return *Object().GetInParents<TutorialGameWorldUI>(); }

/// Runs `action` after a delay, which starts when the previous action has run.
static void Later(LessonScreens* owner, float seconds, std::function<void()> action) {
    FieldGuidance::Instance()->AddDelayEvent(seconds, Bound(owner, std::move(action)));
}

static void RaisePad(TutorialGameWorldUI& overlay, bool isOn) {
    overlay.HighlightGameUI(isOn, Controls().vPad.PadSceneObject());
    overlay.HighlightGameUI(isOn, Controls().vPad.PadTouchAreaSceneObject());
}

// The target.

void LessonScreens::PlaceTarget(Ref<SceneObject> original) {
    UnsetTargetObect();
    targetGO = Instantiate(original, target);
    if (!targetGO) return;
    targetGO->SetLayerOfTree(0);
    targetGO->SetActive(true);
}

void LessonScreens::SetTargetObject() { PlaceTarget(TargetObject); }
void LessonScreens::UnsetTargetObect() { Destroy(std::exchange(targetGO, nullptr)); }

void LessonScreens::CreateTargetPointingArrow() const {
    if (targetGO)
        BattleDisplay::Instance()->bd_OffScreenPointer.Play(BattleDisplay::eScreenPointerType::RED,
                                                            BattleDisplay::ePointerAnimation::BLINK, targetGO, {}, {},
                                                            true, true, 0.05f);
}

// Touches.

void LessonScreens::WatchTouches() {
    if (checkTouchCoroutine) CoroutineManager::Instance()->RemoveCoroutine(this, checkTouchCoroutine);
    checkTouchCoroutine = CoroutineManager::Instance()->AddCoroutine(this, CheckTouchCoroutine());
}

static bool IsTouchingControls() {
    return Controls().vPad.IsTouching() || Controls().jumpButton.IsPressed() || Controls().attackButton.IsPressed();
}

Routine LessonScreens::CheckTouchCoroutine() {
    for (bool was = IsTouchingControls();;) {
        co_yield nullptr;
        const bool is = IsTouchingControls();
        if (std::exchange(was, is) != is && touchingEvent) touchingEvent(is);
    }
}

void LessonScreens::ClearHideControlUICoroutine() {
    touchingEvent = {};
    if (const auto runner = CoroutineManager::Instance(); runner && checkTouchCoroutine)
        runner->RemoveCoroutine(this, std::exchange(checkTouchCoroutine, nullptr));
}

// Walking.

void LessonScreens::InitMoveTutorial() {
    SetTargetObject();
    Overlay().SetInputButtonEnable(false, false, false);
}

void LessonScreens::ShowMoveUI() {
    TutorialGameWorldUI& overlay = Overlay();
    overlay.ActivateInfoMsg(true, cText::GetText(MoveText));
    overlay.ActivateGameUIBlackScr(true, Dim);
    overlay.ActivateMask(true);
    Later(this, Beat, [this] {
        Overlay().MoveVPadPosToShow(true, true);
        RaisePad(Overlay(), true);
        Controls().vPad.ShowHighlightEffect(true);
    });
    Later(this, Beat, [this] { Overlay().ActivateFingerAnimation(true, true); });
    touchingEvent = [this](bool isTouching) { OnMoveTouch(isTouching); };
    WatchTouches();
}

void LessonScreens::OnMoveTouch(bool isTouching) {
    const bool on = !isTouching;
    TutorialGameWorldUI& overlay = Overlay();
    FieldGuidance::Instance()->ClearDelayEvent(); // a player who is already moving needs no introduction
    overlay.ActivateFingerAnimation(on, true);
    if (on) overlay.MoveVPadPosToShow(true, true);
    RaisePad(overlay, on);
    overlay.ActivateGameUIBlackScr(on, Dim);
    overlay.ActivateMask(on);
    Controls().vPad.ShowOnlyMaintainHighlightEffect(on);
}

void LessonScreens::HideMoveUI() {
    TutorialGameWorldUI& overlay = Overlay();
    ClearHideControlUICoroutine();
    FieldGuidance::Instance()->ClearDelayEvent();
    Controls().vPad.ShowHighlightEffect(false);
    overlay.ActivateFingerAnimation(false, true);
    overlay.MoveVPadPosToShow(false, true);
    RaisePad(overlay, false);
    CreateTargetPointingArrow();
}

void LessonScreens::ShutdownMoveTutorial() {
    UnsetTargetObect();
    Overlay().ActivateFingerAnimation(false, true);
    Overlay().ShowBlinkArrow(false);
}

// Jumping.

void LessonScreens::InitMovingJumpUI() {
    SetTargetObject();
    Overlay().SetInputButtonEnable(false, true, false);
}

void LessonScreens::ShowMovingJumpUI() {
    TutorialGameWorldUI& overlay = Overlay();
    overlay.ActivateInfoMsg(true, cText::GetText(JumpText));
    overlay.ActivateGameUIBlackScr(true, Dim);
    overlay.ActivateMask(true);
    touchingEvent = [this](bool isTouching) { OnJumpTouch(isTouching); };
    Later(this, Beat, [this] {
        Overlay().MoveVPadPosToShow(true, true);
        Controls().vPad.ShowOnlyMaintainHighlightEffect(true);
        RaisePad(Overlay(), true);
        Overlay().ActivateFingerAnimation(true, true);
    });
    Later(this, Beat, [this] {
        Overlay().HighlightGameUI(true, Controls().jumpButton.RootObject());
        Controls().jumpButton.ShowHighlightEffect(true);
    });
    Later(this, Beat, [this] {
        Overlay().ActivateFloatingArrow(true, Controls().jumpButton.GetTouchBox());
        WatchTouches();
    });
}

void LessonScreens::OnJumpTouch(bool isTouching) {
    const bool on = !isTouching;
    TutorialGameWorldUI& overlay = Overlay();
    overlay.ActivateFingerAnimation(on, true);
    if (on) {
        overlay.MoveVPadPosToShow(true, true);
        RaisePad(overlay, true);
        overlay.HighlightGameUI(true, Controls().jumpButton.RootObject());
    } else {
        overlay.ClearHighlightUI();
    }
    overlay.ActivateGameUIBlackScr(on, Dim);
    overlay.ActivateMask(on);
    overlay.ActivateFloatingArrow(on, Controls().jumpButton.GetTouchBox());
    Controls().vPad.ShowOnlyMaintainHighlightEffect(on);
    Controls().jumpButton.ShowOnlyMaintainHighlightEffect(on);
}

void LessonScreens::HideMovingJumpUI() {
    TutorialGameWorldUI& overlay = Overlay();
    FieldGuidance::Instance()->ClearDelayEvent();
    ClearHideControlUICoroutine();
    UnsetTargetObect();
    overlay.ActivateFingerAnimation(false, true);
    Controls().vPad.ShowOnlyMaintainHighlightEffect(false);
    overlay.MoveVPadPosToShow(false, false);
    overlay.ActivateFloatingArrow(false);
    overlay.HighlightGameUI(false, Controls().jumpButton.RootObject());
    RaisePad(overlay, false);
    Controls().jumpButton.ShowHighlightEffect(false);
}

// Attacking.

void LessonScreens::ShowNormalAttackUI() {
    TutorialGameWorldUI& overlay = Overlay();
    overlay.ActivateInfoMsg(true, cText::GetText(AttackText));
    overlay.ActivateGameUIBlackScr(true, Dim);
    overlay.ActivateMask(true);
    Later(this, Beat, [this] {
        Overlay().SetInputButtonEnable(true, true, false);
        Overlay().HighlightGameUI(true, Controls().attackButton.RootObject());
        Controls().attackButton.ShowHighlightEffect(true);
    });
    Later(this, Beat, [this] {
        Overlay().ActivateFloatingArrow(true, Controls().attackButton.GetTouchBox());
        WatchTouches();
    });
}

void LessonScreens::HideNormalAttackUI() {
    TutorialGameWorldUI& overlay = Overlay();
    ClearHideControlUICoroutine();
    FieldGuidance::Instance()->ClearDelayEvent();
    Controls().attackButton.ShowHighlightEffect(false);
    overlay.ActivateFingerAnimation(false);
    overlay.MoveVPadPosToShow(false, true);
    overlay.ActivateInfoMsg(false);
    overlay.ActivateFloatingArrow(false);
    overlay.HighlightGameUI(false, Controls().attackButton.RootObject());
    overlay.ActivateGameUIBlackScr(false);
    overlay.ActivateMask(false);
}

// Skills.

void LessonScreens::ShowSkillUI(Action skill_1, Action skill_2, Action skill_3, Action AfterWork) {
    TutorialGameWorldUI& overlay = Overlay();
    overlay.ActivateGameUIBlackScr(true, 0);
    overlay.ActivateFieldBlackScr(true, Dim);
    overlay.ActivateMask(true);
    int index = 0;
    for (const auto& [delay, skill] : {std::pair{0.1f, skill_1}, {0.4f, skill_2}, {0.7f, skill_3}}) {
        Later(this, delay, [this, index, skill] {
            if (index == 0) Overlay().SetInputButtonEnable(true, true, true);
            if (skill) skill();
            Controls().skillButton[index].ShowHighlightEffect(true);
        });
        index++;
    }
    Later(this, 1, [this, AfterWork] {
        TutorialGameWorldUI& ui = Overlay();
        ui.ActivateFieldBlackScr(false);
        ui.ActivateMask(false);
        ui.ActivateInfoMsg(true, cText::GetText(SkillText));
        for (int i = 0; i < UIInputManager::PetSkills; i++)
            ui.HighlightGameUI(true, Controls().skillButton[i].RootObject());
        ui.ActivateGameUIBlackScr(true, Dim);
        if (AfterWork) AfterWork();
    });
}

void LessonScreens::HideSkillUI() {
    TutorialGameWorldUI& overlay = Overlay();
    overlay.ActivateInfoMsg(false);
    overlay.ActivateGameUIBlackScr(false);
    overlay.ActivateMask(false);
    overlay.ClearHighlightUI();
    for (int i = 0; i < UIInputManager::PetSkills; i++) Controls().skillButton[i].ShowHighlightEffect(false);
}

// Skipping.

void LessonScreens::ShowBattleTutorialSkipButton(Action action) {
    battleTutorialSkipButton->OnClick.Clear();
    battleTutorialSkipButton->OnClick.Add(this, std::move(action));
    battleTutorialSkipButton->Object().SetActive(true);
}

void LessonScreens::HideBattleTutorialSkipButton() { battleTutorialSkipButton->Object().SetActive(false); }
bool LessonScreens::OffersSkip() const { return battleTutorialSkipButton->Object().ActiveSelf(); }

// The portal.

Ref<SceneObject> LessonScreens::MakeFakePortal() {
    PlaceTarget(portalTemplate);
    if (const auto plate = targetGO ? targetGO->Get<FieldPortalUI>() : nullptr)
        plate->SetPortalName(cText::GetText(PortalName));
    CreateTargetPointingArrow();
    return targetGO;
}

void LessonScreens::ShowHowToUsePortal() {
    TutorialGameWorldUI& overlay = Overlay();
    overlay.MoveVPadPosToShow(true, true);
    overlay.HighlightGameUI(true, Controls().vPad.PadSceneObject());
    Controls().vPad.ShowOnlyMaintainHighlightEffect(true);
    overlay.ActivateFingerAnimation(true);
    overlay.ActivateGameUIBlackScr(true, 0);
}

void LessonScreens::HideHowToUsePortal() {
    TutorialGameWorldUI& overlay = Overlay();
    Controls().vPad.ShowOnlyMaintainHighlightEffect(false);
    overlay.ActivateFingerAnimation(false);
    overlay.HighlightGameUI(false, Controls().vPad.PadSceneObject());
    overlay.MoveVPadPosToShow(false, false);
    overlay.ActivateGameUIBlackScr(false);
}

void LessonScreens::HidePortalUI() { Overlay().ActivateGameUIBlackScr(false); }

void LessonScreens::ShutdownTutorial() {
    UnsetTargetObect();
    Overlay().ActivateFloatingArrow(false);
    Overlay().ActivateInfoMsg(false);
}
