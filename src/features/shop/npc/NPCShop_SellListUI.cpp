#include "features/shop/npc/NPCShop_SellListUI.h"

#include "features/detail/CommonDetail.h"
#include "features/shop/sale/PetShopServices.h"
#include "features/shop/sale/SaleTexts.h"
#include "game/Window.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"

COMPONENT(NPCShop_SellListUI);

using enum NPCShop_SellListUI::SHOW_TYPE;

namespace {

bool IsSoul(const CommonSlot& slot) { return slot.m_Data_Item && slot.m_Data_Item->m_Data->m_bIsSoul; }
bool HoldsItem(const CommonSlot& slot) { return slot.m_Data_Pet && slot.m_Data_Pet->m_nItemId >= 1; }

/// Runs the action if the player agrees, or immediately if `question` is 0.
void Ask(int question, std::function<void()> action) {
    if (question) OrvaneUIManager::YesNoPopup(cText::GetText(question), std::move(action));
    else action();
}

void Sound(E_SOUND_PLAY_CONDITION sound) { SoundManager::Instance()->PlayUISE(sound); }

} // namespace

void NPCShop_SellListUI::NameFields(Fields& f) {
    OrvaneUIWindow::NameFields(f);
    f("tabToggleGroup", tabToggleGroup);
    f("scrollArea", scrollArea);
    f("reBuyScroll", reBuyScroll);
    f("lower", lower);
    f("totalPrice", totalPrice);
    f("hint", hint);
    f.Action("ResetBtn", &NPCShop_SellListUI::ResetList);
    f.Action("AllSell", &NPCShop_SellListUI::AllSell);
}

void NPCShop_SellListUI::OnWake() {
    list.OnMark.Add(this, &NPCShop_SellListUI::ShowDetail);
    list.OnChange.Add(this, [this] {
        totalPrice->SetText(FormatNumber(SaleCandidates::PriceOf(SaleList::GoodsOf(list.Marked()), true), "n0"));
    });
}

void NPCShop_SellListUI::SetScreen(const OpenRequest&) {
    helper = reBuyScroll->ToHelper<ReBuySlotTemplate, RebuyProductSlotData>();
    tabToggleGroup->SetSelectedIndex(0);
    tabToggleGroup->OnChange.RemoveOwner(this);
    tabToggleGroup->OnChange.Add(this, [this](auto) { OnChangeTabToggle(); });
    currentListShowType = PET_REBUY; // so that selecting the first tab counts as a change
    OnChangeTabToggle();
}

void NPCShop_SellListUI::OnChangeTabToggle() {
    constexpr int sellHint = 936002, buyBackHint = 936024;
    const SHOW_TYPE before = currentListShowType;
    currentListShowType = static_cast<SHOW_TYPE>(std::clamp(tabToggleGroup->SelectedIndex(), 0, 3));
    reBuyProductList.clear();
    helper->SetData({}, true);
    scrollArea->Object().SetActive(!IsReBuying());
    lower->SetActive(!IsReBuying());
    reBuyScroll->Object().SetActive(IsReBuying());
    hint->SetText(cText::GetText(IsReBuying() ? buyBackHint : sellHint));
    CommonDetail::Instance()->Hide();
    if (currentListShowType == before) return;
    if (IsReBuying()) RequestReBuyList();
    else ResetList();
}

// The list of things to sell.

void NPCShop_SellListUI::ResetList() {
    constexpr float cell = 9.6f;
    CommonDetail::Instance()->Hide();
    list.Fill(*scrollArea, currentListShowType == ITEM ? SaleCandidates::Items() : SaleCandidates::Pets(),
              {cell, cell});
}

void NPCShop_SellListUI::ShowDetail(Slot slot) {
    constexpr int sellText = 260136;
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    setting.AddButton(true, true, GiftType::GOLD,
                      static_cast<int>(SaleCandidates::PriceOf(SaleList::GoodsOf({slot}), true)),
                      cText::GetText(sellText));
    const auto panel = CommonDetail::Instance();
    const auto touched = Bound(this, [=, this](const CommonDetailEvent& event) {
        if (event.eventType == CommonDetailEvent::UserCustom) SendSellItemReq(slot);
    });
    if (slot->m_Data_Item) panel->Show(slot->m_Data_Item, setting, touched);
    else panel->Show(slot->m_Data_Pet, setting, touched);
}

// Selling.

void NPCShop_SellListUI::SendSellItemReq(Slot shown) {
    constexpr int soulText = 263783;
    Sound(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
    Ask(IsSoul(*shown) ? soulText : 0, Selling({shown}));
    CommonDetail::Instance()->Hide();
}

void NPCShop_SellListUI::AllSell() {
    Sound(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
    if (IsReBuying()) return;
    if (list.Marked().empty()) return OrvaneUIManager::YesPopup(SaleTexts::NothingMarked);
    const auto any = [this](auto test) {
        return std::ranges::any_of(list.Marked(), [&](const Slot& slot) { return test(*slot); });
    };
    Ask(any(HoldsItem) ? SaleTexts::ArmedPetMarked
        : any(IsSoul)  ? SaleTexts::SoulMarked
                       : SaleTexts::Sure,
        Selling(list.Marked()));
}

/// Sells the current contents of these slots, even if the list has changed by the time the player confirms.
std::function<void()> NPCShop_SellListUI::Selling(const std::vector<Slot>& slots) {
    const std::vector<int64_t> serials = SaleCandidates::InOrderOfSale(SaleList::GoodsOf(slots));
    const TradeAnswer sold = Bound(this, [this](const RequestGuard::Answer& answer) {
        if (answer && !IsReBuying()) ResetList();
    });
    const bool ofPets = slots.front()->m_Data_Pet != nullptr;
    const auto sell = ofPets ? PetShopSellService::SellPetToNPC : ItemShopSellService::SellItemToNPC;
    return [=, npc = NpcNo] { sell(serials, npc, sold); };
}

// Buying back.

ShopReBuyService NPCShop_SellListUI::ReBuyServiceHandle() const {
    return currentListShowType == PET_REBUY ? ShopReBuyService(PetShopReBuyService()) : ItemShopReBuyService();
}

void NPCShop_SellListUI::RequestReBuyList() {
    const SHOW_TYPE asked = currentListShowType;
    ReBuyServiceHandle().RequestList(Bound(this, [=, this](std::vector<RebuyProductData> products) {
        if (currentListShowType != asked) return IsReBuying() ? RequestReBuyList() : void();
        reBuyProductList.clear();
        for (RebuyProductData& product : products)
            reBuyProductList.push_back({std::move(product), Bound(this, [this](const RebuyProductSlotData& entry) {
                                            OnClickReBuyBtn(entry);
                                        })});
        helper->SetData(reBuyProductList, true);
    }));
}

void NPCShop_SellListUI::OnClickReBuyBtn(const RebuyProductSlotData& entry) {
    const int64_t serial = entry.bindData.Data->GetSequence();
    ReBuyServiceHandle().ReBuyItem(entry.bindData, Bound(this, [=, this](const RequestGuard::Answer& answer) {
        if (!answer) return;
        std::erase_if(reBuyProductList, [=](const RebuyProductSlotData& each) {
            return each.bindData.Data->GetSequence() == serial;
        });
        helper->SetData(reBuyProductList, false);
    }));
}

void NPCShop_SellListUI::Close() {
    CommonDetail::Instance()->Hide();
    OrvaneUIWindow::Close();
}

void NPCShop_SellListUI::OnDestroy() {
    list.Release();
    OrvaneUIWindow::OnDestroy();
}
