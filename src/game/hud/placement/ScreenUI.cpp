#include "game/hud/placement/ScreenUI.h"

#include "engine/Fields.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"

COMPONENT(ScreenUI);

using enum ScreenWrapper::ScreenMode;

void ScreenUI::Init() {
    button->OnClick.Add(this, [this] {
        if (!OrvaneUIManager::Instance()->IsSafeToOpenScrnDepndntUI() || DoubleTap::IsSecondHalf()) return;
        isUprightChosen = ScreenWrapper::CurScreenMode() == Landscape;
        ScreenWrapper::SetMode(isUprightChosen ? Portrait : Landscape);
    });
}

void ScreenUI::HoldAsChosen() {
    if (isUprightChosen && ScreenWrapper::CurScreenMode() == Landscape) ScreenWrapper::SetMode(Portrait);
}

void ScreenUI::BeforePlacementDestroy() { ScreenWrapper::SetMode(Landscape); }

void ScreenUI::NameFields(Fields& f) { f("button", button); }
