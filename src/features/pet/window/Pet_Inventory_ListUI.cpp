#include "features/pet/window/Pet_Inventory_ListUI.h"

#include "engine/Fields.h"
#include "features/pet/window/PetServices.h"
#include "features/pet/window/PetUI.h"
#include "features/pet/window/Pet_InventoryUI.h"
#include "game/Window.h"
#include "ground/data/tables/GameObjectUtilsKinds.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/ValueTexts.h"
#include "ground/ui/widgets/controls/OrvaneUIDropDownMenu.h"
#include "ground/ui/widgets/effects/TimerTextWidget.h"
#include "user/account/AdRewardService.h"
#include "user/badges/Notices.h"
#include "user/character/OwnData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/slots/UserPetSlot.h"
#include "user/slots/lists/SlotListUI.h"

COMPONENT(Pet_Inventory_ListUI);

using Pet = Pet_Inventory_ListUI::Pet;
using Pets = Pet_Inventory_ListUI::Pets;

static constexpr int LineLength = 5, LeastSlots = 20;
static constexpr int TabTexts[] = {106061, 106062, 106063, 106064, 106065, 106066}; // indexed by LIST_TYPE
/// Why a page can't use the selected pet, indexed by E_PET_UI_STATE.
static constexpr int UnfitTexts[] = {0, 264103, 264102, 264104, 264105};

namespace {

/// A pet that the page can't use.
class DimmedPetSlot : public UserPetSlot {
public:
    using UserPetSlot::UserPetSlot;
    bool ShowDeco_Mask() const override { return true; }
    bool IsClickable() const override { return false; }
};

AccountPetInfo& AccountPets() { return AccountDataManager::Instance()->AccountPet(); }

} // namespace

void Pet_Inventory_ListUI::NameFields(Fields& f) {
    OrvaneUIBase::NameFields(f);
    f("slotList", slotList);
    f("petListOwnCount", petListOwnCount);
    f("addItemBtn", addItemBtn);
    f("addItemSprite", addItemSprite);
    f("addItemTime", addItemTime);
    f("addItemFree", addItemFree);
    f("maxItem", maxItem);
    f("adRewardBtn", adRewardBtn);
    f("adRewardSprite", adRewardSprite);
    f("adRewardTime", adRewardTime);
    f("sellBulkBtn", sellBulkBtn);
    f("sortDropDownMenu", sortDropDownMenu);
}

void Pet_Inventory_ListUI::OnWake() {
    slotList->onClickSlot = [this](const auto& slot) {
        const auto touched = std::dynamic_pointer_cast<UserPetSlot>(slot);
        if (touched) Choose(touched->PetData());
    };
    slotList->onChangeTab = [this](int index) { ChangeTab(index); };
    std::vector<std::string> tabs;
    for (const int text : TabTexts) tabs.push_back(cText::GetText(text));
    slotList->SetTabViews(tabs);
    slotList->SetActiveCloseButton(false);
    sortDropDownMenu->OnChangeSelectIndex.Add(this, [this](int index) {
        if (std::exchange(currentListSortType, SORT_TYPE{index}) != SORT_TYPE{index}) Refresh(false);
    });
    addItemBtn->OnClick.Add(this, [this] { window->InventoryUI()->AddNewItemSlot(); });
    adRewardBtn->OnClick.Add(this, [this] { window->InventoryUI()->OnClickAdRewardBtn(); });
    sellBulkBtn->OnClick.Add(this, [this] { window->InventoryUI()->OnClickBulkSellBtn(); });
    for (const auto& time : {addItemTime, adRewardTime}) time->Init([this](auto&&...) { UpdateWidgetInfo(); });
    AccountPets().OnAddNewPet.Add(this, [this](const Pet&) { Refresh(); });
}

void Pet_Inventory_ListUI::OnDestroy() {
    for (const Pet& pet : AccountPets().UserPetList) pet->IsNew = false;
    OrvaneUIBase::OnDestroy();
}

void Pet_Inventory_ListUI::Init(const OpenRequest& createData, bool bInitLocalPos) {
    OrvaneUIBase::Init(createData, bInitLocalPos);
    window = Object().GetInParents<PetUI>();
    request = std::dynamic_pointer_cast<Window_Pet_Inventory_List>(createData);
    if (!request) throw ArgumentError("the pets' list wants a Window_Pet_Inventory_List", "createData");
    Refresh(false);
    HandOver();
}

void Pet_Inventory_ListUI::Show(std::shared_ptr<Window_Pet_Inventory_List> wanted) {
    request = std::move(wanted);
    Refresh();
}

void Pet_Inventory_ListUI::Choose(const Pet& pet) {
    const auto asked = request; // copied, since the callback may replace the request
    if (asked && asked->OnSelectItem) asked->OnSelectItem(pet);
}

void Pet_Inventory_ListUI::HandOver() {
    const Pet chosen = std::exchange(window->selectedPet, nullptr);
    if (!chosen || window->State() == E_PET_UI_STATE::Main) return;
    const Pets worn = GetEquipPetList();
    if (!std::ranges::count(AccountPets().UserPetList, chosen) && !std::ranges::count(worn, chosen)) return;
    if (std::ranges::count(shown, chosen)) return Choose(chosen);
    WarnInField(UnfitTexts[static_cast<int>(window->State())]);
}

// Filtering and sorting.

Pets Pet_Inventory_ListUI::GetEquipPetList() {
    Pets worn = AccountPets().GetEquipPetListByCID(OwnData().CID);
    for (const auto& character : AccountDataManager::Instance()->OwnCharterList())
        if (!IsOwnCharacter(character->cid))
            for (const Pet& pet : AccountPets().GetEquipPetListByCID(character->cid)) worn.push_back(pet);
    return worn;
}

static void SortPets(Pets& pets, Pet_Inventory_ListUI::SORT_TYPE order) {
    const auto rank = [order](const Pet& pet) {
        using enum Pet_Inventory_ListUI::SORT_TYPE;
        return order == GRADE   ? -(pet->m_PetData() ? pet->m_PetData()->m_nGrade : 0)
               : order == LEVEL ? -pet->m_nLevel()
                                : 0;
    };
    std::ranges::sort(pets, {}, [&](const Pet& pet) { return std::pair(rank(pet), pet->m_nSeq); });
}

Pets Pet_Inventory_ListUI::Wanted() const {
    Pets free = AccountPets().UserPetList, all = GetEquipPetList();
    SortPets(free, currentListSortType);
    all.insert(all.end(), free.begin(), free.end());
    const AttributeType element = GameObjectUtils::ToAttributeType(currentListViewType);
    std::erase_if(all, [&](const Pet& pet) { // pets that aren't in the table can't be drawn
        return !pet->m_PetData() ||
               (currentListViewType != LIST_TYPE::ALL && pet->m_PetData()->m_eAttributeType() != element);
    });
    return all;
}

void Pet_Inventory_ListUI::Refresh(bool keepScroll) {
    const int room = OwnData().TotalPetInvenSlotCount(), most = BasisType::PET_INVEN_MAX_SLOT->GetInt();
    const auto fits = [this](const Pet& pet) { return !request->CheckDisplayable || request->CheckDisplayable(*pet); };
    shown = Wanted();
    if (request->m_eHideType == E_LIST_HIDE_TYPE::HIDE)
        std::erase_if(shown, [&](const Pet& pet) { return !fits(pet); });
    if (std::ssize(shown) > most) shown.resize(most);
    slots.clear();
    for (const Pet& pet : shown) {
        if (fits(pet)) slots.push_back(std::make_shared<UserPetSlot>(pet));
        else slots.push_back(std::make_shared<DimmedPetSlot>(pet));
    }
    int places = std::max({LeastSlots, room, static_cast<int>(shown.size())});
    if (currentListViewType != LIST_TYPE::ALL) places = (places + LineLength - 1) / LineLength * LineLength;
    slotList->SetShowingSlots(slots, std::min(places, most), keepScroll);
    UpdateWidgetInfo();
    if (request->OnAfterInitSlots) request->OnAfterInitSlots();
}

void Pet_Inventory_ListUI::ChangeTab(int index) {
    if (!request) return; // the template already selects a tab before the first request
    slotList->SetTab(index);
    if (std::exchange(currentListViewType, LIST_TYPE{index}) == LIST_TYPE{index}) return;
    Refresh(false);
    if (window->State() == E_PET_UI_STATE::Main) window->InventoryUI()->TurnOnDetailView(false);
}

void Pet_Inventory_ListUI::GoToTab(AttributeType type, std::function<void()> afterWork) {
    ChangeTab(static_cast<int>(GameObjectUtils::ToListType(type)));
    if (afterWork) afterWork();
}

std::shared_ptr<ISlotShowableData> Pet_Inventory_ListUI::SlotOf(const Pet& pet) const {
    const auto found = std::ranges::find(shown, pet);
    return found == shown.end() ? nullptr : slots[found - shown.begin()];
}

void Pet_Inventory_ListUI::SelectPet(const Pet& pet, bool value) {
    if (const auto slot = SlotOf(pet)) slotList->ChangeSelection(slot, value);
}

Ref<CommonSlot> Pet_Inventory_ListUI::GetItem(const Pet& pet) const {
    for (const auto& slot : slotList->SlotList())
        if (slot->m_ShowableData && slot->m_ShowableData == SlotOf(pet)) return slot;
    return nullptr;
}

// Number of pet slots.

void Pet_Inventory_ListUI::UpdateWidgetInfo() {
    const int count = static_cast<int>(Wanted().size()), room = OwnData().TotalPetInvenSlotCount();
    const bool isInventory = window->State() == E_PET_UI_STATE::Main, isFull = count >= room;
    const bool isMax = room >= BasisType::PET_INVEN_MAX_SLOT->GetInt(), grows = isInventory && !isMax;
    const float left = PetServices::SecondsToFreeExpansion();
    petListOwnCount->SetText(Format(isFull ? "[f00ff00f]{0}[-]/{1}" : "{0}/{1}", count, room));
    addItemBtn->Object().SetActive(grows);
    addItemFree->SetActive(grows && left <= 0);
    addItemTime->Object().SetActive(grows && left > 0);
    maxItem->SetActive(isInventory && isMax && isFull);
    sellBulkBtn->Object().SetActive(isInventory);
    UpdateAdReward(grows);
    addItemSprite->SetSprite(left > 0 ? "c_window_171" : "c_window_172");
    if (!grows || left <= 0) return;
    addItemTime->SetText(FilledText(ValueTexts::FreeIn, {{"{color}", "[F00FF00F]"}}), left);
}

/// If no ad is available, the button is grey and shows the time until the next one.
void Pet_Inventory_ListUI::UpdateAdReward(bool isOpen) {
    constexpr AdRewardType reward = AdRewardType::EXPAND_PET_INVEN;
    const bool isOffered = isOpen && AdRewardService::IsActivated() && AdRewardService::HasReward(reward);
    const bool isPossible = isOffered && AdRewardService::IsPossibleReward(reward);
    const float wait = isOffered ? static_cast<float>(AdRewardService::GetStatus(reward).cooltime) * 0.001f : 0;
    adRewardBtn->Object().SetActive(isOffered);
    adRewardSprite->SetColor(isPossible ? Color{1, 1, 1, 1} : Color{0.5f, 0.5f, 0.5f, 1});
    adRewardTime->Object().SetActive(wait > 0);
    if (wait > 0) adRewardTime->SetText("{minute}:{second}", wait, TimerTextWidget::TimeTextType::MinuteSecond);
}
