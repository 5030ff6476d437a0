#include "features/items/bag/sale/BulkSellFilterPopup2.h"

#include "features/items/bag/sale/SaleTexts.h"
#include "features/items/use/panel/CommonDetail.h"
#include "features/pet/CommonUtilPets.h"
#include "game/Window.h"
#include "game/presentation/SoundManager.h"
#include "game/user/items/UserItemData.h"
#include "game/user/pets/UserPetData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sound/E_SOUND_PLAY_CONDITION.h"
#include "ground/ui/widgets/lists/SlotGrid.h"
#include "ground/ui/widgets/slots/CommonSlot.h"

COMPONENT(BulkSellFilterPopup2);

static constexpr int SellArmedPetText = 262617, SellText = 262428, NothingMarkedText = 261535;
static constexpr int FinePetGrade = 4;

static void HideDetails() { OrvaneUIManager::Instance()->CommonDetail()->Hide(); }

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
}

void BulkSellFilterPopup2::Init(const OpenRequest& data, bool) {
    OrvaneUIControl::Init(data, true);
    uiData = std::dynamic_pointer_cast<Popup_Bulk_Sell_Filter2>(data);
    if (!uiData) return Close();
    tabTMesh->SetText(cText::GetText(IsPets() ? SaleTexts::Pets : SaleTexts::Bag));
    ResetList();
    OnClose.RemoveOwner(this);
    OnClose.Add(this, [cancel = uiData->cancelDelegate] {
        HideDetails();
        if (cancel) cancel();
    });
}

void BulkSellFilterPopup2::OnDestroy() {
    ReleaseSlots(itemSlotList);
    OrvaneUIControl::OnDestroy();
}

SaleCandidates::Goods BulkSellFilterPopup2::GoodsOf(const Slot& slot) {
    return slot->m_Data_Item ? Goods(slot->m_Data_Item) : Goods(slot->m_Data_Pet);
}

void BulkSellFilterPopup2::GenerateItemSlotList() {
    const auto goods = IsPets() ? SaleCandidates::Pets() : SaleCandidates::Items();
    const auto touched = Bound(this, [this](Slot slot) { OnSelectItem(slot); });
    RefillSlotGrid(*scrollArea, itemSlotList, static_cast<int>(goods.size()), {}, [&](int index) {
        const Slot slot = TakeCommonSlot();
        slot->Init(goods[index], touched);
        slot->SetSelect(false);
        return slot;
    });
}

void BulkSellFilterPopup2::CalculateTotalPrice() {
    int total = 0;
    for (const Slot& slot : currSelectSlotList) total += SaleCandidates::PriceOf(*GoodsOf(slot));
    totalPrice->SetText(Format("{0:n0}", total));
}

/// Why one would rather keep it; 0 if there is no reason.
static int DoubtByGrade(const UserItemData* item, const UserPetData* pet) {
    if (item)
        return item->m_Data->m_eItemGradeType >= ItemGradeType::A ? SaleTexts::FineItem
               : item->m_Puzzle                                   ? SaleTexts::HasPuzzle
                                                                  : 0;
    return pet->m_PetData()->m_nGrade >= FinePetGrade ? SaleTexts::FinePet
           : pet->m_EquipItem()                       ? SaleTexts::ArmedPet
                                                      : 0;
}

void BulkSellFilterPopup2::OnSelectItem(Slot slot) {
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL2);
    const auto pet = slot->m_Data_Pet;
    if (pet && CommonUtil::IsBusyInHouse(*pet))
        return void(OrvaneUIManager::YesPopup(cText::GetText(SaleTexts::BusyPet)));
    if (std::erase(currSelectSlotList, slot) > 0) {
        slot->SetSelect(false);
        HideDetails();
        return CalculateTotalPrice();
    }
    const auto select = Bound(this, [this, goods = GoodsOf(slot)] { Select(goods); });
    if (const int doubt = DoubtByGrade(slot->m_Data_Item.get(), pet.get()))
        OrvaneUIManager::YesNoPopup(cText::GetText(doubt), select);
    else select();
}

void BulkSellFilterPopup2::Select(const Goods& goods) {
    const auto found = std::ranges::find(itemSlotList, goods, GoodsOf);
    if (found == itemSlotList.end() || std::ranges::count(currSelectSlotList, *found)) return;
    const Slot slot = *found;
    currSelectSlotList.push_back(slot);
    slot->SetSelect(true);
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    setting.SetPositionWithOverWriteZ(detailPlace->Position());
    const auto panel = OrvaneUIManager::Instance()->CommonDetail();
    if (slot->m_Data_Item) panel->Show(slot->m_Data_Item, setting, {});
    else panel->Show(slot->m_Data_Pet, setting, {});
    CalculateTotalPrice();
}

void BulkSellFilterPopup2::AskToSell() {
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
    const auto sell = Bound(this, [this] { SendSellReq(); });
    const bool hasArmedPet = std::ranges::any_of(currSelectSlotList, [](const Slot& slot) {
        return slot->m_Data_Pet && slot->m_Data_Pet->m_EquipItem();
    });
    if (hasArmedPet) OrvaneUIManager::YesNoPopup(cText::GetText(SellArmedPetText), sell);
    else if (currSelectSlotList.empty()) OrvaneUIManager::YesPopup(cText::GetText(NothingMarkedText));
    else OrvaneUIManager::YesNoPopup(cText::GetText(SaleTexts::Sure) + "\n\n" + cText::GetText(SellText), sell);
}

void BulkSellFilterPopup2::SendSellReq() {
    std::vector<int64_t> serials;
    for (const Slot& slot : currSelectSlotList) serials.push_back(GoodsOf(slot)->GetSequence());
    const auto sold = Bound(this, [this] {
        SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
        ResetList();
    });
    if (const auto apply = uiData->applyDelegate) apply(serials, sold);
}

void BulkSellFilterPopup2::ResetList() {
    HideDetails();
    currSelectSlotList.clear();
    GenerateItemSlotList();
    CalculateTotalPrice();
}
