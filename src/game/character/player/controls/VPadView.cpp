#include "game/character/player/controls/VPadView.h"

#include "engine/Clock.h"
#include "engine/Lerp.h"
#include "engine/Pixels.h"
#include "engine/SceneObject.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/core/edition/Project.h"
#include "ground/net/wire/MovementPacket.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(VPadView);

void VPadView::Init() {
    ShowArrow(false);
    uiItem->OnDown.Add(this, &VPadView::StartTouch);
    uiItem->OnRelease.Add(this, &VPadView::StopTouchInternal);
    isInitialized = true;
}

void VPadView::OnBind(std::function<void(HORIZONTALINPUT)> onHor, std::function<void(VERTICALINPUT)> onVer) {
    onHorInputChanged = std::move(onHor);
    onVerInputChanged = std::move(onVer);
}

void VPadView::OnRelease() {
    StopTouch();
    OnBind({}, {});
    TurnOffHighlighting();
}

void VPadView::SetMode(Mode mode) {
    if (std::exchange(curMode, mode) == mode) return;
    StopTouch();
    if (mode == Mode::Static) ForceShowLever();
}

Ref<SceneObject> VPadView::PadTouchAreaSceneObject() const { return &uiItem->Object(); }

void VPadView::ForceHandlePos(Vector3 position) { MoveLocally(*handle, position.XY()); }

void VPadView::ForceShowLever() {
    lever->SetActive(true);
    lever->SetLocalPosition({});
}

// Touches.

void VPadView::StartTouch() {
    isTouching = true;
    touchStartPos = uiItem->TouchPos();
    if (curMode == Mode::Dynamic) {
        lever->SetActive(true);
        lever->SetPosition(touchStartPos + Vector3{handleOffset.x, handleOffset.y, 0});
        lever->SetLocalPosition(Scale(lever->LocalPosition(), {1, 1, 0}));
    }
    UpdateLever();
}

void VPadView::StopTouch() {
    animElapsedTime = 0;
    isTouching = false;
    curHorInput = HORIZONTALINPUT::NONE;
    curVerInput = VERTICALINPUT::NONE;
    ShowArrow(false);
    if (curMode == Mode::Static) MoveLocally(*handle, {});
    else lever->SetActive(false);
}

void VPadView::StopTouchInternal() {
    StopTouch();
    if (onHorInputChanged) onHorInputChanged(HORIZONTALINPUT::NONE);
    if (onVerInputChanged) onVerInputChanged(VERTICALINPUT::NONE);
}

void VPadView::OnDisable() {
    if (isInitialized) StopTouchInternal();
}

void VPadView::UpdateLever() {
    const Vector3 centre = curMode == Mode::Dynamic ? touchStartPos : lever->Position();
    Vector2 offset = (uiItem->TouchPos() - centre).XY() / lever->WorldScale().x;
    const float length = offset.Length();
    if (length > handleRange) offset = offset * (handleRange / length);
    MoveLocally(*handle, offset);
    ShowArrow(length >= centerTolerance, offset);

    const auto side = [this](float along) { return (along > centerTolerance) - (along < -centerTolerance); };
    const HORIZONTALINPUT hor{side(offset.x)};
    const VERTICALINPUT ver{side(offset.y)};
    if (std::exchange(curHorInput, hor) != hor && onHorInputChanged) onHorInputChanged(hor);
    if (std::exchange(curVerInput, ver) != ver && onVerInputChanged) onVerInputChanged(ver);
}

float VPadView::FindDegree(float x, float y) {
    const float degrees = std::atan2(x, y) * 57.29578f;
    return degrees < 0 ? degrees + 360 : degrees;
}

void VPadView::ShowArrow(bool on, Vector2 direction) {
    if (!arrow) return;
    arrow->SetActive(on && Project::ContainProjectType(ProjectType::Halden_Japan));
    if (arrow->ActiveSelf()) arrow->SetLocalRotation(Quaternion::Euler(0, 0, -FindDegree(direction.x, direction.y)));
}

void VPadView::OnFrame() {
    if (isTouching && uiItem->IsLifted()) StopTouchInternal(); // otherwise the hero would keep running
    if (isTouching) UpdateLever();
    else if (doLeverAnim) Swing();
}

// The hint.

void VPadView::SetActiveLeverAnimation(bool on, HORIZONTALINPUT hor, VERTICALINPUT ver, const std::string& handleIcon) {
    doLeverAnim = on;
    leverAnimDirection = {static_cast<float>(hor), static_cast<float>(ver)};
    on ? ShowHighlightEffect() : TurnOffHighlighting();
    handleSprite->SetSprite(on ? handleIcon : HandleIcon);
    leverFinger->Object().SetActive(on);
    if (isTouching) return;
    StopTouch(); // otherwise the knob would stay where the hint has moved it
    if (!on && curMode == Mode::Static) lever->SetLocalPosition({});
}

void VPadView::Swing() {
    lever->SetActive(true);
    if (leverAnimDirection == Vector2{} || leverAnimationTime == 0) return;
    animElapsedTime = std::fmod(animElapsedTime + Clock::DeltaTime(), leverAnimationTime);
    const float part = leverAnimationCurve.Evaluate(Clamp01(animElapsedTime / leverAnimationTime));
    const Vector2 target = leverAnimDirection * (handleRange / leverAnimDirection.Length());
    MoveLocally(*handle, target * Clamp01(part));
    lever->SetLocalPosition({});
    ShowArrow(part * handleRange >= centerTolerance, target);
}

void VPadView::NameFields(Fields& f) {
    HighlightedView::NameFields(f);
    f("uiItem", uiItem);
    f("lever", lever);
    f("handle", handle);
    f("handleSprite", handleSprite);
    f.Optional("arrow", arrow);
    f("leverFinger", leverFinger);
    InPixels(f, "handleRange", handleRange);
    InPixels(f, "centerTolerance", centerTolerance);
    InPixels(f, "handleOffset", handleOffset);
    f("leverAnimationCurve", leverAnimationCurve);
    f("leverAnimationTime", leverAnimationTime);
}
