#include "game/hud/BattleFieldUI.h"

#include "engine/DateTime.h"
#include "engine/Layers.h"
#include "engine/Rects.h"
#include "engine/Template.h"
#include "game/hud/IBFUI.h"
#include "game/hud/TutorialButton.h"
#include "game/hud/placement/BFDynamicMenuListUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/Debugs.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/bundles/BundledConfig.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/effects/DescribedUI.h"
#include "ground/ui/widgets/toolkit/Kit2dCamera.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/badges/InducingObject.h"

static Ref<SceneObject> TemplateOf(std::string_view name) {
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleSubName::PublicUi::BundleNames(), name,
                                                                      true);
}

static const bool hasBattleFieldSetting = OrvaneUISettings::Holds<BattleFieldUI::Setting>();
void BattleFieldUI::Setting::NameFields(Fields& f) { f("useShortMonsterHPBar", UseShortMonsterHPBar); }

void BattleFieldUI::OnWake() {
    Object().layer = Layers::ByName("UI");
    const auto windows = OrvaneUIManager::Instance();
    windows->OnWindowUIShowingStateChanged.Add(this, &BattleFieldUI::HandleWindowUIShowHideEvent);
    windows->uiCamera->OnScreenExtentsChange.Add(this, &BattleFieldUI::UpdateLayout);
    isThereWindowUI = windows->IsThereWindowUI();
    BundlePatchManager::Instance()->OnDownloadEndAssetBundles.Add(this, &BattleFieldUI::CreateBFUIs);
}

// Building.

void BattleFieldUI::CreateBFUIs() {
    if (!CreateUIResource(true)) return;
    MoveAnchorPos(OrvaneUIManager::Instance()->uiCamera->MainUIExtents());
    CustomConfig::Init();
    DestroyAllBFUIs();
    LoadBFUIPlacemet();
    if (!placement) return;

    const auto listenOnce = [this](auto& event, auto handler) {
        event.Remove(this, handler);
        event.Add(this, handler);
    };
    listenOnce(GameSceneManager::Instance()->OnEndSceneChange, &BattleFieldUI::UpdateSceneDependentUIs);
    listenOnce(GameSettingsManager::Instance()->OnCompletedMapChange, &BattleFieldUI::RepaintUpperMenuListUI);
    listenOnce(DayResetAction(), &BattleFieldUI::OnDayReset);

    CreateWidgets();
    tutoButtons = Object().GetAllInChildren<TutorialButton>(true);
    SetActiveSelf(true); // also starts the widgets that are inside
    UpdateSceneDependentUIs(GameScene::Login);
    isBFUIValid = true;
    InducingObject::StartInducing(E_SHORTCUT_ORDER_TYPE::EVENT);
    if (BFDynamicMenuListUI) BFDynamicMenuListUI->RefreshUI();
    for (const auto& user : placementUser) user->LoadView(*placement);
    placement->SyncToScreenMode();
}

bool BattleFieldUI::CreateUIResource(bool isBundle) {
    const auto original = isBundle ? TemplateOf("BattleFieldContainerUIView")
                                   : Resources::Load<SceneObject>("Prefabs/OrvaneUI/MainUI/BattleFieldContainerUIView");
    if (!original) {
        Debugs::LogError(Format("AssetBundle 'BattleFieldContainerUIView' Load Fail! {0}", isBundle));
        return false;
    }
    DestroyUIResouce();
    containerInst = Instantiate(original, &Object());
    for (size_t i = 0; i < anchors.size(); i++)
        anchors[i] = containerInst->Find("Anchors/" + TextOf(static_cast<HudAnchor>(i)));
    DescribedUI::Instance()->CreateUIResource(isBundle);
    SimpleDescribedUI::Instance()->CreateUIResource(isBundle);
    containerInst->SetActive(activateContainer);
    return true;
}

void BattleFieldUI::DestroyUIResouce() {
    DescribedUI::Instance()->DestroyUIResouce();
    SimpleDescribedUI::Instance()->DestroyUIResouce();
    anchors = {};
    Destroy(std::exchange(containerInst, nullptr)); // at the end of the frame, so its widgets can still clean up
}

void BattleFieldUI::LoadBFUIPlacemet() {
    placement = InstantiateObject<BFUIPlacement>("BFUIPlacement", containerInst);
    if (placement) placement->SyncToScreenMode();
}

void BattleFieldUI::UnLoadBFUIPlacement() {
    const auto users = std::exchange(placementUser, {});
    for (const auto& user : users)
        if (user) user->BeforePlacementDestroy();
    for (const auto& user : users)
        if (user && user->RequireDestroy()) Destroy(Ref(&user->Object()));
    Destroy(Ref(&std::exchange(placement, nullptr)->Object()));
}

void BattleFieldUI::DestroyAllBFUIs() {
    if (placement) UnLoadBFUIPlacement();
    isBFUIValid = false;
    for (const auto& widget : std::exchange(bfUIlistToCallDestroy, {}))
        if (widget) widget->BeforeDestroy();
    for (const auto& object : std::exchange(bfUIlist, {})) Destroy(object);
    SetActiveSelf(false);
}

Ref<SceneObject> BattleFieldUI::InstantiateBFUI(std::string_view name, HudAnchor anchor, Vector3 localPosition) {
    return InstantiateBFUI(name, anchors.at(static_cast<size_t>(anchor)), localPosition);
}

Ref<SceneObject> BattleFieldUI::InstantiateBFUI(std::string_view name, Ref<SceneObject> parent, Vector3 localPosition) {
    const auto made = Instantiate(TemplateOf(name), parent);
    if (made) made->SetLocalPosition(localPosition);
    else OrvaneUIManager::DebugBreakPopup(Format("Cannot instantiate BFUI. {0}", name));
    return made;
}

// Showing and positioning.

void BattleFieldUI::SetActiveSelf(bool on) {
    isActiveSelf = on;
    ShowOrHideContainer();
}

void BattleFieldUI::HandleWindowUIShowHideEvent(bool isThereWindow) {
    isThereWindowUI = isThereWindow;
    ShowOrHideContainer();
}

void BattleFieldUI::ShowOrHideContainer() {
    activateContainer = isActiveSelf && !isThereWindowUI;
    if (containerInst) containerInst->SetActive(activateContainer);
    (activateContainer ? g_OnShowBattleFieldUI : g_OnHideBattleFieldUI)();
}

void BattleFieldUI::UpdateLayout(Rect, Rect, Rect mainUI, Rect) {
    MoveAnchorPos(mainUI);
    if (!placement) return;
    for (const auto& user : placementUser)
        if (user) user->SyncToScreenMode(*placement);
    placement->SyncToScreenMode();
    // The map's name and the quest tracker are directly below the hero's status, so they are scaled with it.
    if (const auto corner = anchors[static_cast<size_t>(HudAnchor::UpperLeft)])
        corner->SetLocalScale(placement->Slots().playerStatus->Parent()->LocalScale());
}

void BattleFieldUI::MoveAnchorPos(Rect mainUI) {
    const float scale = OrvaneUIManager::Instance()->uiCamera->TabletShare();
    for (size_t i = 0; i < anchors.size(); i++) {
        const Vector2 at = GetAnchorPosOfRect(mainUI, static_cast<HudAnchor>(i));
        if (!anchors[i]) continue;
        anchors[i]->SetLocalPosition({at.x, at.y, 0});
        anchors[i]->SetLocalScale({scale, scale, 1});
    }
}

Vector2 BattleFieldUI::GetAnchorPosOfRect(Rect rect, HudAnchor anchor) {
    if (EnumName(anchor).empty()) return {};
    return CenterOf(rect) + AnchorOffset(static_cast<RectPos>(anchor), SizeOf(rect));
}

Vector2 BattleFieldUI::GetAnchorPos(HudAnchor anchor) const {
    const auto place = static_cast<size_t>(anchor);
    return place < anchors.size() && anchors[place] ? anchors[place]->Position().XY() : Vector2{};
}

// Services.

std::function<void()> BattleFieldUI::GetBtnEventClosure(std::string eventName) {
    return Bound(this, [this, eventName] { BtnEventProcess(eventName); });
}

void BattleFieldUI::BtnEventProcess(std::string_view eventName) {
    const auto scene = GameSceneManager::Instance()->GameScene_Base;
    if (scene && eventName == "DungeonClose") scene->AskToLeave();
}

Routine BattleFieldUI::OneFrame(std::function<void()> callback) {
    co_yield nullptr;
    if (callback) callback();
}

void BattleFieldUI::OnDayReset() { CoroutineManager::Instance()->AddCoroutine(this, UpdateCashShopBadge()); }

/// The shop's monthly bonuses return on the first of a month, by the server's calendar. A minute after the daily reset,
/// that date has certainly changed.
Routine BattleFieldUI::UpdateCashShopBadge() {
    co_yield CoroutineManager::Wait(60);
    InducingObject::Inducing(E_SHORTCUT_ORDER_TYPE::CASH_SHOP, ServerTime().Day() == 1);
}
