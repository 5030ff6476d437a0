#include "game/character/player/controls/VPad.h"

#include "engine/SceneObject.h"
#include "game/character/player/controls/VPadView.h"
#include "ground/net/wire/MovementPacket.h"

void VPad::BindView(Ref<VPadView> view) {
    if (view == curView) return;
    Unbind();
    ReportNoDirection();
    curView = view;
    if (!view) return;
    view->OnBind(Bound(this, [this](HORIZONTALINPUT input) { OnChangeHorizontalInput(input); }),
                 Bound(this, [this](VERTICALINPUT input) { OnChangeVerticalInput(input); }));
    view->Object().SetActive(isActive);
    ShowMode();
    view->SetActiveLeverAnimation(doLeverAnim, leverAnimHor, leverAnimVer, handleIcon);
    ShowHighlightOn(view);
}

void VPad::Unbind() {
    if (curView) std::exchange(curView, nullptr)->OnRelease();
    ShowHighlightOn(nullptr);
}

void VPad::ResetLayer() {
    Unbind();
    showHighlighting = false;
    isActive = true;
}

void VPad::ReportNoDirection() {
    OnChangeHorizontalInput(HORIZONTALINPUT::NONE);
    OnChangeVerticalInput(VERTICALINPUT::NONE);
}

void VPad::ButtonRelease() {
    if (curView) curView->StopTouch();
    ReportNoDirection();
}

void VPad::SetActiveVPad(bool enabled) {
    if (std::exchange(isActive, enabled) == enabled) return;
    ButtonRelease();
    if (curView) curView->Object().SetActive(enabled);
}

void VPad::SetDynamicController(bool setDynamic) {
    isDynamic = setDynamic;
    ShowMode();
}

void VPad::ShowMode() {
    if (curView) curView->SetMode(isDynamic ? VPadView::Mode::Dynamic : VPadView::Mode::Static);
}

bool VPad::IsTouching() const { return curView && curView->IsTouching(); }

void VPad::SetActiveLeverAnimation(bool on, HORIZONTALINPUT hor, VERTICALINPUT ver, std::string icon) {
    doLeverAnim = on;
    leverAnimHor = hor;
    leverAnimVer = ver;
    handleIcon = std::move(icon);
    if (curView) curView->SetActiveLeverAnimation(on, hor, ver, handleIcon);
}

void VPad::ForceShowLever() {
    if (curView) curView->ForceShowLever();
}

void VPad::SetHandleLocalPos(Vector3 position) {
    if (curView) curView->ForceHandlePos(position);
}

Ref<SceneObject> VPad::PadSceneObject() const { return curView ? &curView->Object() : nullptr; }

Ref<SceneObject> VPad::PadTouchAreaSceneObject() const {
    return curView ? curView->PadTouchAreaSceneObject() : nullptr;
}
