#include "features/shop/npc/NPCShop_BuyListUI.h"

#include "features/detail/CommonDetail.h"
#include "features/shop/npc/ItemShopServices.h"
#include "game/Window.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/data/tables/shops/ItemShopDataManager.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/account/Balance.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(NPCShopBuySlot);
COMPONENT(NPCShop_BuyListUI);

namespace {

bool IsFor(const UserCharacterData& character, const ItemShopData& line) {
    if (!line.ItemData) return false;
    const bool job = line.JobLimit() == character.Job() || line.job_limit == 0 ||
                     line.job_limit == static_cast<int>(JobBaseType::SOCIAL_MOTION);
    const int gender = static_cast<int>(line.ItemData->m_eItemGenderType);
    return job && (gender == 0 || gender == static_cast<int>(character.Gender));
}

} // namespace

// A row.

void NPCShopBuySlot::NameFields(Fields& f) {
    f("itemPos", itemPos);
    f("Select", Select);
    f("Name", Name);
    f("Price", Price);
    f("Level", Level);
    f("tokenIcon", tokenIcon);
    f.Action("OnTouch", &NPCShopBuySlot::OnTouch);
}

void NPCShopBuySlot::SetData(const NPCShopBuyLine& newLine) {
    line = newLine;
    const ItemGameData& item = *line.data->ItemData;
    const auto [currency, amount] = line.data->Price();
    Select->SetActive(line.isSelected);
    Name->SetText(item.m_strName);
    Price->SetText(FormatNumber(amount, "n0"));
    PriceButton::ShowIcon(*tokenIcon, *(currency ? currency : GiftType::GOLD)->ConvertToPayType());
    Level->SetText(std::to_string(item.m_nLevel));
    Level->SetColor(OwnData().Level() < item.m_nLevel ? Color{0.83f, 0.13f, 0.1f, 1} : Color{0.18f, 0.52f, 0.1f, 1});
    SlotIn(itemSlotObj, itemPos).Init(&item);
    itemSlotObj->FitTo(46);
}

void NPCShopBuySlot::OnTouch() {
    const NPCShopBuyLine touched = line; // copied, since the callback makes the list reuse this row
    touched.onTouch(*touched.data);
}

void NPCShopBuySlot::OnDestroy() { ReleaseSlot(itemSlotObj); }

// The window.

void NPCShop_BuyListUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("tabToggleGroup", tabToggleGroup);
    f("scrollArea", scrollArea);
}

void NPCShop_BuyListUI::SetScreen(const OpenRequest&) {
    list = scrollArea->ToHelper<NPCShopBuySlot, NPCShopBuyLine>();
    tabToggleGroup->OnChange.Clear();
    FillTabs();
    const auto& buttons = tabToggleGroup->ToggleBtns();
    for (size_t i = 0; i < buttons.size(); i++) {
        buttons[i]->Object().SetActive(i < tabs.size());
        if (i < tabs.size()) buttons[i]->SetText(tabs[i].name);
    }
    tabToggleGroup->SetSelectedIndex(0);
    tabToggleGroup->OnChange.Add(this, [this](auto) { OnChangeTabToggle(); });
    currentShowIndex = 0;
    HideDetail();
    Repaint(true);
}

void NPCShop_BuyListUI::FillTabs() {
    tabs.clear();
    const size_t most = tabToggleGroup->ToggleBtns().size();
    for (const ItemShopData& line : ItemShopDataManager::Instance()->GetItemShopDataListByNPC(NpcNo)) {
        if (!IsFor(OwnData(), line)) continue;
        const std::string name = TabOf(line);
        auto tab = std::ranges::find(tabs, name, &Tab::name);
        if (tab == tabs.end() && tabs.size() < most) tab = tabs.insert(tab, {name, {}});
        (tab == tabs.end() ? tabs.back() : *tab).lines.push_back(&line); // any further kinds go into the last tab
    }
    for (Tab& tab : tabs) std::ranges::stable_sort(tab.lines, std::greater(), &ItemShopData::item_order);
}

std::string NPCShop_BuyListUI::TabOf(const ItemShopData& line) const {
    switch (line.ShopType()) {
    case ShopType::Nomal:
        return line.job_limit == 0 ? cText::GetText(ThingTexts::Armour)
                                   : Constants::GetItemTypeText(line.ItemData->m_nItemType);
    case ShopType::MarryGiftGroom:
    case ShopType::MarryGiftBride: return WeddingGiftsFor(line.ShopType());
    default: return "";
    }
}

void NPCShop_BuyListUI::OnChangeTabToggle() {
    const int index = tabToggleGroup->SelectedIndex();
    if (index < 0 || static_cast<size_t>(index) == currentShowIndex) return;
    currentShowIndex = static_cast<size_t>(index);
    HideDetail();
    Repaint(true);
}

void NPCShop_BuyListUI::Repaint(bool fromTheTop) {
    std::vector<NPCShopBuyLine> lines;
    if (currentShowIndex < tabs.size())
        for (const ItemShopData* line : tabs[currentShowIndex].lines)
            lines.push_back(
                {line, line == selected, Bound(this, [this](const ItemShopData& each) { OnSelectItem(each); })});
    list->SetData(std::move(lines), fromTheTop);
}

void NPCShop_BuyListUI::OnSelectItem(const ItemShopData& line) {
    if (DoubleTap::IsSecondHalf()) return; // the second tap would close the details that the first one opened
    if (selected == &line) HideDetail();
    else {
        selected = &line;
        ShowDetail();
    }
    Repaint(false);
}

void NPCShop_BuyListUI::ShowDetail() {
    constexpr int giveText = 261794;
    const auto [currency, amount] = selected->Price();
    CommonDetailViewSetting setting;
    setting.AddButton(true, true, currency ? currency : GiftType::BUDDY_POINT, amount,
                      cText::GetText(selected->ShopType() == ShopType::Nomal ? ButtonTexts::Buy : giveText));
    CommonDetail::Instance()->Show(std::make_shared<UserItemData>(selected->ItemData), setting,
                                   Bound(this, [this](const CommonDetailEvent& event) {
                                       if (event.eventType == CommonDetailEvent::UserCustom && selected)
                                           BuyShopItem(*selected);
                                       else if (event.eventType == CommonDetailEvent::Close) {
                                           selected = nullptr;
                                           Repaint(false);
                                       }
                                   }));
}

void NPCShop_BuyListUI::HideDetail() {
    selected = nullptr;
    CommonDetail::Instance()->Hide();
}

void NPCShop_BuyListUI::BuyShopItem(const ItemShopData& line) {
    if (line.cash > 0 && !HasEnough(PayType::DIA, line.cash)) return;
    if (line.elly > 0 && !HasEnough(PayType::ELLY, line.elly)) return;
    if (line.buddy > 0 && !IsBuyable(PayType::BUDDY, line.buddy, true)) return; // shows a message if not
    if (!line.IsWeddingGift() && OwnData().EmptyInventorySlotCount() == 0)
        return OrvaneUIManager::YesPopup(RefusalTexts::NoRoomForIt);
    const auto bought = Bound(this, [this, row = &line](const RequestGuard::Answer& answer) {
        if (answer) OnBought(*row);
    });
    const auto buy = [row = &line, bought] { ItemShopBuyService::BuyItem(*row, bought); };
    if (line.cash > 0) AskToPay(line.ItemData->m_strName, line.cash, PayType::DIA, buy);
    else buy();
}

/// Players rarely want two of an item that doesn't stack, so the buy button is hidden before they tap it again by
/// mistake.
void NPCShop_BuyListUI::OnBought(const ItemShopData& line) {
    if (selected != &line || line.ItemData->m_nMaxCount > 1) return;
    HideDetail();
    Repaint(false);
}

void NPCShop_BuyListUI::Close() {
    HideDetail();
    OrvaneUIWindow::Close();
}
