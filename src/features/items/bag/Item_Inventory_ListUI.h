#pragma once
#include "features/items/bag/ItemUI.h"

class CommonSlot;
class CustomTextMesh;
class Kit2dSprite;
class Kit2dUIItem;
class OrvaneUIDropDownMenu;
class SlotListUI;
class TimerTextWidget;

enum class TabType : int { NONE = 0, EQUIP = 1, CONSUME = 2, ETC = 4, COSTUME = 8, COSTUME_BOOK = 16, ALL = 31 };
enum class SortType : int { GET, TIER, TYPE };

/// What the shared list shows for a page of the bag, and the page's callbacks. The list itself only reports taps: the
/// page must call SelectTab, SelectFilter and ShowList.
struct Window_Item_Inventory_List : UICreateData {
    using Data = std::shared_ptr<ISlotShowableData>;
    explicit Window_Item_Inventory_List(TabType tabSet) : tabSet(tabSet) {}
    TabType tabSet; // the tabs to show, at least one
    bool ShowInvenExpansion = false, ShowSortingOption = false, ShowBulkSell = false;
    std::optional<std::string> emptyListNotiText, emptyListNotiButtonLabel; // shown instead of empty slots

    std::function<void(Data)> ClickItem;
    std::function<void(TabType)> ChangeTab;
    std::function<void(SortType)> ChangeFilter;
    std::function<void()> EmptyButtonClicked, ClickExpansion, ClickBulkSell, ClickAdReward;
};

/// The list of the player's items with its tabs. Below it are the bag's size, the buttons for expansion and bulk sale,
/// and the sort order. The bag's pages share one list; the pet weapon window has its own.
class Item_Inventory_ListUI : public OrvaneUIBase {
public:
    using Data = std::shared_ptr<ISlotShowableData>;
    using Item = std::shared_ptr<UserItemData>;

    void Init(const OpenRequest& createData, bool bInitLocalPos) override; // called by each page; keeps the sort order
    void ShowList(const std::vector<Data>& slotDataList, bool saveScrollPos);
    /// Shows the current tab's items in the current sort order.
    void ShowOwned(bool saveScrollPos, const std::function<bool(const UserItemData&)>& displayabilityChecker = {});
    void Refresh() { ShowList(std::vector(shown), true); } // shows the same entries with their current state
    void UpdateWidgetInfo();                               // updates the bag's size and everything that depends on it

    TabType CurTabType = TabType::EQUIP;
    SortType CurSortType = SortType::GET;
    int NowShowingItemCount = 0;
    // These change the selection without calling the page.
    void SelectTab(TabType tab);
    void SelectFilter(SortType sortType);

    // These ignore items that aren't visible.
    void SelectSlot(const Item& item, bool value) { SelectSlot(SlotDataOf(item), value); }
    void SelectSlot(const Data& slotData, bool value);
    void SetNewIcon(const Data& slotData, bool value);
    void RefreshSlot(const Data& slotData);
    Ref<CommonSlot> GetSlot(int itemId) const;
    Ref<Kit2dUIItem> BulkSellBtn() const { return bulkSellButton; }

    void OnWake() override;
    void NameFields(Fields& f) override;

private:
    Data SlotDataOf(const Item& item) const;
    void SetVisibleTab();
    void UpdateExpansion(bool isOpen);
    void UpdateAdReward(bool isOpen);

    std::shared_ptr<Window_Item_Inventory_List> request;
    std::vector<TabType> nowShowingTabs;
    std::vector<Data> shown;

    Ref<SlotListUI> slotList;
    Ref<CustomTextMesh> invenSize;
    Ref<Kit2dUIItem> expansionButton, adRewardButton, bulkSellButton;
    Ref<Kit2dSprite> expansionSprite, adRewardSprite;
    Ref<TimerTextWidget> remainTime, adRewardCoolTime;
    Ref<SceneObject> expansionNotice, maxMark;
    Ref<OrvaneUIDropDownMenu> sortingFilter;
};
