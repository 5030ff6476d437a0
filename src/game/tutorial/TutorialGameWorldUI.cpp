#include "game/tutorial/TutorialGameWorldUI.h"

#include "engine/Fields.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/Tween.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/Window.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/controls/UnitInputManager.h"
#include "game/director/BattleDisplay.h"
#include "game/director/ScreenFilter.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/placement/ScreenUI.h"
#include "game/npc/NpcControl.h"
#include "game/tutorial/FieldGuidance.h"
#include "game/tutorial/GuideImagePanel.h"
#include "game/tutorial/LessonScreens.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "user/character/OwnData.h"

COMPONENT(TutorialGameWorldUI);

using Curve = BattleDisplay::AnimCurveType;
using enum BattleDisplay::eOrvaneCameraType;

// Depths, from back to front: the HUD, windows, the darkness, highlighted objects, talks and messages.
static constexpr float DisplayDark = -60, WindowDark = -600, RaisedDepth = WindowDark - 11, MessageDepth = -680;
static constexpr Vector2 HelpBoxPadding{5, 4};
static constexpr float HelpBoxMargin = 1.5f, UprightHelpSize = 1.4f;

void TutorialGameWorldUI::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f.Optional("lessons", lessons);
    f.Optional("imagePanel", imagePanel);
    f("tutorialUIMask", tutorialUIMask);
    f("infoMsg", infoMsg);
    f("infoText", infoText);
    f("successMark", successMark);
    f("helpBox", helpBox);
    f("helpText", helpText);
    f("floatingArrow", floatingArrow);
    f("moveFinger", moveFinger);
    f("forwardArrow", forwardArrow);
    f("fakeButton", fakeButton);
    f("npcTouch", npcTouch);
    f("turnTouch", turnTouch);
}

void TutorialGameWorldUI::Init(const OpenRequest& data, bool) {
    OrvaneUIControl::Init(data, true);
    if (!gameUIBlackScr) MakeScreens();
    fakeButton->OnClick.RemoveOwner(this);
    fakeButton->OnClick.Add(this, [this] { ClickFakeButton(); });
    const auto mask = tutorialUIMask->Get<Kit2dUIItem>();
    mask->OnDown.RemoveOwner(this);
    mask->OnDown.Add(this, [this] { PopInfoMsg(); }); // so that a tap on something blocked isn't simply ignored
    npcTouch->OnClick.RemoveOwner(this);
    npcTouch->OnClick.Add(this, [this] { TouchRaisedNpc(); });
    turnTouch->OnClick.RemoveOwner(this);
    turnTouch->OnClick.Add(this, [] {
        if (const auto turn = BattleFieldUI::Instance()->ScreenUI) turn->Button()->OnClick();
    });
    OnClose.RemoveOwner(this);
    OnClose.Add(this, &TutorialGameWorldUI::ClearUI); // this window may be destroyed after the next one has opened
    uiManager->OnAfterChangeUI.RemoveOwner(this);
    uiManager->OnAfterChangeUI.Add(this, [this] { LetMessagesThrough(); });
}

void TutorialGameWorldUI::MakeScreens() {
    const auto make = [](BattleDisplay::eOrvaneCameraType camera, float depth) {
        const auto screen = BattleDisplay::Instance()->GetCommonFilter(camera, depth, {0, 0, 0, 0}, false);
        screen->Object().SetActive(false);
        return screen;
    };
    fieldBlackScr = make(MAIN, BD_Filters::mainDefaultZAxis);
    battleFieldBlackScr = make(UI, DisplayDark);
    gameUIBlackScr = make(UI, WindowDark);
    helpScreen = make(UI, WindowDark);
}

void TutorialGameWorldUI::OnDestroy() {
    if (!isDestroyed()) ClearUI();
    for (const auto& each : {fieldBlackScr, battleFieldBlackScr, gameUIBlackScr, helpScreen})
        if (each) Destroy(Ref(&each->Object()));
    OrvaneUIControl::OnDestroy();
}

void TutorialGameWorldUI::ClearUI() {
    if (const auto runner = CoroutineManager::Instance()) runner->RemoveAllCoroutines(this);
    MoveVPadPosToShow(false, true);
    ClearHighlightUI();
    if (lessons) lessons->UnsetTargetObect();
    ClearTutoButtons();
    ActivateFingerAnimation(false);
    ActivateInfoMsg(false);
    ActivateFieldBlackScr(false);
    ActivateBattleFieldBlackScr(false);
    ActivateGameUIBlackScr(false);
    ActivateFloatingArrow(false);
    ClearMenuAndTouchEffect();
    if (imagePanel) imagePanel->ActiveImageContainer(false, {});
}

// Darkness.

static void Darken(const Ref<ScreenFilter>& screen, bool isOn, float alpha) {
    if (!screen) return;
    screen->Object().SetActive(isOn);
    if (isOn) screen->SetColor({0, 0, 0, std::clamp(alpha, 0.f, 1.f)});
}

void TutorialGameWorldUI::ActivateFieldBlackScr(bool isOn, float alpha) { Darken(fieldBlackScr, isOn, alpha); }
void TutorialGameWorldUI::ActivateBattleFieldBlackScr(bool isOn, float alpha) {
    Darken(battleFieldBlackScr, isOn, alpha);
}
void TutorialGameWorldUI::ActivateGameUIBlackScr(bool isOn, float alpha) { Darken(gameUIBlackScr, isOn, alpha); }

void TutorialGameWorldUI::ActivateScreen(float Character, float BattleField, float GameUI) {
    const auto OrBasic = [](float alpha) { return alpha < 0 ? BASIC_BLACKSCREEN_ALPHA : alpha; };
    ActivateFieldBlackScr(true, OrBasic(Character));
    ActivateBattleFieldBlackScr(true, OrBasic(BattleField));
    ActivateGameUIBlackScr(true, OrBasic(GameUI));
}

void TutorialGameWorldUI::ActivateScreen(bool active) {
    SetActiveMaskByTutorial(active);
    ActivateFieldBlackScr(active, 0);
    ActivateBattleFieldBlackScr(active, 0);
    ActivateGameUIBlackScr(active, 0);
}

void TutorialGameWorldUI::FadeInBlackMask(Action AfterWork, float duration) {
    const auto atEnd = Bound(this, [this, AfterWork] {
        ActivateBattleFieldBlackScr(true, 1);
        if (AfterWork) AfterWork();
    });
    BattleDisplay::Instance()->bd_FadeEffect.Play(UI, Curve::LOGARITHMIC, duration, atEnd);
}

void TutorialGameWorldUI::FadeOutBlackMask(Action AfterWork, float duration) {
    BattleDisplay::Instance()->bd_FadeEffect.Play(UI, Curve::INVERTED_LOGARITHMIC, duration, std::move(AfterWork));
    ActivateBattleFieldBlackScr(true, 0);
}

void TutorialGameWorldUI::FadeInOutBlackMask(Action AfterWork, float duration) {
    const auto atEnd = Bound(this, [this, AfterWork] {
        ActivateBattleFieldBlackScr(true, 0);
        if (AfterWork) AfterWork();
    });
    BattleDisplay::Instance()->bd_FadeEffect.Play(UI, Curve::GAUSSIAN, duration, atEnd);
    ActivateBattleFieldBlackScr(true, 0);
}

// Mask.

static void LockController(bool locked) {
    if (const auto me = OwnCharacter(); me && me->playerInput) me->playerInput->IsControllerLocked = locked;
}

void TutorialGameWorldUI::ActivateMask(bool active) {
    tutorialUIMask->SetActive(active);
    LockController(active);
    LetMessagesThrough();
}

void TutorialGameWorldUI::SetActiveMaskByTutorial(bool active) {
    _activeMask = active;
    ChangeAvtiveMask();
}

void TutorialGameWorldUI::ChangeAvtiveMask() { ActivateMask(_activeMask || Tutorial()->DontDieTutorial()); }

bool TutorialGameWorldUI::IsMasking() const { return tutorialUIMask->ActiveSelf(); }

/// Moves talks in front of the mask, and also messages that no script expects but the player must answer. Ignores a
/// level-up card on top of them: it waits until the guide tutorial ends, so waiting for it would block both.
void TutorialGameWorldUI::LetMessagesThrough() {
    if (!uiManager || !IsMasking()) return;
    const auto& windows = uiManager->ItemList(OrvaneUIManager::normal);
    const auto top = std::find_if(windows.rbegin(), windows.rend(), [](const Ref<OrvaneUIControl>& each) {
        return each->IsActive() && !each->DeactivateIntentionally && each->UIType != UIControlType::LEVELUP_POPUP;
    });
    if (top == windows.rend()) return;
    const UIControlType* const messages[] = {UIControlType::COMMON_TALK_UI2, UIControlType::COMMON_POPUP_YES_NORMAL,
                                             UIControlType::COMMON_POPUP_YESorNO_NORMAL,
                                             UIControlType::COMMON_POPUP_YESorNO_SHOW_PRICE,
                                             UIControlType::DiskSpaceAlertPopup};
    if (std::ranges::count(messages, (*top)->UIType)) (*top)->Object().SetLocalPosition({0, 0, MessageDepth});
}

// Highlighting.

bool TutorialGameWorldUI::IsController(const SceneObject& ui) {
    const auto controls = UIInputManager::Instance();
    const auto isOf = [&](const ButtonControllerHandler& button) { return button.RootObject() == &ui; };
    return controls->vPad.PadSceneObject() == &ui || controls->vPad.PadTouchAreaSceneObject() == &ui ||
           isOf(controls->jumpButton) || isOf(controls->attackButton) ||
           std::ranges::any_of(controls->skillButton, isOf);
}

static void Raise(SceneObject& object, float z) {
    const Vector3 place = object.Position();
    object.SetPosition({place.x, place.y, z});
}

/// Restores z relative to the parent, which may itself have been moved forward earlier.
static void PutBack(SceneObject& object, float z) {
    const Vector3 place = object.LocalPosition();
    object.SetLocalPosition({place.x, place.y, z});
}

/// Keeps the joystick highlighted when the screen is rotated: landscape and portrait have separate joysticks.
void TutorialGameWorldUI::KeepPadRaised() {
    const VPad& pad = UIInputManager::Instance()->vPad;
    const auto before = std::exchange(shownPad, {pad.PadSceneObject(), pad.PadTouchAreaSceneObject()});
    for (size_t i = 0; i < before.size(); i++) {
        const auto raised = std::ranges::find(highlightObjZOrderList, before[i], &Raised::object);
        if (before[i] == shownPad[i] || !shownPad[i] || raised == highlightObjZOrderList.end()) continue;
        if (before[i]) PutBack(*before[i], raised->z);
        *raised = {shownPad[i], shownPad[i]->LocalPosition().z};
    }
}

/// Keeps objects highlighted: a list that is laid out again resets the z of its slots.
void TutorialGameWorldUI::KeepRaised() {
    KeepPadRaised();
    for (const Raised& each : highlightObjZOrderList)
        if (each.object && each.object->Position().z > RaisedDepth) Raise(*each.object, RaisedDepth);
}

void TutorialGameWorldUI::HighlightGameUI(bool isOn, Ref<SceneObject> ui) {
    if (!ui) return;
    ActivateGameUIBlackScr(isOn);
    const auto raised = std::ranges::find(highlightObjZOrderList, ui, &Raised::object);
    if (isOn) {
        if (raised == highlightObjZOrderList.end()) highlightObjZOrderList.push_back({ui, ui->LocalPosition().z});
        Raise(*ui, std::min(ui->Position().z, RaisedDepth)); // a talk's button is already in front
        if (!IsController(*ui)) LockController(true);
    } else if (raised != highlightObjZOrderList.end()) {
        PutBack(*ui, raised->z);
        highlightObjZOrderList.erase(raised);
    }
}

void TutorialGameWorldUI::ClearHighlightUI() {
    for (const Raised& each : std::exchange(highlightObjZOrderList, {}))
        if (each.object) PutBack(*each.object, each.z);
}

void TutorialGameWorldUI::HighlightNPC(bool isOn, Ref<NpcControl> npc) {
    if (!npc) return;
    raisedNpc = isOn ? npc : nullptr;
    npcTouch->Object().SetActive(isOn);
    FieldGuidance::Instance()->HighlightObjByRenderQueue(isOn, &npc->Object());
}

void TutorialGameWorldUI::TouchRaisedNpc() {
    if (raisedNpc) raisedNpc->OnTouchNpc();
}

// Texts.

static Vector2 PointOf(Vector2 size, HudAnchor anchor) {
    const int index = static_cast<int>(anchor);
    return {size.x * (static_cast<float>(index % 3) - 1) / 2, size.y * (1 - static_cast<float>(index / 3)) / 2};
}

/// Resizes the box to fit its text, and returns the new size.
static Vector2 FitAbout(CustomTextMesh& text, SceneObject& box) {
    const float scale = box.WorldScale().x;
    const Vector2 size = text.DrawnBounds().Size().XY() / scale + HelpBoxPadding;
    box.GetInChildren<Kit2dSlicedSprite>()->SetDimensions(size * PixelsPerUnit);
    return size * scale;
}

/// If the box covers the area that it explains, because it had to stay on the screen, moves it above, below or next to
/// the area.
static Vector2 BesideIfCovering(Vector2 place, Vector2 box, Rect area, Rect room) {
    const Vector2 inner = SizeOf(area) - Vector2{1, 1}, middle = CenterOf(area);
    if (!HasArea(Overlap(RectAround(place, box), RectAround(middle, inner)))) return place;
    const Vector2 away = (SizeOf(area) + box) / 2 + Vector2{HelpBoxMargin, HelpBoxMargin};
    for (const Vector2 other : {Vector2{place.x, middle.y + away.y}, {place.x, middle.y - away.y},
                                {middle.x + away.x, place.y}, {middle.x - away.x, place.y}})
        if (other.x >= room.x && other.x <= room.Right() && other.y >= room.y && other.y <= room.Top()) return other;
    return place;
}

void TutorialGameWorldUI::SetHighlightHelp(Vector3 parentPosition, Vector2 highlightSize, const std::string& msg,
                                           HudAnchor parentAnchor, HudAnchor helpAnchor) {
    ActivateGameUIBlackScr(false);
    helpScreen->Object().SetActive(true);
    helpScreen->SetColor({0, 0, 0, BASIC_BLACKSCREEN_ALPHA});
    helpScreen->SetHole(RectAround(parentPosition.XY(), highlightSize));
    helpBox->SetActive(true);
    const float grown = uiManager->uiCamera->ShowsPortrait() ? UprightHelpSize : 1;
    helpBox->SetLocalScale({grown, grown, 1});
    helpText->SetText(msg);
    const Vector2 box = FitAbout(*helpText, *helpBox);

    const Vector2 margin{HelpBoxMargin * 2, HelpBoxMargin * 2};
    Vector2 place = parentPosition.XY() + PointOf(highlightSize, parentAnchor) - PointOf(box + margin, helpAnchor);
    const Rect screen = uiManager->uiCamera->ScreenExtents();
    const Vector2 room = (SizeOf(screen) - box) / 2 - Vector2{1, 1}, middle = CenterOf(screen);
    place = {std::clamp(place.x, middle.x - room.x, middle.x + room.x),
             std::clamp(place.y, middle.y - room.y, middle.y + room.y)};
    place = BesideIfCovering(place, box, RectAround(parentPosition.XY(), highlightSize), RectAround(middle, room * 2));
    helpBox->SetPosition({place.x, place.y, helpBox->Position().z});
}

void TutorialGameWorldUI::ClearHighlightHelp() {
    ActivateGameUIBlackScr(false);
    if (helpScreen) helpScreen->Object().SetActive(false);
    helpBox->SetActive(false);
}

bool TutorialGameWorldUI::IsSpeaking() const {
    const bool asksForAButton = gameUIBlackScr && gameUIBlackScr->Object().ActiveInScene();
    return asksForAButton || infoMsg->ActiveInScene() || helpBox->ActiveInScene();
}

void TutorialGameWorldUI::ActivateInfoMsg(bool isOn, const std::string& msg) {
    Tweens::KillOf(infoMsg.Get());
    infoMsg->SetActive(isOn);
    successMark->SetActive(false);
    if (!isOn) return;
    if (infoText->Text() != msg) infoText->SetText(msg);
    infoText->SetColor({1, 1, 1, 1});
    PopInfoMsg();
    ActivateGameUIBlackScr(true);
}

void TutorialGameWorldUI::PopInfoMsg() {
    Tweens::KillOf(infoMsg.Get());
    infoMsg->SetLocalScale({0.6f, 0.6f, 1});
    Tweens::Scale(infoMsg, {1, 1, 1}, 0.2f).SetUnscaled();
}

void TutorialGameWorldUI::ActivateInfoSuccess(Action afterWork) {
    const auto controls = UIInputManager::Instance();
    controls->vPad.ForceTouchEnd();
    controls->input.SetActive(false);
    successMark->SetActive(true);
    successMark->SetLocalScale({2, 2, 1});
    Tweens::Scale(successMark, {1, 1, 1}, 0.25f).SetUnscaled();
    infoText->SetColor({0.5f, 0.5f, 0.5f, 1});
    FieldGuidance::Instance()->AddDelayEvent(1, Bound(this, [this, afterWork] {
        UIInputManager::Instance()->input.SetActive(true);
        ActivateInfoMsg(false);
        if (afterWork) afterWork();
    }));
}
