#pragma once
#include "features/market/ui/ExchangeItemSlot.h"
#include "features/market/ui/ExchangeUI.h"

class CheckBox;
class CustomInputText;
class Kit2dUIToggleButton;

/// A subtype that the player can choose in a category.
struct TypeSlotData {
    ISubTypeData type;
    std::function<void()> onClick;
};
class ExchangeUITypeSlot : public Component, public IWrapContentChild<TypeSlotData> {
public:
    Ref<Kit2dSprite> iconSprite;
    Ref<CustomTextMesh> label;
    void SetData(const TypeSlotData& data) override;
    void NameFields(Fields& f) override;

private:
    void Choose();
    std::function<void()> onClick;
};

/// Lets the player choose which grades to list.
class ExchangeUIFilterPopup : public Component {
public:
    std::vector<Ref<CommonButton>> buttons;
    std::vector<Ref<SceneObject>> checkMarks;   // one per button
    std::function<void(int)> applyEventHandler; // starts at 1, which means all grades
    void Show(int index);
    void Hide() { Object().SetActive(false); }
    bool IsShowing() const { return Object().ActiveSelf(); }
    void NameFields(Fields& f) override;

private:
    void Toggle(int index);
    void Apply();
    int curSelectedIndex = 0;
};

/// The market's first page: the player chooses a category, a subtype and a thing, and then sees the offers for it.
class ExchangeUIViewPurchase : public Component, public ExchangeUIView::ViewState {
public:
    void OnEnterState() override;
    void ShowItemGroup(const ExchangeUI::Groups& list) override;
    void ShowProducts(const ExchangeUI::Products& list) override;
    bool HasRoomBelow() const override;
    bool BackBtnEventHandler() override;
    void ShortCut(const IGroupSlotItem& groupItem);

    void OnFrame() override;
    void NameFields(Fields& f) override;

private:
    enum class LayoutType : int { Main, SubTypeSelection, ShowingGroup, ShowingProducts };
    static constexpr uint8_t EverySubType = CategoryHandle::EverySubType;
    static constexpr int SecondsToRefresh = 10;

    void SetUp();
    void ArrangeCategoryTabs(bool opensAll);
    void ChangeItemTypeTab(int index);
    void ShowCategory(const CategoryHandle* category);
    void UpdateLabel();
    void OnCategorySelected(const CategoryHandle& category);
    void OnCategoryDeselected();
    void StartToShowGroupList(uint8_t subType);
    void AskForGroups(const std::string& name);
    void SetLayout(LayoutType layout, size_t listCount = 0);
    void Clear();
    void ResetSearch();
    void ShowResetButton();
    int RemainSec() const;

    void Search();
    void OnResetButton();
    void OnLevelLimit();
    void OnSort();
    void OpenFilter();
    void Back();
    void RequestPurchase(const IProductSlotItem& offer);
    void ShowTradeCount(int count);

    Ref<ExchangeUI> ui;
    std::vector<Ref<Kit2dUIToggleButton>> itemCategoryToggles;
    Ref<WrapContent> typeSlots, itemListScroll;
    Ref<CustomTextMesh> notificationText, resetButtonLabel, dailyTradeCount;
    Ref<CustomInputText> searchBar;
    Ref<CommonButton> searchButton, resetButton, filterButton, backButton;
    Ref<CheckBox> levelLimitToggle, sortingOrderToggle;
    Ref<ExchangeUIFilterPopup> filterPopup;
    IWrapContentHelper<ExchangeUITypeSlot, TypeSlotData> types;
    IWrapContentHelper<ExchangeRowView, ExchangeRow> items;

    LayoutType nowLayoutType = LayoutType::Main;
    const CategoryHandle* nowCategoryHandle = nullptr;
    const CategoryHandle* shownCategory = nullptr; // the selected tab
    uint8_t nowSubType = EverySubType;
    std::string CurSearchString, nowGroupSearchText;
    uint8_t GradeFilterIndex = 1, SortingOrder = 1;
    double refreshableAt = 0; // in real time
    int shownSeconds = -1;
};

/// The player's bookmarks.
class ExchangeUIViewBookmark : public Component, public ExchangeUIView::ViewState {
public:
    void OnEnterState() override;
    void OnExitState() override;
    void ShowItemGroup(const ExchangeUI::Groups& list) override;
    void NameFields(Fields& f) override;

private:
    void Remove(std::shared_ptr<IGroupSlotItem> group);
    Ref<ExchangeUI> ui;
    Ref<WrapContent> itemListScroll;
    ExchangeUI::Groups curDataList;
    IWrapContentHelper<ExchangeRowView, ExchangeRow> items;
};
