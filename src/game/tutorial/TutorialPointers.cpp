// Pointers and fake buttons of the tutorial's window. They follow their targets instead of being children of them,
// because a target may be destroyed.
#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/Rects.h"
#include "engine/draw/Camera.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/sprites/Kit2dSprite.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/UIInputManager.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/director/BattleDisplay.h"
#include "game/director/ScreenFilter.h"
#include "game/effects/EffectManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/TutorialButton.h"
#include "game/hud/placement/ScreenUI.h"
#include "game/npc/NpcControl.h"
#include "game/tutorial/FieldGuidance.h"
#include "game/tutorial/TutorialGameWorldUI.h"
#include "game/tutorial/TutorialManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/framework/layout/Arrangement.h"
#include "ground/ui/framework/layout/GrowsUpright.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "user/character/OwnData.h"

static constexpr float ArrowDistance = 5, EffectLift = -10, FakeButtonLift = -3;
static constexpr int NoArrow = 8; // a larger direction means that there is no arrow
static constexpr float DragLength = 10, ForwardArrowPlace = 40, ForwardArrowSize = 1.7f;

// Fake buttons.

void TutorialGameWorldUI::InitFakeButton(const FakeButton& over, Action pressButton) {
    const auto box = over.button->Get<BoxCollider>();
    if (!box) return;
    if (ButtonForFake && ButtonForFake != over.button) HighlightGameUI(false, ButtonForFake);
    ButtonForFake = over.button;
    HighlightGameUI(true, over.button);
    if (over.touchEffect && over.buttonMiddle) SetTouchArea(true, over.buttonMiddle);
    else if (over.touchEffect) SetTouchArea(true, over.button, box->center);
    if (over.arrowEffect && over.dir <= NoArrow) ActivateFloatingArrow(true, box, over.dir);
    FakeButtonEvent = std::move(pressButton);
    FakeButtonFlag = false;
    FollowTargets();
}

void TutorialGameWorldUI::InitFakeButton(Action pressButton) {
    if (ButtonForFake && ButtonForFake != tutorialUIMask) HighlightGameUI(false, ButtonForFake);
    ButtonForFake = tutorialUIMask;
    FakeButtonEvent = std::move(pressButton);
    FakeButtonFlag = false;
    FollowTargets();
}

void TutorialGameWorldUI::ClickFakeButton() {
    if (FakeButtonFlag || (ButtonForFake && !ButtonForFake->ActiveInScene())) return;
    const Action pressed = FakeButtonEvent;
    ClearFakeButton();
    DoubleTap::CountIt();
    if (pressed) pressed();
}

bool TutorialGameWorldUI::CloseAsAsked() {
    const auto cross = ButtonForFake && HasFakeButton() ? ButtonForFake->Get<TutorialButton>() : nullptr;
    const auto front = OrvaneUIManager::GetTopUIControlByUIView();
    if (!cross || cross->TutoTag != TutorialTag::CloseButton || !front ||
        ButtonForFake->GetInParents<OrvaneUIControl>() != front)
        return false;
    ClickFakeButton();
    return true;
}

void TutorialGameWorldUI::ClearFakeButton() {
    if (const auto button = std::exchange(ButtonForFake, nullptr); button != tutorialUIMask) {
        HighlightGameUI(false, button);
        if (const auto box = button ? button->Get<BoxCollider>() : nullptr)
            lastTapped = {OrvaneUIManager::GetTopUIControlByUIView(), box->WorldRect()};
    }
    ActivateFloatingArrow(false);
    fakeButton->Object().SetActive(false);
    FakeButtonFlag = true;
}

void TutorialGameWorldUI::OnLateFrame() { FollowTargets(); }

/// Fits the touch effect's frame to the button. The frame has the size of a slot, but buttons may be wider.
static void FitFrame(const SceneObject& effect, const SceneObject& button) {
    constexpr float slot = 62 / PixelsPerUnit;
    const auto box = button.Get<BoxCollider>();
    const Rect area = box ? box->WorldRect() : Placed(RoomOf(button), button.Matrix());
    for (const auto& system : effect.GetAllInChildren<ParticleSystem>(true))
        if (HasArea(area) && system->settings.box == Vector2{}) system->settings.stretch = SizeOf(area) / slot;
}

void TutorialGameWorldUI::FollowTargets() {
    KeepRaised();
    const auto box = ButtonForFake && ButtonForFake->ActiveInScene() ? ButtonForFake->Get<BoxCollider>() : nullptr;
    fakeButton->Object().SetActive(!FakeButtonFlag && box);
    if (box) {
        const Rect area = box->WorldRect();
        const auto touch = fakeButton->Object().Get<BoxCollider>();
        touch->center = {};
        touch->size = {area.width + 0.2f, area.height + 0.2f, 1};
        const float z = ButtonForFake->Position().z + box->center.z - box->size.z + FakeButtonLift;
        fakeButton->Object().SetPosition({area.x + area.width / 2, area.y + area.height / 2, z});
    }
    PlaceArrow();
    PlaceInfoMsg();
    touchFX.Follow();
    if (touchFX.object && touchFX.on) FitFrame(*touchFX.object, *touchFX.on);
    battleFieldMenuFX.Follow();
    FollowNpc();
    FollowTurnButton();
}

/// Lets the player rotate the screen in every lesson that shows the field.
void TutorialGameWorldUI::FollowTurnButton() {
    const auto display = BattleFieldUI::Instance();
    const auto turn = display && display->ScreenUI ? display->ScreenUI->Button() : nullptr;
    // landscape and portrait have their own controls
    const bool asksForControl = ButtonForFake && IsController(*ButtonForFake);
    const bool isInReach = IsMasking() && turn && turn->Object().ActiveInScene() && !uiManager->IsActiveUIItem() &&
                           !asksForControl;
    turnTouch->Object().SetActive(isInReach);
    if (!isInReach) return;
    const Rect area = turn->Object().Get<BoxCollider>()->WorldRect();
    turnTouch->Object().Get<BoxCollider>()->size = {area.width, area.height, 1};
    turnTouch->Object().SetPosition({CenterOf(area).x, CenterOf(area).y, turnTouch->Object().Position().z});
}

/// Makes a hole in the darkness for the hero and the NPC. The HUD's darkness also covers the field.
void TutorialGameWorldUI::FollowNpc() {
    if (!battleFieldBlackScr) return;
    if (!raisedNpc || !raisedNpc->NpcBoxCol || !uiManager) {
        if (!blinkArrowCoroutine) forwardArrow->Object().SetActive(false);
        return battleFieldBlackScr->CloseHole();
    }
    const auto field = BattleDisplay::Instance()->mainCam.camera->ScreenCamera();
    const auto ui = uiManager->uiCamera->ScreenCamera();
    const auto onUI = [&](Rect area) {
        const auto place = [&](float x, float y) { return ui->ScreenToWorld(field->WorldToScreen({x, y, 0})).XY(); };
        return RectBetween(place(area.x, area.y), place(area.Right(), area.Top()));
    };
    const Rect npc = onUI(raisedNpc->NpcBoxCol->WorldRect());
    npcTouch->Object().Get<BoxCollider>()->size = {npc.width, npc.height, 1};
    npcTouch->Object().SetPosition({CenterOf(npc).x, CenterOf(npc).y, npcTouch->Object().Position().z});
    const auto me = OwnCharacter();
    battleFieldBlackScr->SetHole(me ? Union(npc, onUI(me->playerHealth->HitAreaWorldCoord())) : npc);
    PointAside(npc);
}

/// Shows an arrow towards an NPC who is off screen, which is more likely in portrait.
void TutorialGameWorldUI::PointAside(Rect npc) {
    const Rect screen = uiManager->uiCamera->ScreenExtents();
    const float middle = CenterOf(npc).x;
    const bool isLeft = middle < screen.x, isOutside = isLeft || middle > screen.Right();
    forwardArrow->Object().SetActive(isOutside);
    if (!isOutside) return;
    const float side = isLeft ? -1.f : 1.f;
    forwardArrow->Object().SetLocalScale({side * ForwardArrowSize, ForwardArrowSize, 1});
    forwardArrow->SetAlpha(0.6f + 0.4f * std::sin(Clock::Time() * 6));
    MoveLocally(forwardArrow->Object(), {side * ForwardArrowPlace, 0});
}

/// Adds what a message should leave visible: texts, and slots and buttons outside lists.
static void AddPartsOf(const SceneObject& panel, std::vector<Rect>& parts) {
    for (const SceneObject* each : panel.Tree(false)) {
        if (const auto text = each->Get<CustomTextMesh>())
            parts.push_back(RectAround(text->DrawnBounds().center.XY(), text->DrawnBounds().Size().XY()));
        const auto sprite = each->Get<Kit2dSprite>();
        const bool isEmptySlot = sprite && sprite->SpriteName() == "slot_empty";
        const auto box = each->Get<Kit2dUIItem>() ? each->Get<BoxCollider>() : nullptr;
        if ((!isEmptySlot && !box) || each->GetInParents<Kit2dUIScrollableArea>()) continue;
        parts.push_back(box ? box->WorldRect() : Placed(RectOf(sprite->GetBounds()), each->Matrix()));
    }
}

/// The outermost panel with this button, such as an item's details in front of the bag.
static const SceneObject* PanelOf(const SceneObject* button) {
    const SceneObject* root = OrvaneUIManager::Instance()->uiRoot.Get();
    while (button && button->Parent() && button->Parent() != root) button = button->Parent().Get();
    return button;
}

/// Places the message near the top, or elsewhere if it would cover its subject there, or more of the window and of the
/// last tapped area. In landscape, many windows have room only on one side. In the prologue, the message is above the
/// monster's HP bar.
void TutorialGameWorldUI::PlaceInfoMsg() {
    if (!infoMsg->ActiveSelf()) return;
    const float grown = infoMsg->GetInChildren<GrowsUpright>()->Scale();
    const Rect screen = uiManager->uiCamera->ScreenExtents();
    const bool upright = grown > 1;
    float first = upright ? 9 : 16; // in portrait, the message is below the notices
    if (Tutorial()->isPrologTutorial()) first = upright ? 25 : screen.Top() - 7;
    const float lowest = screen.y + 4 * grown, highest = screen.Top() - 4 * grown;
    const float heights[] = {
        first * grown, -4 * grown, -18 * grown, 6 * grown, -11 * grown, -28 * grown, std::max(-36 * grown, lowest),
        lowest,        highest};
    const float textWidth = infoText->DrawnBounds().Size().x / infoMsg->LocalScale().x;
    const Vector2 size{textWidth + 6 * grown, 8 * grown};
    const auto window = OrvaneUIManager::GetTopUIControlByUIView();
    const float side = screen.Right() - size.x / 2 - 5;
    std::vector<Vector2> places;
    for (const float x : {0.f, side, -side})
        for (const float y : heights)
            if (x == 0 || (window && !upright)) places.push_back({x, y});
    constexpr Vector2 arrowSize{6, 7};
    const auto box = ButtonForFake && ButtonForFake != tutorialUIMask ? ButtonForFake->Get<BoxCollider>() : nullptr;
    std::vector<Rect> parts;
    if (window) AddPartsOf(window->Object(), parts);
    if (const auto panel = PanelOf(ButtonForFake.Get()); window && box && panel != &window->Object())
        AddPartsOf(*panel, parts);
    if (window && window == lastTapped.first) parts.push_back(lastTapped.second);
    const auto harm = [&](Vector2 place) {
        const auto isCovered = [area = RectAround(place, size)](const Rect& part) {
            return HasArea(Overlap(area, part));
        };
        const bool isOnArrow =
            floatingArrow->ActiveSelf() && isCovered(RectAround(floatingArrow->Position().XY(), arrowSize));
        const bool isFree = !isOnArrow && (!box || !isCovered(box->WorldRect()));
        return isFree ? std::ranges::count_if(parts, isCovered) : std::numeric_limits<std::ptrdiff_t>::max();
    };
    const Vector2 best = *std::ranges::min_element(places, {}, harm);
    infoMsg->SetLocalPosition({best.x, best.y, infoMsg->LocalPosition().z});
}

// Arrows.

void TutorialGameWorldUI::ActivateFloatingArrow(bool isOn, Ref<BoxCollider> targetObj, int direction) {
    if (isOn == bool(arrowTarget) || (isOn && !targetObj)) return;
    arrowTarget = isOn ? targetObj : nullptr;
    arrowDirection = direction;
    PlaceArrow();
}

void TutorialGameWorldUI::PlaceArrow() {
    const bool shows = arrowTarget && arrowTarget->Object().ActiveInScene();
    floatingArrow->SetActive(shows);
    if (!shows) return;
    const Rect area = arrowTarget->WorldRect();
    const Vector2 middle{area.x + area.width / 2, area.y + area.height / 2};
    const Rect screen = uiManager->uiCamera->ScreenExtents();
    const bool hasRoomAbove = area.Top() + 2 * ArrowDistance < screen.Top();
    const bool below =
        arrowDirection == 1 || !hasRoomAbove || (arrowDirection == 2 && arrowTarget->Object().Position().y > 0);
    const float y = below ? area.y - ArrowDistance : area.Top() + ArrowDistance;
    floatingArrow->SetLocalRotation(Quaternion::Euler(0, 0, below ? 180.f : 0.f));
    floatingArrow->SetPosition({middle.x, y, arrowTarget->Object().Position().z - 2});
}

void TutorialGameWorldUI::ShowBlinkArrow(bool isOn) {
    const auto runner = CoroutineManager::Instance();
    if (isOn == bool(blinkArrowCoroutine)) return;
    forwardArrow->Object().SetActive(isOn);
    if (isOn) blinkArrowCoroutine = runner->AddCoroutine(this, BlinkForwardArrow());
    else runner->RemoveCoroutine(this, std::exchange(blinkArrowCoroutine, nullptr));
}

Routine TutorialGameWorldUI::BlinkForwardArrow() {
    for (float alpha = 0, way = 1;; alpha = std::clamp(alpha + way * Clock::DeltaTime() * 4, 0.f, 1.f)) {
        if (alpha >= 1) way = -1;
        if (alpha <= 0) way = 1;
        forwardArrow->SetAlpha(alpha);
        co_yield nullptr;
    }
}

// The finger on the joystick.

bool TutorialGameWorldUI::IsFingerShown() const { return moveFinger->Object().ActiveSelf(); }

void TutorialGameWorldUI::ActivateFingerAnimation(bool isOn, bool toTheRight) {
    if (const auto runner = CoroutineManager::Instance()) {
        if (arrowAniCoroutine) runner->RemoveCoroutine(this, std::exchange(arrowAniCoroutine, nullptr));
        if (isOn) {
            UIInputManager::Instance()->vPad.ForceShowLever();
            arrowAniCoroutine = runner->AddCoroutine(this, DragLever(toTheRight));
        }
    }
    moveFinger->Object().SetActive(isOn);
}

Routine TutorialGameWorldUI::DragLever(bool toTheRight) {
    for (float t = 0;;) {
        const auto controls = UIInputManager::Instance();
        const auto pad = controls->vPad.PadSceneObject();
        if (pad && controls->input.activeSelf && !std::ranges::count(highlightObjZOrderList, pad, &Raised::object))
            HighlightGameUI(true, pad);
        const Vector3 way = toTheRight ? Vector3{DragLength * t, 0, 0} : Vector3{0, DragLength * t, 0};
        if (pad) moveFinger->Object().SetPosition(pad->Position() + way * pad->WorldScale().x + Vector3{0, 0, -2});
        controls->vPad.SetHandleLocalPos(way);
        if (t <= 0) {
            moveFinger->SetSprite("scene_icon_160");
            co_yield CoroutineManager::Wait(0.3f);
            moveFinger->SetSprite("scene_icon_159");
            co_yield CoroutineManager::Wait(0.3f);
        }
        t = std::min(1.f, t + Clock::DeltaTime() * 2);
        if (t >= 1) {
            t = 0;
            co_yield CoroutineManager::Wait(0.8f);
        }
        co_yield nullptr;
    }
}

// Effects.

void TutorialGameWorldUI::Effect::Follow() {
    if (!object) return;
    object->SetActive(on && on->ActiveInScene());
    if (on) object->SetPosition(on->Position() + offset + Vector3{0, 0, EffectLift});
}

void TutorialGameWorldUI::Show(Effect& effect, const char* name, bool isOn, Ref<SceneObject> parent, Vector3 offset) {
    if (isOn && !effect.object) {
        effect.object = SceneObject::Create(name, &Object());
        effect.object->layer = Object().layer;
        EffectManager::Instance()->CreateUIEffect(name, effect.object, false);
    }
    effect.on = isOn ? parent : nullptr;
    effect.offset = offset;
    effect.Follow();
}

void TutorialGameWorldUI::SetTouchArea(bool isOn, Ref<SceneObject> parent, Vector3 center) {
    Show(touchFX, "UI_FX_Alarm_Tuto", isOn, parent, center);
}

void TutorialGameWorldUI::SetBattleFieldMenu(bool isOn, Ref<SceneObject> parent) {
    Show(battleFieldMenuFX, "UI_FX_Alarm_Normal", isOn, parent, {});
}

void TutorialGameWorldUI::ClearMenuAndTouchEffect() {
    for (Effect* each : {&touchFX, &battleFieldMenuFX}) Destroy(std::exchange(*each, {}).object);
}

// Controls.

void TutorialGameWorldUI::MoveVPadPosToShow(bool show, bool setPos) { FieldGuidance::MoveVPadPosToShow(show, setPos); }

void TutorialGameWorldUI::SetInputButtonEnable(bool isAttack, bool isJump, bool isSkill) {
    const auto controls = UIInputManager::Instance();
    controls->attackButton.SetActiveButton(isAttack);
    controls->jumpButton.SetActiveButton(isJump);
    for (auto& each : controls->skillButton) each.SetActiveButton(isSkill);
}

void TutorialGameWorldUI::ClearTutoButtons() {
    const auto controls = UIInputManager::Instance();
    if (!controls) return;
    controls->attackButton.TurnOffHighlighting();
    controls->jumpButton.TurnOffHighlighting();
    for (auto& each : controls->skillButton) each.TurnOffHighlighting();
    controls->vPad.TurnOffHighlighting();
}

void TutorialGameWorldUI::ShowUpLeverAnimation(bool isOn) {
    if (isOn == IsFingerShown()) return;
    VPad& pad = UIInputManager::Instance()->vPad;
    HighlightGameUI(true, pad.PadSceneObject());
    HighlightGameUI(true, pad.PadTouchAreaSceneObject());
    pad.ShowOnlyMaintainHighlightEffect(isOn);
    MoveVPadPosToShow(isOn, isOn);
    ActivateFingerAnimation(isOn);
    ActivateGameUIBlackScr(true, 0);
}

void TutorialGameWorldUI::ShowRightLeverAnimation(bool isOn) {
    if (isOn == IsFingerShown()) return;
    VPad& pad = UIInputManager::Instance()->vPad;
    if (isOn) MoveVPadPosToShow(true, true);
    else pad.ShowOnlyMaintainHighlightEffect(false);
    HighlightGameUI(isOn, pad.PadSceneObject());
    HighlightGameUI(isOn, pad.PadTouchAreaSceneObject());
    if (isOn) pad.ShowOnlyMaintainHighlightEffect(true);
    else MoveVPadPosToShow(false, false);
    ActivateFingerAnimation(isOn, true);
}
