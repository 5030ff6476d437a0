#include "features/shop/package/LimitPackageShortCut.h"

#include "game/Window.h"
#include "game/hud/HudWidgetRow.h"
#include "game/hud/placement/BFDynamicMenuListUI.h"
#include "ground/core/edition/Project.h"
#include "ground/core/time/ServerTime.h"
#include "ground/ui/framework/layout/UprightPlace.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "user/services/InAppTracker.h"

COMPONENT(LimitPackageShortCut);

static void KeepLimitedOffer(BattleFieldUI& hud, SceneObject& object) {
    if (HudWidgetRow::InJapan()) HudWidgetRow::JoinDynamicMenu(hud, object); // the dynamic menu is enlarged in portrait
    else {
        const auto upright = object.Add<UprightPlace>();
        upright->at = {-8.2f, 20}; // below the target's health bar
        upright->scale = 1.7f;
    }
    HudWidgetRow::Keep<&BattleFieldUI::LimitPackageShortCut>(hud, object);
}
static const HudWidgetRow limitedOffer{HudWidget::LimitPackage, "LimitPackageShortCut", KeepLimitedOffer,
                                       HudAnchor::MiddleRight, {-6.2f, 0, -24}};

void LimitPackageShortCut::NameFields(Fields& f) {
    f("_timeText", _timeText);
    f.Action("OnClicked", &LimitPackageShortCut::OnClicked);
}

void LimitPackageShortCut::Init() {
    Show(false);
    AccountDataManager::Instance()->OnLimitPackages.Add(this, &LimitPackageShortCut::SetTimeOut);
}

void LimitPackageShortCut::Show(bool on) {
    Object().SetActive(on);
    BFDynamicMenuListUI::Refresh();
}

void LimitPackageShortCut::SetTimeOut(const std::set<DateTime>& times) {
    if (Project::ContainProjectType(ProjectType::Castor_Global)) return; // this edition sells no limited packages
    _timeOuts = times;
    if (!_timeOuts.empty() && *_timeOuts.begin() >= ServerTime()) Show(true);
}

void LimitPackageShortCut::OnFrame() {
    const DateTime now = ServerTime();
    if (!_timeOuts.empty() && *_timeOuts.begin() < now) _timeOuts.erase(_timeOuts.begin(), _timeOuts.upper_bound(now));
    if (_timeOuts.empty()) return Show(false);
    const TimeSpan left = *_timeOuts.begin() - now;
    const int hours = ToInt(left.TotalHours());
    _timeText->SetText(Format("{0:D2}:{1:D2}:{2:D2}", hours, left.Minutes(), left.Seconds()));
}

void LimitPackageShortCut::OnClicked() {
    _timeOuts.clear(); // shown again when the server announces another offer
    const auto request = std::make_shared<CreateData>(UIControlType::WINDOW_PACKAGESHOP);
    request->Put("IS_FORM_LIMIT_PACKAGE_SHORT_CUT", true);
    OrvaneUIManager::OpenUIControl(request);
    InAppTracker::BeginnerPackageClick();
}
