#include "features/market/ui/OwnListings.h"

#include "engine/Clock.h"
#include "features/detail/CommonDetail.h"
#include "features/market/MarketCurrency.h"
#include "features/market/MostListings.h"
#include "features/market/data/ExchangableItem.h"
#include "game/Window.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/TimeWords.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButton.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(ExchangeUIRegisteredItemSlot);
COMPONENT(ExchangeUIViewRegist);
COMPONENT(ExchangeUISettledItemListItem);
COMPONENT(ExchangeUISettledItemListShower);

static void ShowPrice(CustomTextMesh& text, Kit2dSprite& icon, int price) {
    text.SetText(Format("{0:n0}", price));
    PriceButton::ShowIcon(icon, *MarketCurrency::UsingPriceTokenType());
}

// A listing.

void ExchangeUIRegisteredItemSlot::NameFields(Fields& f) {
    f("slotPos", slotPos);
    f("cancelButton", cancelButton);
    f("nameText", nameText);
    f("priceText", priceText);
    f("stateText", stateText);
    f("priceIcon", priceIcon);
    f.Action("Cancel", &ExchangeUIRegisteredItemSlot::OnClickCancelButton);
}

void ExchangeUIRegisteredItemSlot::SetData(const ExchangeUIRegisteredItem& entry) {
    const MyProductData& data = entry.data;
    cancelReqEventHandler = entry.onCancel;
    status = data.status;
    expiringTime = data.expirationTime;
    nextCheck = Second;
    SlotIn(slot, slotPos)
        .Init(CommonSlot::Showable(data.SlotData ? data.SlotData : std::make_shared<ISlotShowableData>()));
    nameText->SetText(data.Name);
    ShowPrice(*priceText, *priceIcon, data.sellPrice);
    cancelButton->SetActive(status == E_SELL_STATUS::SELLING || status == E_SELL_STATUS::EXPIRATION);
    ShowState();
}

void ExchangeUIRegisteredItemSlot::ShowState() {
    constexpr int overText = 263337, waitingText = 263335;
    const bool isOver = expiringTime <= ServerTime();
    if (status == E_SELL_STATUS::SELLING && !isOver) stateText->SetText(GetSellingStateText());
    else if (status == E_SELL_STATUS::SELLING || status == E_SELL_STATUS::EXPIRATION)
        stateText->SetText(cText::GetText(overText));
    else stateText->SetText(cText::GetText(waitingText));
}

std::string ExchangeUIRegisteredItemSlot::GetSellingStateText() const {
    constexpr int leftText = 263343;
    const TimeSpan left = expiringTime - ServerTime();
    return TimeWords::Filled(leftText, left);
}

void ExchangeUIRegisteredItemSlot::OnFrame() {
    if (status != E_SELL_STATUS::SELLING || (nextCheck -= Clock::DeltaTime()) > 0) return;
    nextCheck = Second;
    ShowState();
}

void ExchangeUIRegisteredItemSlot::OnClickCancelButton() {
    if (const auto cancel = cancelReqEventHandler) cancel();
}
void ExchangeUIRegisteredItemSlot::OnDestroy() { ReleaseSlot(slot); }

// Page.

void ExchangeUIViewRegist::NameFields(Fields& f) {
    f("registered", registered);
    f("scroll", scroll);
    f("tab", tab);
    f("itemCountText", itemCountText);
    f("commonDetailPos", commonDetailPos);
}

void ExchangeUIViewRegist::SetUp() {
    ui = Object().GetInParents<ExchangeUI>();
    rows = registered->ToHelper<ExchangeUIRegisteredItemSlot, ExchangeUIRegisteredItem>();
    const auto setting = CustomConfig::ContentsActivationSetting();
    for (const ShowingItemType kind : {Pet, Furniture})
        tab->ToggleBtns()[kind]->Object().SetActive(setting && setting->OpenPetFurnitureExchange());
    tab->OnChange.Add(this, [this](const auto& tabs) { OnChange(tabs->SelectedIndex()); });
}

void ExchangeUIViewRegist::OnEnterState() {
    if (!rows) SetUp();
    curType = Item;
    tab->SetSelectedIndex(Item);
    ui->GoToRegisteringPage();
    OwnData().CharItemInfo.OnAddItem.Add(this, [this](int, int64_t) {
        if (curType == Item) UpdateList();
    });
    AccountDataManager::Instance()->AccountPet().OnAddNewPet.Add(this, [this](const auto&) {
        if (curType == Pet) UpdateList();
    });
}

void ExchangeUIViewRegist::OnExitState() {
    nowRegisteredItemCount.reset();
    ShowListed({});
    ReleaseSlots(slots);
    OwnData().CharItemInfo.OnAddItem.RemoveOwner(this);
    AccountDataManager::Instance()->AccountPet().OnAddNewPet.RemoveOwner(this);
}

void ExchangeUIViewRegist::OnDestroy() { ReleaseSlots(slots); }

void ExchangeUIViewRegist::ShowRegisteredItems(const std::vector<MyProductData>& listed) {
    nowRegisteredItemCount = static_cast<int>(listed.size());
    ShowListed(listed);
    UpdateList();
}

void ExchangeUIViewRegist::ShowListed(const std::vector<MyProductData>& listed) {
    itemCountText->SetText(Format("{0}/{1}", listed.size(), MostListings));
    std::vector<ExchangeUIRegisteredItem> shown;
    for (const MyProductData& each : listed)
        shown.push_back({each, Bound(this, [this, each] { RequestDeregist(each); })});
    rows->SetData(std::move(shown), false);
}

void ExchangeUIViewRegist::RequestDeregist(const MyProductData& data) {
    constexpr int takeBackText = 263236;
    OrvaneUIManager::YesNoPopup(cText::GetText(takeBackText),
                                Bound(this, [this, data] { ui->RequestCancelProduct(data); }));
}

/// The tabs only work once the player's listings have loaded.
void ExchangeUIViewRegist::OnChange(int chosen) {
    if (chosen == curType) return;
    if (!nowRegisteredItemCount) return tab->SetSelectedIndex(curType);
    curType = ShowingItemType{chosen};
    UpdateList();
}

static std::vector<std::shared_ptr<ExchangableItem>> Wrapped(const auto& owned) {
    std::vector<std::shared_ptr<ExchangableItem>> things;
    for (const auto& each : owned) things.push_back(std::make_shared<ExchangableItem>(each));
    return things;
}

static auto ItemsToSell() {
    auto items = OwnData().CharItemInfo.UserItemList();
    std::erase_if(
        items, [](const auto& each) { return !each->canTrade() || each->IsEquipped() || each->isLocked() != false; });
    std::ranges::sort(items, std::greater(), [](const auto& each) {
        return std::tuple(each->m_Data->m_nItemGrade, each->m_Data->m_nLevel, each->m_nItemId());
    });
    return Wrapped(items);
}

static auto PetsToSell() {
    auto pets = AccountDataManager::Instance()->AccountPet().UserPetList;
    std::erase_if(pets,
                  [](const auto& each) { return !each->canTrade() || each->IsPlacedInHouse() || each->IsLocked(); });
    std::ranges::stable_sort(pets, std::greater(), [](const auto& each) { return each->m_PetData()->m_nGrade; });
    return Wrapped(pets);
}

static auto FurnitureToSell(FurnitureInven pieces) {
    std::erase_if(pieces, [](const auto& each) {
        return !each->IsTradable() || each->usingType != FurnitureInvenData::UsingType::None;
    });
    return Wrapped(pieces);
}

/// Shows nothing before the player's listings have loaded, or after the page was left.
void ExchangeUIViewRegist::UpdateList() {
    if (!nowRegisteredItemCount) return;
    if (curType == Item) return ShowThings(ItemsToSell());
    if (curType == Pet) return ShowThings(PetsToSell());
    ShowThings({});
    if (const auto house = AccountDataManager::Instance()->AccountHouse)
        house->GetHousingInven(Bound(this, [this](FurnitureInven& all) {
            if (nowRegisteredItemCount && curType == Furniture) ShowThings(FurnitureToSell(all));
        }));
}

void ExchangeUIViewRegist::ShowThings(const Things& things) {
    RefillSlotGrid(*scroll, slots, static_cast<int>(things.size()), {}, [&](int i) {
        const auto slot = TakeCommonSlot();
        const auto thing = things[static_cast<size_t>(i)];
        slot->Init(std::static_pointer_cast<ISlotShowableData>(thing),
                   Bound(this, [this, thing](Ref<CommonSlot>) { ShowDetail(thing); }));
        return slot;
    });
}

void ExchangeUIViewRegist::ShowDetail(std::shared_ptr<ExchangableItem> thing) {
    constexpr int sellText = 263110;
    static constexpr int sellButton = 0;
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    setting.SetMask(true);
    setting.SetPosition(commonDetailPos->Position());
    setting.AddButton(true, setting.Text, true, cText::GetText(sellText), sellButton);
    const auto panel = CommonDetail::Instance();
    const CommonDetailHandler handler = Bound(this, [this, thing, panel](const CommonDetailEvent& event) {
        if (!event.IsButton(sellButton)) return;
        panel->Hide();
        Sell(thing);
    });
    if (thing->item) panel->Show(thing->item, setting, handler);
    else if (thing->pet) panel->Show(thing->pet, setting, handler);
    else panel->Show(thing->furniture, setting, handler);
}

void ExchangeUIViewRegist::Sell(std::shared_ptr<ExchangableItem> thing) {
    if (!MarketListing::HasPlace(nowRegisteredItemCount.value_or(MostListings))) return;
    listing.Begin(std::move(thing), Bound(this, [this](bool) { ui->GoToRegisteringPage(); }));
}

// Sold things.

void ExchangeUISettledItemListItem::NameFields(Fields& f) {
    f("text", text);
    f("priceText", priceText);
    f("priceIcon", priceIcon);
}
void ExchangeUISettledItemListItem::SetData(const MyProductData& data) {
    constexpr int soldText = 263246;
    text->SetText(FilledText(soldText, {{"{item_name}", data.Name}}));
    ShowPrice(*priceText, *priceIcon, data.sellPrice);
}

void ExchangeUISettledItemListShower::NameFields(Fields& f) {
    f("scroll", scroll);
    f.Action("Hide", &ExchangeUISettledItemListShower::Hide);
}
void ExchangeUISettledItemListShower::Show() {
    Object().SetActive(true);
    if (!helper)
        helper = scroll->ToHelper<ExchangeUISettledItemListItem, MyProductData>([this] {
            if (const auto more = onScrollEnd) more();
        });
    ShowItems({});
}
void ExchangeUISettledItemListShower::ShowItems(const std::vector<MyProductData>& sold) {
    helper->SetData(sold, false);
}
void ExchangeUISettledItemListShower::Hide() {
    Object().SetActive(false);
    if (const auto hidden = onHide) hidden();
}
