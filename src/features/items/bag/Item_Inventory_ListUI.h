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

/// What a page of the bag wants of the shared list, and what it does when the list is touched. The list itself changes
/// nothing: the page answers with SelectTab, SelectFilter and ShowList.
struct Window_Item_Inventory_List : UICreateData {
    using Data = std::shared_ptr<ISlotShowableData>;
    explicit Window_Item_Inventory_List(TabType tabSet) : tabSet(tabSet) {}
    TabType tabSet; // the tabs to show, at least one
    bool ShowInvenExpansion = false, ShowSortingOption = false, ShowBulkSell = false;
    std::optional<std::string> emptyListNotiText, emptyListNotiButtonLabel; // instead of empty slots

    std::function<void(Data)> ClickItem;
    std::function<void(TabType)> ChangeTab;
    std::function<void(SortType)> ChangeFilter;
    std::function<void()> EmptyButtonClicked, ClickExpansion, ClickBulkSell, ClickAdReward;
};

/// The list of what is owned, under its tabs, with the bag's size, its expansion, bulk sale and sort order below. The
/// bag's pages share one, and the pets' weapons have their own.
class Item_Inventory_ListUI : public OrvaneUIBase {
public:
    using Data = std::shared_ptr<ISlotShowableData>;
    using Item = std::shared_ptr<UserItemData>;

    void Init(const OpenRequest& createData, bool bInitLocalPos) override; // with each page; the sort order stays
    void ShowList(const std::vector<Data>& slotDataList, bool saveScrollPos);
    /// The items of the current tab in the current order.
    void ShowOwned(bool saveScrollPos, const std::function<bool(const UserItemData&)>& displayabilityChecker = {});
    void Refresh() { ShowList(std::vector(shown), true); } // the same, as they are now
    void UpdateWidgetInfo();                               // the bag's size and what follows from it

    TabType CurTabType = TabType::EQUIP;
    SortType CurSortType = SortType::GET;
    int NowShowingItemCount = 0;
    // Without telling the page.
    void SelectTab(TabType tab);
    void SelectFilter(SortType sortType);

    // What isn't shown is passed over.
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
