#pragma once
#include "features/items/bag/ItemUI.h"
#include "ground/net/RequestGuard.h"

class CommonDetailViewSetting;
class Item_Inventory_MainUI;
class MarketListing;
struct CommonDetailEvent;
struct ItemGameData;

/// The bag's first page: the player's items next to the equipped ones. An item's details cover the equipped ones.
class Item_InventoryUI : public IItemUIState {
public:
    using Item = std::shared_ptr<UserItemData>;

    void TurnOnDetailView(bool on, const Item& item = nullptr);
    void SelectItem(const Item& item); // selecting the same item again deselects it
    void DeselectSlot() { selectedItem = nullptr; }
    const Item& SelectedItem() const { return selectedItem; }
    void ShowOrUpdateMainUI(); // shows equipment or costumes, depending on the list
    void RefreshUI();

    // Expansion and bulk sale (Item_InventoryUISize.cpp).
    void AddNewItemSlot();
    void OnClickBulkSellBtn();

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void ShowUI() override;
    void HideUI() override;
    void OnInventoryInfoChanged() override;
    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    // Item details and their buttons (Item_InventoryUIDetail.cpp).
    enum class CustomCDEventType : int { Equip, Unequip, Regist, Open, Use, Sell, Lock, Exchange, HealthStat };
    void ShowDetails(const Item& item, bool enableMainButton);
    void ShowTitleDetails(const Item& item);
    CommonDetailViewSetting GetCDViewSetting(const UserItemData& item, bool enableMainButton);
    void CommonDetailEventHandler(const CommonDetailEvent& event);
    void ChangeSocket(const CommonDetailEvent& event);
    void Press(CustomCDEventType button, const Item& item);
    void Wear(const Item& item);
    void TakeOff(const Item& item);
    void RegistCostumeBook(const Item& item);
    void PressLockBtn(const Item& item);
    void Sell(const Item& item);

    // Looks from the costume book (Item_InventoryUICostumeBook.cpp).
    Routine RequestCostumeBookList();
    void OpenCostumeBookTab(const std::vector<std::shared_ptr<ISlotShowableData>>& looks);
    void SelectLook(const std::shared_ptr<ISlotShowableData>& slot);
    static int16_t RegisteredColor(const ItemGameData& look); // 0 until the book has loaded
    void OpenSkinPreview(const ItemGameData* costume, int16_t color);

    void InitList(bool withItems);
    void ShowList(bool saveScrollPos);
    void ChangeTab(TabType tab);
    void SendInventoryExpandReq(int price);
    static void SellBulkItems(const std::vector<int64_t>& selectedList, std::function<void()> futureCallback);
    void OnClickAdRewardBtn();
    void HandleAds(bool isShown);

    Ref<Item_Inventory_MainUI> mainUI;
    Ref<ItemUI> itemUI;
    Ref<Item_Inventory_ListUI> listUI;
    Item selectedItem, nowShowingItem; // selected in the list; shown in the details
    RequestGuard guard;
    std::shared_ptr<MarketListing> listing; // created when the player first lists an item on the market
    std::shared_ptr<ISlotShowableData> selectedLook;
    int costumeBookRequest = 0, lockButtonIndex = -1;
    bool isShowing = false;
};
