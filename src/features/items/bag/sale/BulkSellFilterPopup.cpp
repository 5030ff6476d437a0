#include "features/items/bag/sale/BulkSellFilterPopup.h"

#include "engine/Fields.h"
#include "features/detail/CommonDetail.h"
#include "features/items/bag/sale/SaleFilter.h"
#include "features/shop/sale/PetShopServices.h"
#include "features/shop/sale/SaleTexts.h"
#include "game/Window.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/sound/SoundManager.h"
#include "ground/ui/widgets/controls/CheckBox.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/UserItemSlot.h"
#include "user/slots/lists/SlotGrid.h"

COMPONENT(BulkSellFilterPopup);

static constexpr int SelectedText = 263779, SoldItemsText = 263894, SoldPetsText = 263895;

Popup_Bulk_Sell_Filter2::Popup_Bulk_Sell_Filter2(E_BULK_SELL_TYPE type, Apply applyDelegate,
                                                 std::function<void()> refreshDelegate)
    : type(type), applyDelegate(std::move(applyDelegate)), refreshDelegate(std::move(refreshDelegate)) {}

void BulkSellFilterPopup::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("scrollArea", scrollArea);
    f("dynamicTab", dynamicTab);
    f("textTotalPrice", textTotalPrice);
    f("btnReset", btnReset);
    f("btnSell", btnSell);
    f("btnSelect", btnSelect);
    f("filterItem", filterItem);
    f("filterPet", filterPet);
    f("itemFilters", itemFilters);
    f("petFilters", petFilters);
    f("footerRoot", footerRoot);
    f("emptyText", emptyText);
    f("scroll", scroll);
}

void BulkSellFilterPopup::OnWake() {
    dynamicTab->OnChange.Add(this, [this](auto) { needsRepaint = true; });
    btnReset->OnClick.Add(this, &BulkSellFilterPopup::ResetList);
    btnSell->OnClick.Add(this, &BulkSellFilterPopup::AskToSell);
    btnSelect->OnClick.Add(this, &BulkSellFilterPopup::OnCleckSelectFiltering);
}

void BulkSellFilterPopup::SetScreen(const OpenRequest& request) {
    data = std::dynamic_pointer_cast<Popup_Bulk_Sell_Filter2>(request);
    if (!data) throw ArgumentError("a bulk sale wants a Popup_Bulk_Sell_Filter2", "request");
    selectedGoodsList.clear();
    dynamicTab->SetText(0, IsPets() ? ThingTexts::Pets : SaleTexts::Bag);
    dynamicTab->SetText(2, IsPets() ? SoldPetsText : SoldItemsText);
    itemFilters->SetActive(!IsPets());
    petFilters->SetActive(IsPets());
    if (!helper) helper = scroll->ToHelper<ReBuySlotTemplate, RebuyProductSlotData>();

    // Repainted once per frame, since many things may be added or removed at the same time.
    const auto changed = [this](auto&&...) { needsRepaint = true; };
    const auto hear = [&](auto&... events) { (..., (events.RemoveOwner(this), events.Add(this, changed))); };
    auto& bag = OwnData().CharItemInfo;
    auto& pets = AccountDataManager::Instance()->AccountPet();
    if (IsPets()) hear(pets.OnAddNewPet, pets.OnRemoveNewPet);
    else hear(bag.OnAddItem, bag.OnRemoveItem, bag.OnConsume);
    Repaint();
}

void BulkSellFilterPopup::Close() {
    CommonDetail::Instance()->Hide();
    OrvaneUIWindow::Close();
}

void BulkSellFilterPopup::OnFrame() {
    if (std::exchange(needsRepaint, false) && data) Repaint();
}

void BulkSellFilterPopup::OnDestroy() {
    ReleaseSlots(slotList);
    OrvaneUIWindow::OnDestroy();
}

BulkSellFilterPopup::TabType BulkSellFilterPopup::Tab() const { return TabType(dynamicTab->SelectedIndex()); }

void BulkSellFilterPopup::Repaint() {
    const bool buysBack = Tab() == TabType::ReBuy;
    scroll->Object().SetActive(buysBack);
    scrollArea->Object().SetActive(!buysBack);
    footerRoot->SetActive(!buysBack);
    ShowTotal();
    if (buysBack) return OnReBuyScroll();
    const auto all = Tab() == TabType::Select ? selectedGoodsList
                     : IsPets()               ? SaleCandidates::Pets()
                                              : SaleCandidates::Items();
    Kit2dUIScrollableArea::KeepScrollBarAfterRefresh(scrollArea, [&] { ShowSlots(all); });
    emptyText->SetActive(all.empty());
}

void BulkSellFilterPopup::ShowSlots(const std::vector<Goods>& shown) {
    const auto touched = Bound(this, [this](Ref<CommonSlot> slot) { OnSelectItem(slot); });
    RefillSlotGrid(*scrollArea, slotList, static_cast<int>(shown.size()), {}, [&](int index) {
        const auto slot = TakeCommonSlot();
        slot->Init(shown[index], touched);
        if (slot->m_Data_Item) slot->SetArrow(UserItemSlot::AgainstWorn(*slot->m_Data_Item));
        if (Tab() == TabType::Select)
            slot->SetupCancleEvent(Bound(this, [this, goods = shown[index]](Ref<CommonSlot>) {
                // the second tap would hit the next item, which has moved here
                if (!DoubleTap::IsSecondHalf()) Deselect(goods);
            }));
        slot->SetSelect(Tab() == TabType::Inventory && IsSelected(shown[index]));
        return slot;
    });
}

void BulkSellFilterPopup::ShowTotal() {
    textTotalPrice->SetText(Format("{0:n0}", SaleCandidates::PriceOf(selectedGoodsList)));
    dynamicTab->SetText(1, Format(cText::GetText(SelectedText), selectedGoodsList.size()));
}

// Selection.

static bool IsSame(const SaleCandidates::Goods& a, const SaleCandidates::Goods& b) {
    return a->GetSequence() == b->GetSequence();
}

bool BulkSellFilterPopup::IsSelected(const Goods& goods) const {
    return std::ranges::any_of(selectedGoodsList, [&](const Goods& each) { return IsSame(each, goods); });
}

/// Returns the text of a warning if the player might want to keep the item or pet; 0 if no warning is needed.
static int DoubtByTier(const UserItemData* item, const UserPetData* pet) {
    if (item)
        return item->m_Data->Tier >= Tier::SR || item->m_Data->m_bIsSoul ? SaleTexts::FineItem
               : item->m_Puzzle                                          ? SaleTexts::HasPuzzle
                                                                         : 0;
    return pet->m_PetData()->Tier >= Tier::SR ? SaleTexts::FinePet : pet->m_EquipItem() ? SaleTexts::ArmedPet : 0;
}

static void ShowDetails(const CommonSlot& slot) {
    const auto panel = CommonDetail::Instance();
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    if (slot.m_Data_Item) panel->Show(slot.m_Data_Item, setting, {});
    else panel->Show(slot.m_Data_Pet, setting, {});
}

void BulkSellFilterPopup::OnSelectItem(Ref<CommonSlot> slot) {
    const auto item = slot->m_Data_Item;
    const auto pet = slot->m_Data_Pet;
    const Goods goods = item ? Goods(item) : Goods(pet);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL2);
    if (Tab() != TabType::Inventory) return ShowDetails(*slot);
    if (DoubleTap::IsSecondHalf()) return;
    if (pet && CommonUtil::IsBusyInHouse(*pet)) return OrvaneUIManager::YesPopup(RefusalTexts::PetInHouse);
    if (IsSelected(goods)) return Deselect(goods);
    const int doubt = DoubtByTier(item.get(), pet.get());
    const auto select = Bound(this, [this, goods] { Select(goods); });
    if (doubt) OrvaneUIManager::YesNoPopup(cText::GetText(doubt), select);
    else Select(goods);
}

void BulkSellFilterPopup::Select(const Goods& goods) {
    const auto slot = std::ranges::find_if(slotList, [&](const auto& each) {
        return (each->m_Data_Item && IsSame(each->m_Data_Item, goods)) ||
               (each->m_Data_Pet && IsSame(each->m_Data_Pet, goods));
    });
    if (slot == slotList.end() || IsSelected(goods)) return;
    selectedGoodsList.push_back(goods);
    (*slot)->SetSelect(true);
    ShowDetails(**slot);
    ShowTotal();
}

void BulkSellFilterPopup::Deselect(const Goods& goods) {
    std::erase_if(selectedGoodsList, [&](const Goods& each) { return IsSame(each, goods); });
    CommonDetail::Instance()->Hide();
    needsRepaint = true;
}

void BulkSellFilterPopup::OnCleckSelectFiltering() {
    SaleFilter filter;
    const auto& boxes = IsPets() ? filterPet : filterItem;
    for (size_t i = 0; i < boxes.size(); ++i) filter.checked[i] = boxes[i]->IsChecked();
    for (const Goods& goods : IsPets() ? SaleCandidates::Pets() : SaleCandidates::Items()) {
        const auto item = std::dynamic_pointer_cast<UserItemData>(goods);
        const auto pet = std::dynamic_pointer_cast<UserPetData>(goods);
        if (!IsSelected(goods) && (item ? filter.Picks(*item) : filter.Picks(*pet))) selectedGoodsList.push_back(goods);
    }
    Repaint();
}

void BulkSellFilterPopup::ResetList() {
    CommonDetail::Instance()->Hide();
    selectedGoodsList.clear();
    Repaint();
}

// Selling and buying back.

void BulkSellFilterPopup::AskToSell() {
    if (selectedGoodsList.empty()) return OrvaneUIManager::YesPopup(SaleTexts::NothingMarked);
    OrvaneUIManager::YesNoPopup(cText::GetText(SaleTexts::Sure), Bound(this, [this] { SendSellReq(); }));
}

void BulkSellFilterPopup::SendSellReq() {
    const std::vector<int64_t> serials = SaleCandidates::InOrderOfSale(selectedGoodsList);
    const auto sold = Bound(this, [this] {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
        ResetList();
    });
    if (const auto apply = data->applyDelegate) apply(serials, sold);
}

ShopReBuyService BulkSellFilterPopup::ReBuyService() const {
    if (IsPets()) return PetShopReBuyService();
    return ItemShopReBuyService();
}

void BulkSellFilterPopup::OnReBuyScroll() {
    reBuyItemList.clear();
    helper->SetData(reBuyItemList, false);
    ReBuyService().RequestList(Bound(this, [this](std::vector<RebuyProductData> products) {
        if (Tab() != TabType::ReBuy) return;
        reBuyItemList.clear();
        for (RebuyProductData& product : products)
            reBuyItemList.push_back(
                {std::move(product), [this](const RebuyProductSlotData& entry) { OnClickReBuyBtn(entry); }});
        helper->SetData(reBuyItemList, false);
        emptyText->SetActive(reBuyItemList.empty());
    }));
}

void BulkSellFilterPopup::OnClickReBuyBtn(const RebuyProductSlotData& entry) {
    ReBuyService().ReBuyItem(entry.bindData, Bound(this, [this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
        if (const auto refresh = data->refreshDelegate) refresh();
        needsRepaint = true;
    }));
}
