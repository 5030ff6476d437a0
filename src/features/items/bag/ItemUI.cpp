#include "features/items/bag/ItemUI.h"

#include "engine/Fields.h"
#include "engine/Template.h"
#include "features/items/bag/Item_InventoryUI.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "game/character/motion/MotionCommands.h"
#include "game/field/GameWorldCamInUI.h"
#include "game/tutorial/TutorialManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/ResourceNames.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "user/badges/InducingObject.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"

COMPONENT(ItemUI);

using enum E_ITEM_UI_STATE;

/// Indexed by E_ITEM_UI_STATE.
static constexpr const char* PageTemplates[] = {"Item_InventoryUI",       "Item_Enchant_MainUI", "Item_Upgrade_MainUI",
                                                "Item_Grinding_MainUI",   "Item_DyeingUI",       "Item_Compose_MainUI"};

static Ref<SceneObject> TemplateOf(int page) {
    if (E_ITEM_UI_STATE{page} == Compose && !CustomConfig::ContentsActivationSetting()->OpenCostumeCompose())
        return nullptr;
    return BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(AssetBundleGroupName::PublicUI,
                                                                      PageTemplates[page]);
}

void ItemUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("menuToggleButtonGroup", menuToggleButtonGroup);
    f("gameWorldCam", gameWorldCam);
    f("uiBodyGO", uiBodyGO);
    f("pages", pages);
    f("loadingBG", loadingBG);
    f("listUITemplate", listUITemplate);
    f.Action("OnClickCloseButton", &ItemUI::OnClickCloseButton);
}

void ItemUI::OnWake() {
    menuToggleButtonGroup->OnChange.Add(this, [this](auto) { OnChangeMenuToggle(); });
    GameSettingsManager::Instance()->OnCompletedMapChange.Add(this, [this] { gameWorldCam->ForceCamera(); });
    MapLoadingScreen::OnLoadingScreenChanged().Add(this, [this](bool isLoading) { loadingBG->SetActive(isLoading); });
    const auto& tabs = menuToggleButtonGroup->ToggleBtns();
    for (int page = 0; page < std::ssize(tabs); ++page) tabs[page]->Object().SetActive(TemplateOf(page) != nullptr);
}

void ItemUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    viewedTabTypeFlag = static_cast<int>(TabType::EQUIP);
    OrvaneUIWindow::Init(data, bInitLocalPos);
    MotionCommands::WithOwnedMotions([] {}); // the details of items that teach a motion need to know the hero's motions
    auto& bag = OwnData().CharItemInfo;
    const auto changed = [this](int, int64_t) { inventoryChanged = true; };
    bag.OnAddItem.RemoveOwner(this);
    bag.OnRemoveItem.RemoveOwner(this); // this handler may remain from the last time the window was open
    bag.OnAddItem.Add(this, changed);
    bag.OnRemoveItem.Add(this, changed);
}

/// The bag's guide teaches how to make room. A player who was sent here to open a gift should do that first, unless the
/// bag is full.
static bool HasGiftToOpen() {
    const auto gifts = OwnData().CharItemInfo.GetUserItemListByType(ItemType::RAND_ITEM);
    return !gifts.empty() && OwnData().EmptyInventorySlotCount() > 0;
}

void ItemUI::SetScreen(const OpenRequest& data) {
    const Window_Item_Inventory plain(true, 0);
    const auto& request = data ? RequestAs<Window_Item_Inventory>(data) : plain;
    firstPage = E_ITEM_UI_STATE{request.stateToShowFirst};
    if (curUIState) curUIState->HideUI();
    curUIState = nullptr;
    uiStateData = nullptr;
    gameWorldCam->Init();
    // An inactive camera would never call back.
    if (request.useCameraEffect && gameWorldCam->Object().ActiveInScene()) {
        uiBodyGO->SetActive(false);
        gameWorldCam->StartCameraDramatic(Bound(this, [this] { ShowBody(); }));
    } else {
        gameWorldCam->ForceCamera();
        ShowBody();
    }
    if (request.showInventoryExtensionTuto && !TutorialManager::Instance()->isPlayingMainTutorial() && !HasGiftToOpen())
        TutorialManager::Instance()->OnGuideTutorial(eGuideTutorial::ItemInventory, false);
}

/// The body must be active before its pages are opened.
void ItemUI::ShowBody() {
    uiBodyGO->SetActive(true);
    uiStateData = std::make_shared<Window_Item_UIState_Common>();
    uiStateData->itemUI = this;
    uiStateData->listUI = ListUI();
    menuToggleButtonGroup->SetSelectedIndex(0);
    if (!curUIState) Enter(0); // no change event, since the tab was already selected
    MoveToTab(firstPage);
    if (const auto started = std::exchange(OnUIStart, {})) started();
}

void ItemUI::WhenReady(std::function<void()> action) {
    if (uiStateData) action();
    else OnUIStart = std::move(action);
}

Ref<Item_Inventory_ListUI> ItemUI::ListUI() {
    if (!listUI) listUI = Instantiate(listUITemplate, pages);
    return listUI;
}

Ref<IItemUIState> ItemUI::Page(E_ITEM_UI_STATE state) {
    auto& page = made[static_cast<int>(state)];
    const auto from = page ? nullptr : TemplateOf(static_cast<int>(state));
    if (from) page = Instantiate(from, pages)->Get<IItemUIState>();
    return page;
}

Ref<Item_InventoryUI> ItemUI::InventoryUI() { return As<Item_InventoryUI>(Page(Main)); }

void ItemUI::MoveToTab(E_ITEM_UI_STATE state) { menuToggleButtonGroup->SetSelectedIndex(static_cast<int>(state)); }

void ItemUI::OnChangeMenuToggle() {
    const int chosen = menuToggleButtonGroup->SelectedIndex();
    if (!uiStateData || (chosen == nUIState && curUIState)) return;
    if (isItemUILocked) return menuToggleButtonGroup->SetSelectedIndex(nUIState);
    Enter(chosen);
}

void ItemUI::Enter(int index) {
    if (index < 0 || index >= static_cast<int>(Count)) return;
    const auto left = E_ITEM_UI_STATE{nUIState}, entered = E_ITEM_UI_STATE{index};
    nUIState = index;
    if (curUIState) curUIState->HideUI();
    const bool wasImproving = curUIState && (left == Enchant || left == Upgrade || left == Grind);
    if (wasImproving) InventoryUI()->DeselectSlot();
    curUIState = Page(entered);
    if (!curUIState) return;
    curUIState->Init(uiStateData, false);
    curUIState->ShowUI();
    if (entered == Main || entered == Dye) InventoryUI()->DeselectSlot();
}

void ItemUI::OnFrame() {
    if (std::exchange(inventoryChanged, false) && curUIState) curUIState->OnInventoryInfoChanged();
}

void ItemUI::OnClickCloseButton() {
    if (!isItemUILocked) Close();
}

void ItemUI::Close() {
    ForgetNewMarks();
    if (curUIState) curUIState->HideUI();
    OrvaneUIWindow::Close();
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::ITEM);
}

bool ItemUI::OnClickBackBtn() {
    if (isItemUILocked) return false;
    return OrvaneUIWindow::OnClickBackBtn();
}

void ItemUI::ForgetNewMarks() {
    for (const auto& item : OwnData().CharItemInfo.UserItemList())
        for (const TabType tab : {TabType::EQUIP, TabType::CONSUME, TabType::ETC, TabType::COSTUME})
            if (viewedTabTypeFlag & static_cast<int>(tab) && Util::FilterByTab(*item, tab)) item->m_bNew = false;
}
