#include "features/shop/npc/NPCShop_SellListUI.h"

#include "features/items/bag/CommonUtilItems.h"
#include "features/items/use/panel/CommonDetail.h"
#include "features/pet/CommonUtilPets.h"
#include "features/pet/window/PetShopServices.h"
#include "game/Window.h"
#include "game/presentation/SoundManager.h"
#include "game/user/items/UserItemData.h"
#include "game/user/pets/AccountPetInfo.h"
#include "game/user/pets/UserPetData.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/sets/GiftType.h"
#include "ground/ui/widgets/lists/SlotGrid.h"
#include "ground/ui/widgets/slots/CommonSlot.h"

COMPONENT(NPCShop_SellListUI);

using enum NPCShop_SellListUI::SHOW_TYPE;
using Item = CommonSlot::Item;
using Pet = CommonSlot::Pet;

namespace {

constexpr int HighGrade = 4; // from there on a sale is asked about

// ---- What can be sold

int GradeOf(const Item& item) { return item->m_Data->m_nItemGrade; }
int GradeOf(const Pet& pet) { return pet->m_PetData() ? pet->m_PetData()->m_nGrade : 0; }

std::vector<Item> SellableItems() {
    std::vector<Item> other, equipment, costumes;
    for (const Item& item : OwnData().CharItemInfo.UserItemList()) {
        if (!item->m_Data || item->IsEquipped() || item->isLocked().value_or(true)) continue;
        if (item->IsCostume()) costumes.push_back(item);
        else if (item->IsEquipment()) equipment.push_back(item);
        else if (item->m_Data->m_nEnableSell == 0) other.push_back(item);
    }
    std::vector<Item> all;
    for (auto* part : {&other, &equipment, &costumes}) {
        std::ranges::stable_sort(*part, std::greater(), [](const Item& item) { return GradeOf(item); });
        all.insert(all.end(), part->begin(), part->end());
    }
    return all;
}

std::vector<Pet> SellablePets() {
    std::vector<Pet> all;
    for (const Pet& pet : AccountDataManager::Instance()->AccountPet().UserPetList)
        if (!pet->IsLocked()) all.push_back(pet);
    std::ranges::stable_sort(all, std::greater(), [](const Pet& pet) { return GradeOf(pet); });
    return all;
}

int PriceOf(const CommonSlot& slot) {
    int price = 0;
    if (const Item& item = slot.m_Data_Item)
        price = item->m_Data->m_nSellPrice * (item->IsCostume() ? 1 : item->m_nItemCount);
    else if (slot.m_Data_Pet && slot.m_Data_Pet->m_PetData()) price = slot.m_Data_Pet->m_PetData()->m_nSellPrice;
    return CommonUtil::GetTotalSellPrice(price, true);
}

bool IsSoul(const CommonSlot& slot) { return slot.m_Data_Item && slot.m_Data_Item->m_Data->m_bIsSoul; }
bool HoldsItem(const CommonSlot& slot) { return slot.m_Data_Pet && slot.m_Data_Pet->m_nItemId >= 1; }

/// What is asked before something precious is marked; 0 for nothing.
int QuestionFor(const CommonSlot& slot) {
    if (const Item& item = slot.m_Data_Item)
        return static_cast<int>(item->m_Data->m_eItemGradeType) >= HighGrade ? 262102 : item->m_Puzzle ? 262103 : 0;
    return GradeOf(slot.m_Data_Pet) >= HighGrade ? 262104 : HoldsItem(slot) ? 262105 : 0;
}

/// Runs the action at once where there is nothing to ask.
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
    f.Action("ResetBtn", &NPCShop_SellListUI::ResetList);
    f.Action("AllSell", &NPCShop_SellListUI::AllSell);
}

void NPCShop_SellListUI::SetScreen(const OpenRequest&) {
    helper = reBuyScroll->ToHelper<ReBuySlotTemplate, RebuyProductSlotData>();
    tabToggleGroup->SetSelectedIndex(0);
    tabToggleGroup->OnChange.RemoveOwner(this);
    tabToggleGroup->OnChange.Add(this, [this](auto) { OnChangeTabToggle(); });
    currentListShowType = PET_REBUY; // so that the first tab is a change
    OnChangeTabToggle();
}

void NPCShop_SellListUI::OnChangeTabToggle() {
    const SHOW_TYPE before = currentListShowType;
    currentListShowType = static_cast<SHOW_TYPE>(std::clamp(tabToggleGroup->SelectedIndex(), 0, 3));
    reBuyProductList.clear();
    helper->SetData({}, true);
    scrollArea->Object().SetActive(!IsReBuying());
    lower->SetActive(!IsReBuying());
    reBuyScroll->Object().SetActive(IsReBuying());
    OrvaneUIManager::Instance()->CommonDetail()->Hide();
    if (currentListShowType == before) return;
    if (IsReBuying()) RequestReBuyList();
    else ResetList();
}

// ---- The list of what can be sold

void NPCShop_SellListUI::GenerateItemSlotList() {
    const auto items = currentListShowType == ITEM ? SellableItems() : std::vector<Item>();
    const auto pets = currentListShowType == ITEM ? std::vector<Pet>() : SellablePets();
    const auto touched = Bound(this, [this](Slot slot) { OnSelect(slot); });
    constexpr float cell = 9.6f;
    RefillSlotGrid(*scrollArea, itemSlotList, static_cast<int>(items.size() + pets.size()), {cell, cell}, [&](int i) {
        const auto slot = TakeCommonSlot();
        const auto index = static_cast<size_t>(i);
        if (currentListShowType == ITEM) slot->Init(items[index], CommonSlot::OnSlot(touched));
        else slot->Init(pets[index], CommonSlot::OnSlot(touched));
        return slot;
    });
}

void NPCShop_SellListUI::ResetList() {
    OrvaneUIManager::Instance()->CommonDetail()->Hide();
    currSelectSlotList.clear();
    GenerateItemSlotList();
    CalculateTotalPrice();
}

void NPCShop_SellListUI::CalculateTotalPrice() {
    int64_t total = 0;
    for (const Slot& slot : currSelectSlotList) total += PriceOf(*slot);
    totalPrice->SetText(FormatNumber(total, "n0"));
}

void NPCShop_SellListUI::OnSelect(Slot slot) {
    constexpr int BusyText = 240120;
    Sound(E_SOUND_PLAY_CONDITION::UI_BUTTON_CLICK_NORMAL2);
    const Pet& pet = slot->m_Data_Pet;
    if (pet && CommonUtil::IsBusyInHouse(*pet)) return void(OrvaneUIManager::YesPopup(cText::GetText(BusyText)));
    if (std::erase(currSelectSlotList, slot)) {
        slot->SetSelect(false);
        OrvaneUIManager::Instance()->CommonDetail()->Hide();
        return CalculateTotalPrice();
    }
    Ask(QuestionFor(*slot), Bound(this, [=, this] { Mark(slot); }));
}

void NPCShop_SellListUI::Mark(Slot slot) {
    currSelectSlotList.push_back(slot);
    slot->SetSelect(true);
    ShowDetail(slot);
    CalculateTotalPrice();
}

void NPCShop_SellListUI::ShowDetail(Slot slot) {
    constexpr int SellText = 260136;
    CommonDetailViewSetting setting;
    setting.showUsage = true;
    setting.AddButton(true, true, GiftType::GOLD, PriceOf(*slot), cText::GetText(SellText));
    const auto panel = OrvaneUIManager::Instance()->CommonDetail();
    const auto touched = Bound(this, [=, this](const CommonDetailEvent& event) {
        if (event.eventType == CommonDetailEvent::UserCustom) SendSellItemReq(slot);
    });
    if (slot->m_Data_Item) panel->Show(slot->m_Data_Item, setting, touched);
    else panel->Show(slot->m_Data_Pet, setting, touched);
}

// ---- Selling

void NPCShop_SellListUI::SendSellItemReq(Slot shown) {
    constexpr int SoulText = 263783;
    Sound(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
    Ask(IsSoul(*shown) ? SoulText : 0, Selling({shown}));
    OrvaneUIManager::Instance()->CommonDetail()->Hide();
}

void NPCShop_SellListUI::AllSell() {
    constexpr int SureText = 260412, NothingText = 261535, WithItemsText = 262617, WithSoulText = 263782;
    Sound(E_SOUND_PLAY_CONDITION::UI_ITEM_BUY);
    if (IsReBuying()) return;
    if (currSelectSlotList.empty()) return void(OrvaneUIManager::YesPopup(cText::GetText(NothingText)));
    const auto any = [this](auto test) {
        return std::ranges::any_of(currSelectSlotList, [&](const Slot& slot) { return test(*slot); });
    };
    Ask(any(HoldsItem) ? WithItemsText : any(IsSoul) ? WithSoulText : SureText, Selling(currSelectSlotList));
}

/// What sells what these slots show now; the list may be another by the time that the player has answered.
std::function<void()> NPCShop_SellListUI::Selling(const std::vector<Slot>& slots) {
    std::vector<Item> items;
    std::vector<Pet> pets;
    for (const Slot& slot : slots)
        if (slot->m_Data_Item) items.push_back(slot->m_Data_Item);
        else pets.push_back(slot->m_Data_Pet);
    ItemShopSellService::Sort(items);
    PetShopSellService::Sort(pets);
    std::vector<int64_t> serials;
    for (const Item& item : items) serials.push_back(item->m_nNo);
    for (const Pet& pet : pets) serials.push_back(pet->m_nSeq);
    const TradeAnswer sold = Bound(this, [this](const RequestGuard::Answer& answer) {
        if (answer && !IsReBuying()) ResetList();
    });
    const auto sell = items.empty() ? PetShopSellService::SellPetToNPC : ItemShopSellService::SellItemToNPC;
    return [=, npc = NpcNo] { sell(serials, npc, sold); };
}

// ---- Buying back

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
    constexpr int NoPetRoomText = 260448, NoRoomText = 260422;
    const bool isPet = currentListShowType == PET_REBUY;
    if ((isPet ? OwnData().EmptyPetInvenSlotCount() : OwnData().EmptyInventorySlotCount()) < 1)
        return void(OrvaneUIManager::YesPopup(cText::GetText(isPet ? NoPetRoomText : NoRoomText)));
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
    OrvaneUIManager::Instance()->CommonDetail()->Hide();
    OrvaneUIWindow::Close();
}

void NPCShop_SellListUI::OnDestroy() {
    ReleaseSlots(itemSlotList);
    OrvaneUIWindow::OnDestroy();
}
