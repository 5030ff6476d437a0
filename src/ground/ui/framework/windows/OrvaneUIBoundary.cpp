#include "ground/ui/framework/windows/OrvaneUIBoundary.h"

#include "engine/BoxCollider.h"
#include "engine/Clock.h"
#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/layout/GrowsUpright.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/windows/AndroidBackButtonManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(OrvaneUIBoundary);

void OrvaneUIBoundary::NameFields(Fields& f) {
    f("upperMask", upperMask);
    f("lowerMask", lowerMask);
    f.Action("SimulateBackbutton", &OrvaneUIBoundary::SimulateBackbutton);
}

/// Some windows continue with a tap anywhere, even next to them. They have a touch area that is much larger than the
/// screen.
static bool TakesTapsAnywhere(const OrvaneUIControl& control, const Rect& screen) {
    return std::ranges::any_of(control.Object().GetAllInChildren<Kit2dUIItem>(true), [&](const auto& item) {
        const auto box = item->Object().template Get<BoxCollider>();
        return box && std::min(box->size.x, box->size.y) > 1.2f * std::max(screen.width, screen.height);
    });
}

void OrvaneUIBoundary::Init(Ref<OrvaneUIControl> control) {
    uiControl = control;
    const auto camera = OrvaneUIManager::Instance()->uiCamera;
    if (TakesTapsAnywhere(*control, camera->GameScreenExtents())) return Destroy(Ref(&Object()));
    const Vector2 least = Vector2{camera->GameScreenExtents().width, 300} * PixelsPerUnit;
    for (const auto& mask : {upperMask, lowerMask})
        if (mask->Dimensions().x < least.x || mask->Dimensions().y < least.y) mask->SetDimensions(least);
    grown = control->Object().GetAllInChildren<GrowsUpright>(true);
    PlaceMasks();
}

void OrvaneUIBoundary::Spare(const SceneObject& part) {
    const auto more = part.GetAllInChildren<GrowsUpright>(true);
    grown.insert(grown.end(), more.begin(), more.end());
}

/// When the window shrinks, the masks follow only after a delay. Otherwise a player who keeps tapping would hit a mask
/// where the button was before.
void OrvaneUIBoundary::PlaceMasks() {
    constexpr float patience = 2; // in seconds
    const float middle = Object().Position().y;
    const Kit2dCamera& camera = *OrvaneUIManager::Instance()->uiCamera;
    const float least = camera.GetScreenRect(RectSize::NativeOnPortrait).height / 2;
    const bool isTurned = std::exchange(leastEdge, least) != least;
    float covered = least;
    for (const auto& each : grown) {
        if (!each || !each->Object().ActiveInScene()) continue;
        const Rect part = each->Covers();
        covered = std::max({covered, part.Top() - middle, middle - part.y});
    }
    const double now = Clock::UnscaledTime();
    if (covered >= edge) reachedAt = now;
    // If the window filled the screen, there was no mask that could be tapped.
    const bool filledScreen = edge >= camera.GameScreenExtents().height / 2;
    if (covered >= edge || isTurned || filledScreen || now > reachedAt + patience) edge = covered;
    const float distance = edge / Object().WorldScale().y;
    upperMask->Object().SetLocalPosition({0, distance, upperMask->Object().LocalPosition().z});
    lowerMask->Object().SetLocalPosition({0, -distance, lowerMask->Object().LocalPosition().z});
}

void OrvaneUIBoundary::OnLateFrame() {
    if (!grown.empty()) PlaceMasks();
}

void OrvaneUIBoundary::SimulateBackbutton() {
    if (AndroidBackButtonManager::Instance()->PressPanel()) return;
    if (uiControl && uiControl->OnClickBackBtn() && uiControl) uiControl->CloseIfNotDestoried();
}
