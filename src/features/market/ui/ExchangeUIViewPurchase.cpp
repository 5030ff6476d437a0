#include "features/market/ui/ExchangeUIViewPurchase.h"

#include "engine/Clock.h"
#include "features/detail/CommonDetail.h"
#include "features/market/MarketCurrency.h"
#include "game/Window.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/texts/FilledText.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "ground/ui/widgets/controls/CustomInputText.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/account/Balance.h"
#include "user/account/DailyTradeInfo.h"

COMPONENT(ExchangeUITypeSlot);
COMPONENT(ExchangeUIFilterPopup);
COMPONENT(ExchangeUIViewPurchase);

// A subtype.

void ExchangeUITypeSlot::NameFields(Fields& f) {
    f("iconSprite", iconSprite);
    f("label", label);
    f.Action("Choose", &ExchangeUITypeSlot::Choose);
}
void ExchangeUITypeSlot::SetData(const TypeSlotData& data) {
    onClick = data.onClick;
    iconSprite->SetSprite(data.type.spriteName);
    label->SetText(cText::GetText(data.type.label));
}
void ExchangeUITypeSlot::Choose() {
    if (const auto choose = onClick) choose();
}

// Grade filter.

void ExchangeUIFilterPopup::NameFields(Fields& f) {
    f("buttons", buttons);
    f("checkMarks", checkMarks);
    f.Action("Apply", &ExchangeUIFilterPopup::Apply);
    f.Action("Hide", &ExchangeUIFilterPopup::Hide);
}
void ExchangeUIFilterPopup::Show(int index) {
    for (int i = 0; i < static_cast<int>(buttons.size()); i++) buttons[i]->Init(this, [this, i] { Toggle(i); });
    Toggle(index);
    Object().SetActive(true);
}
void ExchangeUIFilterPopup::Toggle(int index) {
    curSelectedIndex = index;
    for (int i = 0; i < static_cast<int>(checkMarks.size()); i++) checkMarks[i]->SetActive(i == index);
}
void ExchangeUIFilterPopup::Apply() {
    Hide();
    if (const auto apply = applyEventHandler) apply(curSelectedIndex + 1);
}

// Page.

void ExchangeUIViewPurchase::NameFields(Fields& f) {
    f("itemCategoryToggles", itemCategoryToggles);
    f("typeSlots", typeSlots);
    f("itemListScroll", itemListScroll);
    f("notificationText", notificationText);
    f("resetButtonLabel", resetButtonLabel);
    f("dailyTradeCount", dailyTradeCount);
    f("searchBar", searchBar);
    f("searchButton", searchButton);
    f("resetButton", resetButton);
    f("filterButton", filterButton);
    f("backButton", backButton);
    f("levelLimitToggle", levelLimitToggle);
    f("sortingOrderToggle", sortingOrderToggle);
    f("filterPopup", filterPopup);
    f.Action("Search", &ExchangeUIViewPurchase::Search);
    f.Action("Reset", &ExchangeUIViewPurchase::OnResetButton);
    f.Action("OpenFilter", &ExchangeUIViewPurchase::OpenFilter);
    f.Action("Back", &ExchangeUIViewPurchase::Back);
}

void ExchangeUIViewPurchase::SetUp() {
    ui = Object().GetInParents<ExchangeUI>();
    types = typeSlots->ToHelper<ExchangeUITypeSlot, TypeSlotData>();
    typeSlots->SetColumnLimit(4);
    items = itemListScroll->ToHelper<ExchangeRowView, ExchangeRow>([this] { ui->RequestItemList(); });
    const auto setting = CustomConfig::ContentsActivationSetting();
    ArrangeCategoryTabs(setting && setting->OpenPetFurnitureExchange());
    levelLimitToggle->Init(true);
    sortingOrderToggle->Init(true);
    levelLimitToggle->OnCheckChange.Add(this, [this](bool) { OnLevelLimit(); });
    sortingOrderToggle->OnCheckChange.Add(this, [this](bool) { OnSort(); });
    filterPopup->applyEventHandler = Bound(this, [this](int index) {
        GradeFilterIndex = static_cast<uint8_t>(index);
        Clear();
        ui->ApplyPurchase2FilterSetting(GradeFilterIndex, SortingOrder);
    });
    DailyTradeInfo& trades = AccountDataManager::Instance()->DailyTradeCount();
    trades.OnUpdate.Add(this, &ExchangeUIViewPurchase::ShowTradeCount);
    ShowTradeCount(trades.Count);
}

/// If pets and furniture can't be traded, hides their tabs and closes the gaps.
void ExchangeUIViewPurchase::ArrangeCategoryTabs(bool opensAll) {
    for (const CategoryHandle& category : ui->Categories()) {
        const auto& toggle = itemCategoryToggles[static_cast<size_t>(category.index)];
        const bool isItems = E_GIFT_TYPE{category.ItemType} == E_GIFT_TYPE::ITEM;
        toggle->Object().SetActive(opensAll || isItems);
        toggle->OnToggle.Add(this, [this, index = category.index](const auto&) { ChangeItemTypeTab(index); });
    }
}

void ExchangeUIViewPurchase::ShowTradeCount(int count) {
    constexpr int countText = 263785;
    dailyTradeCount->SetText(FilledText(countText, {{"{count}", count}}));
}

// Navigation.

void ExchangeUIViewPurchase::OnEnterState() {
    if (!items) SetUp();
    refreshableAt = 0;
    ResetSearch();
    OnCategoryDeselected();
}

void ExchangeUIViewPurchase::ChangeItemTypeTab(int index) {
    const CategoryHandle& category = ui->Categories()[static_cast<size_t>(index)];
    if (shownCategory == &category) return OnCategoryDeselected();
    ShowCategory(&category);
    OnCategorySelected(category);
}

void ExchangeUIViewPurchase::ShowCategory(const CategoryHandle* category) {
    shownCategory = category;
    for (int i = 0; i < static_cast<int>(itemCategoryToggles.size()); i++)
        itemCategoryToggles[i]->SetToggleState(category && category->index == i);
    UpdateLabel();
}

/// The selected category also shows the name of the selected subtype.
void ExchangeUIViewPurchase::UpdateLabel() {
    for (const CategoryHandle& category : ui->Categories()) {
        const ISubTypeData* kind = &category == shownCategory ? category.Find(nowSubType) : nullptr;
        const std::string name = cText::GetText(category.name);
        itemCategoryToggles[static_cast<size_t>(category.index)]->SetText(
            kind ? Format("{0}\n{1}", name, cText::GetText(kind->label)) : name);
    }
}

void ExchangeUIViewPurchase::OnCategorySelected(const CategoryHandle& category) {
    if (nowLayoutType == LayoutType::ShowingGroup || nowLayoutType == LayoutType::ShowingProducts) refreshableAt = 0;
    ResetSearch();
    Clear();
    ui->GotoMain();
    nowSubType = EverySubType;
    nowCategoryHandle = &category;
    UpdateLabel();
    if (category.subTypes.empty()) return StartToShowGroupList(CategoryHandle::OtherItems);
    SetLayout(LayoutType::SubTypeSelection);
    std::vector<TypeSlotData> kinds;
    for (const ISubTypeData& kind : category.subTypes)
        kinds.push_back({kind, Bound(this, [this, subType = kind.subType] { StartToShowGroupList(subType); })});
    types->SetData(std::move(kinds), true);
}

void ExchangeUIViewPurchase::OnCategoryDeselected() {
    nowCategoryHandle = nullptr;
    nowSubType = EverySubType;
    ShowCategory(nullptr);
    Clear();
    SetLayout(LayoutType::Main);
    ui->GotoMain();
}

void ExchangeUIViewPurchase::StartToShowGroupList(uint8_t subType) {
    nowSubType = subType;
    UpdateLabel();
    ResetSearch();
    AskForGroups("");
}

void ExchangeUIViewPurchase::AskForGroups(const std::string& name) {
    Clear();
    SetLayout(LayoutType::ShowingGroup, 1);
    nowGroupSearchText = name;
    ui->GotoPurchase1(*nowCategoryHandle, nowSubType, levelLimitToggle->IsChecked(), name);
}

void ExchangeUIViewPurchase::ShortCut(const IGroupSlotItem& groupItem) {
    nowGroupSearchText.clear();
    for (const CategoryHandle& category : ui->Categories()) {
        if (category.ItemType != groupItem.groupData.type || !category.ContainSubType(groupItem.SubType)) continue;
        nowCategoryHandle = &category;
        nowSubType = category.subTypes.empty() ? CategoryHandle::OtherItems : groupItem.SubType;
        ShowCategory(&category);
        return ui->GotoPurchase2(groupItem.groupData.groupID, GradeFilterIndex, SortingOrder, category);
    }
}

void ExchangeUIViewPurchase::Back() { BackBtnEventHandler(); }

bool ExchangeUIViewPurchase::BackBtnEventHandler() {
    if (filterPopup->IsShowing()) {
        filterPopup->Hide();
        return true;
    }
    if (nowLayoutType == LayoutType::ShowingProducts && nowCategoryHandle) {
        AskForGroups(nowGroupSearchText);
        return true;
    }
    if (nowLayoutType != LayoutType::ShowingGroup) return false;
    OnCategoryDeselected();
    return true;
}

// Display.

void ExchangeUIViewPurchase::SetLayout(LayoutType layout, size_t listCount) {
    constexpr int chooseText = 263404, noGroupText = 263405, noOfferText = 263406, gradeText = 106139, allText = 106141;
    nowLayoutType = layout;
    const bool picks = layout == LayoutType::SubTypeSelection, inGroups = layout == LayoutType::ShowingGroup,
               inOffers = layout == LayoutType::ShowingProducts;
    if (layout == LayoutType::Main || picks) ResetSearch();
    notificationText->SetText(cText::GetText(inGroups ? noGroupText : inOffers ? noOfferText : chooseText));
    notificationText->Object().SetActive(!picks && (layout == LayoutType::Main || listCount == 0));
    typeSlots->Object().SetActive(picks);
    itemListScroll->Object().SetActive(inGroups || inOffers);
    for (const Ref<Component>& each :
         {Ref<Component>(searchBar), Ref<Component>(searchButton), Ref<Component>(resetButton)})
        each->Object().SetActive(picks || inGroups);
    levelLimitToggle->Object().SetActive(inGroups && nowCategoryHandle && nowCategoryHandle->needLevelLimitaion);
    filterButton->Object().SetActive(inOffers);
    // shows which filter is active
    filterButton->SetText(GradeFilterIndex == 1 ? gradeText : allText + GradeFilterIndex - 1);
    sortingOrderToggle->Object().SetActive(inOffers);
    backButton->Object().SetActive(inGroups || inOffers);
    dailyTradeCount->Object().SetActive(layout != LayoutType::Main);
    shownSeconds = -1;
    ShowResetButton();
}

void ExchangeUIViewPurchase::Clear() { items->SetData({}, true); }

void ExchangeUIViewPurchase::ShowItemGroup(const ExchangeUI::Groups& list) {
    SetLayout(LayoutType::ShowingGroup, list.size());
    std::vector<ExchangeRow> rows;
    for (const auto& group : list)
        rows.push_back({group, nullptr, Bound(this, [this, group](ExchangeItemSlotEvent event) {
                            if (event == ExchangeItemSlotEvent::BookMarkClicked) {
                                if (group->SetBookMark(!group->groupData.isBookMarked)) itemListScroll->Repaint();
                                return;
                            }
                            Clear();
                            ui->GotoPurchase2(group->groupData.groupID, GradeFilterIndex, SortingOrder,
                                              *nowCategoryHandle);
                        })});
    items->SetData(std::move(rows), false);
}

void ExchangeUIViewPurchase::ShowProducts(const ExchangeUI::Products& list) {
    SetLayout(LayoutType::ShowingProducts, list.size());
    std::vector<ExchangeRow> rows;
    for (const auto& offer : list)
        rows.push_back({nullptr, offer, Bound(this, [this, offer](ExchangeItemSlotEvent) {
                            offer->ShowDetail(Bound(this, [this, offer](const auto&) { RequestPurchase(*offer); }));
                        })});
    items->SetData(std::move(rows), false);
}

bool ExchangeUIViewPurchase::HasRoomBelow() const {
    const Kit2dUIScrollableArea& area = *itemListScroll->scrollableArea;
    return area.ContentLength() <= area.VisibleAreaLength();
}

void ExchangeUIViewPurchase::RequestPurchase(const IProductSlotItem& offer) {
    constexpr int noMoneyText = 263391, noTradesText = 263788;
    const auto product = offer.product;
    const PayType* currency = MarketCurrency::UsingPriceTokenType();
    if (!Covers(currency, product->sellPrice)) return OrvaneUIManager::YesPopup(noMoneyText);
    const DailyTradeInfo& trades = AccountDataManager::Instance()->DailyTradeCount();
    const std::string untilReset = DailyTradeInfo::GetLeftTimeString();
    const auto hideDetail = [] { CommonDetail::Instance()->Hide(); };
    if (!trades.CanBuyProduct())
        return void(
            OrvaneUIManager::YesPopup(Format("{0}\n{1}", cText::GetText(noTradesText), untilReset), hideDetail));
    const auto* items = dynamic_cast<const ProductItemData*>(product.get());
    const std::string name = items && items->size > 1 ? Format("{0} x{1}", offer.name, items->size) : offer.name;
    const auto buy = Bound(this, [this, product, hideDetail] {
        if (ui->RequestBuyProduct(*product)) hideDetail();
    });
    AskToPay(name, product->sellPrice, currency, buy, Format("{0}\n{1}", trades.GetLeftCountString(), untilReset));
}

// Searching.

void ExchangeUIViewPurchase::ResetSearch() {
    CurSearchString.clear();
    searchBar->SetText("");
    GradeFilterIndex = SortingOrder = 1;
    sortingOrderToggle->Init(true);
}

/// If no subtype is selected, the player must enter a name.
void ExchangeUIViewPurchase::Search() {
    constexpr int nameFirstText = 263407;
    CurSearchString = searchBar->Text();
    if (nowLayoutType == LayoutType::ShowingGroup) return OnLevelLimit();
    if (nowSubType == EverySubType && CurSearchString.empty()) return OrvaneUIManager::YesPopup(nameFirstText);
    AskForGroups(CurSearchString);
}

void ExchangeUIViewPurchase::OnLevelLimit() {
    if (nowLayoutType != LayoutType::ShowingGroup || (nowSubType == EverySubType && CurSearchString.empty())) return;
    Clear();
    nowGroupSearchText = CurSearchString;
    ui->ApplyPurchase1FilterSetting(levelLimitToggle->IsChecked(), CurSearchString);
}

void ExchangeUIViewPurchase::OnSort() {
    const uint8_t chosen = sortingOrderToggle->IsChecked() ? 1 : 0;
    if (std::exchange(SortingOrder, chosen) == chosen) return; // unchanged: the button was only reset
    if (nowLayoutType != LayoutType::ShowingProducts) return;
    Clear();
    ui->ApplyPurchase2FilterSetting(GradeFilterIndex, SortingOrder);
}

void ExchangeUIViewPurchase::OpenFilter() { filterPopup->Show(GradeFilterIndex - 1); }

int ExchangeUIViewPurchase::RemainSec() const {
    return static_cast<int>(std::ceil(std::max(refreshableAt - Clock::UnscaledTime(), 0.)));
}

/// Clears the search text, or reloads the list, which has a cooldown.
void ExchangeUIViewPurchase::OnResetButton() {
    if (nowLayoutType != LayoutType::ShowingGroup) return ResetSearch();
    if (RemainSec() > 0 || (nowSubType == EverySubType && CurSearchString.empty())) return;
    refreshableAt = Clock::UnscaledTime() + SecondsToRefresh;
    ShowResetButton();
    Clear();
    ui->RefreshItemList();
}

void ExchangeUIViewPurchase::ShowResetButton() {
    constexpr int clearText = 262058, refreshText = 263439, waitText = 263440;
    const int seconds = nowLayoutType == LayoutType::ShowingGroup ? RemainSec() : 0;
    if (std::exchange(shownSeconds, seconds) == seconds) return;
    resetButton->SetBlockDisplay(seconds > 0);
    if (nowLayoutType != LayoutType::ShowingGroup) resetButtonLabel->SetText(cText::GetText(clearText));
    else if (seconds == 0) resetButtonLabel->SetText(cText::GetText(refreshText));
    else resetButtonLabel->SetText(FilledText(waitText, {{"{second}", seconds}}));
}

void ExchangeUIViewPurchase::OnFrame() {
    if (nowLayoutType == LayoutType::ShowingGroup) ShowResetButton();
}
