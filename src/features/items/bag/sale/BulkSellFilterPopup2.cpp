/*
 * Lets the player mark pets or bag items, depending on the request's type, and sell them in one
 * go. Init stores the request and fills the list; changed marks update the total, and the sell
 * button leads through a question to the request's applyDelegate, which gets the serial numbers
 * and a callback that refills the list. The request must be stored before the list is filled,
 * because IsPets reads it.
 */
#include "features/items/bag/sale/BulkSellFilterPopup2.h"

#include "features/detail/CommonDetail.h"
#include "features/shop/sale/SaleTexts.h"
#include "game/Window.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/data/texts/ThingTexts.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/pets/UserPetData.h"
#include "user/slots/CommonSlot.h"

COMPONENT(BulkSellFilterPopup2);

static constexpr int SellThisText = 262428;

static void HideDetails() { CommonDetail::Instance()->Hide(); }

void BulkSellFilterPopup2::NameFields(Fields& f) {
    OrvaneUIControl::NameFields(f);
    f("scrollArea", scrollArea);
    f("tabTMesh", tabTMesh);
    f("totalPrice", totalPrice);
    f("ResetBtn", ResetBtn);
    f("AllSell", AllSell);
    f("detailPlace", detailPlace);
}

void BulkSellFilterPopup2::OnWake() {
    ResetBtn->OnClick.Add(this, &BulkSellFilterPopup2::ResetList);
    AllSell->OnClick.Add(this, &BulkSellFilterPopup2::AskToSell);
    list.OnMark.Add(this, &BulkSellFilterPopup2::ShowDetails);
    // The total is computed anew from the marked slots on each change, so it can't drift from the
    // list. 12500 is shown as 12,500, without decimals.
    list.OnChange.Add(this, [this] {
        totalPrice->SetText(Format("{0:n0}", SaleCandidates::PriceOf(SaleList::GoodsOf(list.Marked()))));
    });
}

void BulkSellFilterPopup2::Init(const OpenRequest& data, bool) {
    OrvaneUIControl::Init(data, true);
    uiData = std::dynamic_pointer_cast<Popup_Bulk_Sell_Filter2>(data);
    if (!uiData) return Close();
    tabTMesh->SetText(cText::GetText(IsPets() ? ThingTexts::Pets : SaleTexts::Bag));
    ResetList();
    // If Init runs again on the same window, the earlier handler has to go first, or one close
    // would also call the cancel callback of the previous request.
    OnClose.RemoveOwner(this);
    OnClose.Add(this, [cancel = uiData->cancelDelegate] {
        HideDetails();
        if (cancel) cancel();
    });
}

void BulkSellFilterPopup2::OnDestroy() {
    list.Release();
    OrvaneUIControl::OnDestroy();
}

void BulkSellFilterPopup2::ShowDetails(Ref<CommonSlot> slot) {
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    setting.SetPositionWithOverWriteZ(detailPlace->Position());
    const auto panel = CommonDetail::Instance();
    if (slot->m_Data_Item) panel->Show(slot->m_Data_Item, setting, {});
    else panel->Show(slot->m_Data_Pet, setting, {});
}

void BulkSellFilterPopup2::AskToSell() {
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
    const auto sell = Bound(this, [this] { SendSellReq(); });
    // Pets whose item id is 1 or more get a question of their own. With nothing marked this is
    // false, so the empty case still reaches the branch below.
    const bool hasArmedPet = std::ranges::any_of(
        list.Marked(), [](const auto& slot) { return slot->m_Data_Pet && slot->m_Data_Pet->m_nItemId >= 1; });
    if (hasArmedPet) OrvaneUIManager::YesNoPopup(cText::GetText(SaleTexts::ArmedPetMarked), sell);
    else if (list.Marked().empty()) OrvaneUIManager::YesPopup(SaleTexts::NothingMarked);
    else OrvaneUIManager::YesNoPopup(cText::GetText(SaleTexts::Sure) + "\n\n" + cText::GetText(SellThisText), sell);
}

// Reads the marks when the player agrees, not when the question opens. The list stays as it is
// until the delegate calls sold.
void BulkSellFilterPopup2::SendSellReq() {
    std::vector<int64_t> serials;
    for (const auto& goods : SaleList::GoodsOf(list.Marked())) serials.push_back(goods->GetSequence());
    const auto sold = Bound(this, [this] {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
        ResetList();
    });
    if (const auto apply = uiData->applyDelegate) apply(serials, sold);
}

void BulkSellFilterPopup2::ResetList() {
    HideDetails();
    list.Fill(*scrollArea, IsPets() ? SaleCandidates::Pets() : SaleCandidates::Items());
}
