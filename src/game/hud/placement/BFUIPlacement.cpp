#include "game/hud/placement/BFUIPlacement.h"

#include "engine/Fields.h"
#include "engine/Rects.h"
#include "ground/ui/framework/layout/RectTransforms.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"

COMPONENT(BFUIPlacement);

BFUIPlacement::LayoutType BFUIPlacement::GetProperLayoutType() {
    return ScreenWrapper::UseLandscapeView() ? LayoutType::Landscape : LayoutType::Portrait;
}

static BFUIPlacement::PlacementReference SlotsOf(const SceneObject& tree) {
    return {
        .chatting = tree.Find("chatting"),
        .controller = tree.Find("controller"),
        .expBar = tree.Find("expBar"),
        .feverBar = tree.Find("feverBar"),
        .playerStatus = tree.Find("playerStatus"),
        .returnMap = tree.Find("returnMap"),
        .eventButton = tree.Find("eventButton"),
        .webViewButton = tree.Find("webViewButton"),
        .screenModeSwitch = tree.Find("screenModeSwitch"),
        .autoButton = tree.Find("auto"),
        .potion = tree.Find("potion"),
        .bfMenuToggle = tree.Find("bfMenuToggle"),
        .bfDynamicMenuList = tree.Find("bfDynamicMenuList"),
        .monsterHealthUI = tree.Find("monsterHealthUI"),
        .bannerUI = tree.Find("bannerUI"),
        .pushBarUI = tree.Find("pushBarUI"),
        .contentsNotiUI = tree.Find("contentsNotiUI"),
        .monsterBookUI = tree.Find("monsterBookUI"),
        .guideAhieveShortCut = tree.Find("guideAhieveShortCut"),
        .upperBar = tree.Find("upperBar"),
        .goods = tree.Find("goods"),
        .buffIcons = tree.Find("buffIcons"),
        .timer = tree.Find("timer"),
    };
}

void BFUIPlacement::SyncToScreenMode() {
    if (!landscape.controller) {
        landscape = SlotsOf(landscapeLayout->Object());
        portrait = SlotsOf(portraitLayout->Object());
    }
    const bool upright = GetProperLayoutType() == LayoutType::Portrait;
    RootRectTransform& layout = upright ? *portraitLayout : *landscapeLayout;
    (upright ? landscapeLayout : portraitLayout)->Object().SetActive(false);
    layout.Object().SetActive(true);
    const Kit2dCamera& camera = *OrvaneUIManager::Instance()->uiCamera;
    const Rect extents = camera.MainUIExtents();
    layout.Object().SetLocalPosition({CenterOf(extents).x, CenterOf(extents).y, 0});
    constexpr float enlarged = 1.7f; // in portrait, buttons would be too small to tap
    const float scale = upright ? enlarged * camera.TabletShare() : 1;
    layout.Object().SetLocalScale({scale, scale, 1});
    layout.SetDimmension(extents.width / scale, extents.height / scale);
}

void BFUIPlacement::NameFields(Fields& f) {
    f("landscapeLayout", landscapeLayout);
    f("portraitLayout", portraitLayout);
}
