#include "ground/ui/framework/windows/OrvaneUIBoundary.h"

#include "engine/Pixels.h"
#include "engine/sprites/Kit2dSprite.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(OrvaneUIBoundary);

void OrvaneUIBoundary::NameFields(Fields& f) {
    f("upperMask", upperMask);
    f("lowerMask", lowerMask);
    f.Action("SimulateBackbutton", &OrvaneUIBoundary::SimulateBackbutton);
}

void OrvaneUIBoundary::Init(Ref<OrvaneUIControl> control) {
    uiControl = control;
    const auto camera = OrvaneUIManager::Instance()->uiCamera;
    const Vector2 least = Vector2{camera->GameScreenExtents().width, 300} * PixelsPerUnit;
    const float edge = camera->GetScreenRect(RectSize::NativeOnPortrait).height / 2;
    for (const auto& mask : {upperMask, lowerMask}) {
        if (mask->Dimensions().x < least.x || mask->Dimensions().y < least.y) mask->SetDimensions(least);
        mask->Object().SetLocalPosition({0, mask == upperMask ? edge : -edge, mask->Object().LocalPosition().z});
    }
}

void OrvaneUIBoundary::SimulateBackbutton() {
    if (uiControl && uiControl->OnClickBackBtn() && uiControl) uiControl->CloseIfNotDestoried();
}
