#include "features/items/bag/Item_InventoryUI.h"

#include "engine/Fields.h"
#include "features/detail/CommonDetail.h"
#include "features/items/bag/Item_Inventory_ListUI.h"
#include "features/items/bag/Item_Inventory_MainUI.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"

COMPONENT(Item_InventoryUI);

void Item_InventoryUI::NameFields(Fields& f) {
    IItemUIState::NameFields(f);
    f("mainUI", mainUI);
}

void Item_InventoryUI::OnWake() {
    mainUI->onSelectItem = [this](const Item& item) { TurnOnDetailView(true, item); };
    mainUI->onSelectLook = [this](const ItemGameData* look) { OpenSkinPreview(look, RegisteredColor(*look)); };
}

void Item_InventoryUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    const auto& common = RequestAs<Window_Item_UIState_Common>(data);
    itemUI = common.itemUI;
    listUI = common.listUI;
    IItemUIState::Init(data, bInitLocalPos);
    InitList(true);
    ShowList(false);

    auto& own = OwnData();
    own.CharItemInfo.OnConsume.RemoveOwner(this);
    own.OnChangeEquipment.RemoveOwner(this); // this handler may remain from the last time the page was open
    own.CharItemInfo.OnConsume.Add(this, [this] {
        if (!isShowing) return;
        ShowList(true);
        if (selectedItem && selectedItem->m_Data && selectedItem->m_Data->IsConsume()) TurnOnDetailView(false);
    });
    own.OnChangeEquipment.Add(this, [this](auto) {
        if (!isShowing || nowShowingItem || selectedLook) return;
        ShowOrUpdateMainUI();
        if (listUI->CurTabType == TabType::COSTUME_BOOK) listUI->Refresh();
    });
    TurnOnDetailView(false);
}

void Item_InventoryUI::InitList(bool withItems) {
    const bool hasBook = CustomConfig::ContentsActivationSetting()->OpenCostumeBook();
    const auto request = std::make_shared<Window_Item_Inventory_List>(hasBook ? TabType::ALL : TabType{15});
    request->ShowInvenExpansion = request->ShowSortingOption = request->ShowBulkSell = withItems;
    request->ClickItem = [this](const auto& slot) {
        const auto owned = std::dynamic_pointer_cast<UserItemSlot>(slot);
        if (!owned) return SelectLook(slot);
        const Item item = owned->ItemData;
        item->m_bNew = false;
        listUI->SetNewIcon(slot, false);
        SelectItem(item);
    };
    request->ChangeTab = [this](TabType tab) { ChangeTab(tab); };
    request->ChangeFilter = [this](SortType sort) {
        listUI->SelectFilter(sort);
        ShowList(true);
    };
    request->ClickExpansion = [this] { AddNewItemSlot(); };
    request->ClickBulkSell = [this] { OnClickBulkSellBtn(); };
    request->ClickAdReward = [this] { OnClickAdRewardBtn(); };
    listUI->Init(request, false);
}

void Item_InventoryUI::ShowList(bool saveScrollPos) {
    // the tab of the costume book doesn't list items in the bag
    if (listUI->CurTabType == TabType::COSTUME_BOOK) return listUI->Refresh();
    listUI->ShowOwned(saveScrollPos);
    if (selectedItem) listUI->SelectSlot(selectedItem, true);
}

void Item_InventoryUI::ChangeTab(TabType tab) {
    costumeBookRequest++; // cancels a request for the costume book
    if (tab == TabType::COSTUME_BOOK) {
        TurnOnDetailView(false);
        return void(CoroutineManager::Instance()->AddCoroutine(this, RequestCostumeBookList()));
    }
    if (listUI->CurTabType == TabType::COSTUME_BOOK) InitList(true);
    itemUI->viewedTabTypeFlag |= static_cast<int>(tab);
    listUI->SelectTab(tab);
    TurnOnDetailView(false);
    ShowList(false);
}

void Item_InventoryUI::SelectItem(const Item& item) {
    if (!item || DoubleTap::IsSecondHalf()) return; // the second tap would close the details that the first one opened
    const Item before = selectedItem;
    if (before) listUI->SelectSlot(before, false);
    if (before && before->IsSame(*item)) return TurnOnDetailView(false);
    selectedItem = item;
    listUI->SelectSlot(item, true);
    TurnOnDetailView(true, item);
}

void Item_InventoryUI::ShowOrUpdateMainUI() {
    const TabType tab = listUI->CurTabType;
    if (tab == TabType::COSTUME || tab == TabType::COSTUME_BOOK) mainUI->ShowCostume();
    else mainUI->ShowEquipment();
}

void Item_InventoryUI::TurnOnDetailView(bool on, const Item& item) {
    if (on && !item) return;
    nowShowingItem = item;
    if (on)
        return item->m_Data && item->m_Data->m_eItemBaseType == ItemBaseType::CALL_NAME ? ShowTitleDetails(item)
                                                                                        : ShowDetails(item, true);
    ShowOrUpdateMainUI();
    CommonDetail::Instance()->Hide();
    if (const Item selected = std::exchange(selectedItem, nullptr)) listUI->SelectSlot(selected, false);
}

void Item_InventoryUI::RefreshUI() {
    TurnOnDetailView(false);
    if (listUI->CurTabType != TabType::COSTUME_BOOK) ShowList(false);
}

void Item_InventoryUI::OnInventoryInfoChanged() {
    if (nowShowingItem && !OwnData().CharItemInfo.GetUserItemByTempKey(nowShowingItem->m_nNo)) TurnOnDetailView(false);
    if (listUI->CurTabType == TabType::COSTUME_BOOK) listUI->UpdateWidgetInfo();
    else ShowList(true);
}

void Item_InventoryUI::ShowUI() {
    IItemUIState::ShowUI();
    isShowing = true;
    HandleAds(true);
    ShowOrUpdateMainUI();
}

void Item_InventoryUI::HideUI() {
    IItemUIState::HideUI();
    isShowing = false;
    HandleAds(false);
    nowShowingItem = nullptr;
    CommonDetail::Instance()->Hide();
    if (selectedItem) listUI->SelectSlot(selectedItem, false); // the other pages still use the selected item
}
