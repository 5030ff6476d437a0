#include "features/items/bag/Item_Inventory_ListUI.h"

#include "engine/Clock.h"
#include "engine/Fields.h"
#include "engine/sprites/Kit2dSprite.h"
#include "features/items/improve/ItemPickList.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/effects/TimerTextWidget.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "user/account/AdRewardService.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(Item_Inventory_ListUI);

static constexpr int LineLength = 5;
static constexpr std::pair<TabType, int> TabNames[] = {{TabType::EQUIP, 262163},
                                                       {TabType::CONSUME, 261875},
                                                       {TabType::ETC, 261089},
                                                       {TabType::COSTUME, 262213},
                                                       {TabType::COSTUME_BOOK, 263953}};

// The handler is passed by value, since it may replace the request that contains it.
static void Raise(auto handler, const auto&... args) {
    if (handler) handler(args...);
}

void Item_Inventory_ListUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("slotList", slotList);
    f("invenSize", invenSize);
    f("expansionButton", expansionButton);
    f("expansionSprite", expansionSprite);
    f("remainTime", remainTime);
    f("expansionNotice", expansionNotice);
    f("maxMark", maxMark);
    f.Optional("adRewardButton", adRewardButton);
    f.Optional("adRewardSprite", adRewardSprite);
    f.Optional("adRewardCoolTime", adRewardCoolTime);
    f("bulkSellButton", bulkSellButton);
    f("sortingFilter", sortingFilter);
}

void Item_Inventory_ListUI::OnWake() {
    slotList->onClickSlot = [this](const Data& data) { Raise(request->ClickItem, data); };
    slotList->onClickEmptyNotiButton = [this] { Raise(request->EmptyButtonClicked); };
    slotList->onChangeTab = [this](int index) {
        if (!request) return; // the template already selects a tab before the first request
        const TabType chosen = nowShowingTabs.at(index);
        if (chosen != CurTabType) Raise(request->ChangeTab, chosen);
    };
    expansionButton->OnClick.Add(this, [this] { Raise(request->ClickExpansion); });
    bulkSellButton->OnClick.Add(this, [this] { Raise(request->ClickBulkSell); });
    if (adRewardButton) adRewardButton->OnClick.Add(this, [this] { Raise(request->ClickAdReward); });
    sortingFilter->OnChangeSelectIndex.Add(this, [this](int index) {
        if (SortType{index} != CurSortType) Raise(request->ChangeFilter, SortType{index});
    });
    const auto timeIsUp = [this](auto&&...) { UpdateWidgetInfo(); };
    remainTime->Init(timeIsUp);
    if (adRewardCoolTime) adRewardCoolTime->Init(timeIsUp);
}

void Item_Inventory_ListUI::Init(const OpenRequest& createData, bool bInitLocalPos) {
    OrvaneUIBase::Init(createData, bInitLocalPos);
    request = std::dynamic_pointer_cast<Window_Item_Inventory_List>(createData);
    if (!request) throw ArgumentError("the bag's list wants a Window_Item_Inventory_List", "createData");
    const auto& notice = request->emptyListNotiText;
    const auto& button = request->emptyListNotiButtonLabel;
    slotList->SetEmptyNotificationSetting(notice.has_value(), notice.value_or(""), button.has_value(),
                                          button.value_or(""));
    slotList->SetActiveCloseButton(false);
    SetVisibleTab();
    Object().SetActive(true);
}

void Item_Inventory_ListUI::SetVisibleTab() {
    nowShowingTabs.clear();
    std::vector<std::string> names;
    for (const auto& [tab, name] : TabNames) {
        if (!(static_cast<int>(request->tabSet) & static_cast<int>(tab))) continue;
        nowShowingTabs.push_back(tab);
        names.push_back(cText::GetText(name));
    }
    slotList->SetTabViews(names);
    SelectTab(nowShowingTabs.at(0));
}

void Item_Inventory_ListUI::SelectTab(TabType tab) {
    CurTabType = tab;
    const auto found = std::ranges::find(nowShowingTabs, tab);
    if (found != nowShowingTabs.end()) slotList->SetTab(static_cast<int>(found - nowShowingTabs.begin()));
}

void Item_Inventory_ListUI::SelectFilter(SortType sortType) {
    CurSortType = sortType;
    sortingFilter->SelectIndex(static_cast<int>(sortType));
    sortingFilter->CollapsMenu();
}

void Item_Inventory_ListUI::ShowList(const std::vector<Data>& slotDataList, bool saveScrollPos) {
    shown = slotDataList;
    NowShowingItemCount = static_cast<int>(shown.size());
    const int lines = (NowShowingItemCount + LineLength - 1) / LineLength;
    slotList->SetShowingSlots(shown, std::max(LeastItemSlots, lines * LineLength), saveScrollPos);
    UpdateWidgetInfo();
}

void Item_Inventory_ListUI::ShowOwned(bool saveScrollPos, const std::function<bool(const UserItemData&)>& isShown) {
    ShowList(ItemUI::Util::GetUserItemSlots(CurTabType, CurSortType, true, isShown), saveScrollPos);
}

Item_Inventory_ListUI::Data Item_Inventory_ListUI::SlotDataOf(const Item& item) const {
    for (const Data& data : shown)
        if (const auto slot = std::dynamic_pointer_cast<UserItemSlot>(data); slot && slot->ItemData == item)
            return data;
    return nullptr;
}

void Item_Inventory_ListUI::SelectSlot(const Data& slotData, bool value) { slotList->ChangeSelection(slotData, value); }
void Item_Inventory_ListUI::SetNewIcon(const Data& slotData, bool value) { slotList->SetNewIcon(slotData, value); }
void Item_Inventory_ListUI::RefreshSlot(const Data& slotData) { slotList->RefreshSlot(slotData); }

Ref<CommonSlot> Item_Inventory_ListUI::GetSlot(int itemId) const {
    for (const auto& slot : slotList->SlotList())
        if (const auto data = std::dynamic_pointer_cast<UserItemSlot>(slot->m_ShowableData))
            if (data->ItemData->m_nItemId() == itemId) return slot;
    return nullptr;
}

// Size of the bag.

void Item_Inventory_ListUI::UpdateWidgetInfo() {
    const UserCharacterData& own = OwnData();
    const int count = static_cast<int>(own.CharItemInfo.UserItemList().size()), size = own.TotalInventorySlotCount();
    const bool isFull = count >= size, isFullyExtended = size >= BasisType::INVEN_MAX_SLOT->GetInt();
    invenSize->SetText(Format(isFull ? "[f00ff00f]{0}[-]/{1}" : "{0}/{1}", count, size));
    UpdateExpansion(request->ShowInvenExpansion && !isFullyExtended);
    UpdateAdReward(request->ShowInvenExpansion && !isFullyExtended);
    sortingFilter->Object().SetActive(request->ShowSortingOption);
    bulkSellButton->Object().SetActive(request->ShowBulkSell);
    maxMark->SetActive(isFull && isFullyExtended);
}

void Item_Inventory_ListUI::UpdateExpansion(bool isOpen) {
    const UserCharacterData& own = OwnData();
    const float left = own.inven_remain_milli * 0.001f - (Clock::RealTime() - own.inven_remain_milli_rcv_time);
    expansionButton->Object().SetActive(isOpen);
    expansionNotice->SetActive(isOpen && left <= 0);
    remainTime->Object().SetActive(isOpen && left > 0);
    expansionSprite->SetSprite(left > 0 ? "c_window_171" : "c_window_172");
    if (!isOpen || left <= 0) return;
    remainTime->SetText(FilledText(ValueTexts::FreeIn, {{"{color}", "[F00FF00F]"}}), left);
}

void Item_Inventory_ListUI::UpdateAdReward(bool isOpen) {
    if (!adRewardButton || !adRewardCoolTime) return;
    constexpr AdRewardType reward = AdRewardType::EXPAND_ITEM_INVEN;
    const bool isOffered = isOpen && AdRewardService::IsActivated() && AdRewardService::HasReward(reward);
    const bool isPossible = isOffered && AdRewardService::IsPossibleReward(reward);
    const int64_t wait = isOffered && !isPossible ? AdRewardService::GetStatus(reward).cooltime : 0;
    adRewardButton->Object().SetActive(isOffered);
    adRewardSprite->SetColor(isPossible ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
    adRewardCoolTime->Object().SetActive(wait >= 2);
    if (wait >= 2)
        adRewardCoolTime->SetText("{minute}:{second}", static_cast<float>(wait / 1000),
                                  TimerTextWidget::TimeTextType::MinuteSecond);
}
