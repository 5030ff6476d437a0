#include "features/pet/window/Pet_InventoryUI.h"

#include "engine/Fields.h"
#include "features/detail/CommonDetail.h"
#include "features/market/data/ExchangableItem.h"
#include "features/market/listing/MarketListing.h"
#include "features/pet/window/PetServices.h"
#include "features/pet/window/Pet_Inventory_InfoUI.h"
#include "features/pet/window/Pet_Inventory_ListUI.h"
#include "features/shop/sale/PetShopServices.h"
#include "features/shop/sale/SaleTexts.h"
#include "game/Window.h"
#include "game/guild/GuildActivities.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/texts/ButtonTexts.h"
#include "ground/data/texts/FilledText.h"
#include "ground/data/texts/RefusalTexts.h"
#include "ground/ui/widgets/popups/AskWithPrice.h"
#include "ground/ui/widgets/toolkit/DoubleTap.h"
#include "user/items/CanWear.h"
#include "user/items/CommonUtilItems.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"

COMPONENT(Pet_InventoryUI);

static constexpr int LeavingCharacterText = 262534, NotWearableText = 264080, OtherJobText = 261878, WornText = 262601,
                     SellArmedText = 262616;

void Pet_InventoryUI::NameFields(Fields& f) {
    IPetUIState::NameFields(f);
    f("infoUI", infoUI);
}

void Pet_InventoryUI::Init(const OpenRequest& data, bool bInitLocalPos) {
    const auto& common = RequestAs<Window_Pet_UIState_Common>(data);
    petUI = common.petUI;
    listUI = common.listUI;
    infoUI->inventoryUI = this;
    if (!listing) listing = std::make_shared<MarketListing>();
    IPetUIState::Init(data, bInitLocalPos);
    const auto request = std::make_shared<Window_Pet_Inventory_List>();
    request->OnSelectItem = [this](const Pet& pet) { SelectItem(pet); };
    request->OnAfterInitSlots = [this] {
        if (petUI->selectedPet) listUI->SelectPet(petUI->selectedPet, true);
    };
    listUI->Init(request, false);
    TurnOnDetailView(false);
}

void Pet_InventoryUI::ShowUI() {
    IPetUIState::ShowUI();
    HandleAds(true);
}

void Pet_InventoryUI::HideUI() {
    IPetUIState::HideUI();
    HandleAds(false);
    nowShowingPet = nullptr; // the other pages still use the selected pet
    CommonDetail::Instance()->Hide();
}

// Selecting a pet.

void Pet_InventoryUI::SelectItem(const Pet& pet) {
    if (!pet || DoubleTap::IsSecondHalf()) return; // the second tap would close the details that the first one opened
    const Pet before = petUI->selectedPet;
    if (before) listUI->SelectPet(before, false);
    if (before && before->m_nSeq == pet->m_nSeq) return TurnOnDetailView(false);
    petUI->selectedPet = pet;
    listUI->SelectPet(pet, true);
    TurnOnDetailView(true, pet);
}

void Pet_InventoryUI::TurnOnDetailView(bool on, const Pet& pet) {
    if (on && !pet) return;
    nowShowingPet = pet;
    const auto panel = CommonDetail::Instance();
    if (on) {
        infoUI->Object().SetActive(false);
        return panel->Show(pet, GetCDViewSetting(*pet),
                           Bound(this, [this](const CommonDetailEvent& event) { CommonDetailEventHandler(event); }));
    }
    panel->Hide();
    infoUI->Show(nullptr);
    if (const Pet chosen = std::exchange(petUI->selectedPet, nullptr)) listUI->SelectPet(chosen, false);
}

void Pet_InventoryUI::Refresh() {
    TurnOnDetailView(false);
    listUI->Refresh();
}

CommonDetailViewSetting Pet_InventoryUI::GetCDViewSetting(const UserPetData& pet) {
    using enum CustomCDEventType;
    CommonDetailViewSetting setting;
    setting.SetDataHandling(true);
    setting.AddButton(true, setting.Text, true,
                      cText::GetText(pet.IsEquipped() ? ButtonTexts::TakeOff : ButtonTexts::Equip),
                      pet.IsEquipped() ? Unequip : Equip);
    setting.AddButton(false, setting.Icon, false, "c_icon_107", CustomCDEventType::Sell);
    lockButtonIndex = setting.AddLock(pet.IsLocked(), Lock);
    if (pet.canTrade()) setting.AddButton(false, setting.Icon, true, "c_icon_121", Exchange);
    return setting;
}

void Pet_InventoryUI::CommonDetailEventHandler(const CommonDetailEvent& event) {
    using enum CustomCDEventType;
    const Pet pet = nowShowingPet;
    if (!pet) return;
    if (event.eventType == CommonDetailEvent::Close) return TurnOnDetailView(false);
    if (event.IsButton(Equip) || event.IsButton(Unequip)) ChangeEquipment(pet);
    if (event.IsButton(CustomCDEventType::Sell)) Pet_InventoryUI::Sell(pet);
    if (event.IsButton(Lock)) PressLockBtn(pet);
    if (event.IsButton(Exchange))
        listing->Begin(std::make_shared<ExchangableItem>(pet), [this](bool isListed) {
            if (isListed) Refresh();
        });
}

// Equipping pets.

void Pet_InventoryUI::ChangeEquipment(const Pet& pet) {
    if (infoUI->IsBeingDeleted()) return OrvaneUIManager::YesPopup(LeavingCharacterText);
    if (pet->IsEquipped()) {
        if (CommonUtil::AvailablePetChange(*pet)) SendUnEquipReq(pet);
        return;
    }
    if (pet->m_PetData() && !pet->m_PetData()->Can(ContentLockFlag::Equipable))
        return OrvaneUIManager::YesPopup(NotWearableText);
    if (pet->IsUsedForHousing()) return OrvaneUIManager::YesPopup(RefusalTexts::PetInHouse);
    TurnOnEquipPositionView(pet);
}

void Pet_InventoryUI::TurnOnEquipPositionView(const Pet& pet) {
    nowShowingPet = nullptr;
    CommonDetail::Instance()->Hide();
    infoUI->Show(pet);
}

/// If the server refuses, nothing changes, so that the player can try again.
std::function<void(const RequestGuard::Answer&)> Pet_InventoryUI::RefreshIfDone() {
    return [this](const RequestGuard::Answer& answer) {
        if (answer) Refresh();
    };
}

void Pet_InventoryUI::SendEquipPetReq(int position, const Pet& pet, int cid, const Pet& occupant) {
    const PetGameData* kind = pet->m_PetData();
    if (kind && kind->IsJobPet() && !CommonUtil::CanWearItem(kind->m_eJobBaseType(), infoUI->Job())) {
        OrvaneUIManager::YesPopup(OtherJobText);
        return TurnOnDetailView(false);
    }
    PetServices::EquipPet(guard, position, pet, cid, occupant, RefreshIfDone());
}

void Pet_InventoryUI::SendUnEquipReq(const Pet& pet, std::function<void()> then) {
    PetServices::UnequipPet(guard, pet, [this, then](const RequestGuard::Answer& answer) {
        if (!answer) return;
        if (petUI->State() == E_PET_UI_STATE::Main) Refresh();
        if (then) then();
    });
}

void Pet_InventoryUI::SentDeletePetReq(const Pet& pet, int cid) {
    PetServices::DestroyPet(guard, pet, cid, RefreshIfDone());
}

// Other buttons.

void Pet_InventoryUI::PressLockBtn(const Pet& pet) {
    if (DoubleTap::IsSecondHalf()) return;
    pet->SetLocked(!pet->IsLocked());
    listUI->Refresh();
    CommonDetail::Instance()->GetButtonHandle(lockButtonIndex).SetLocked(pet->IsLocked());
}

void Pet_InventoryUI::Sell(const Pet& pet) {
    if (pet->IsLocked()) return;
    if (pet->IsEquipped()) return OrvaneUIManager::YesPopup(WornText);
    if (pet->IsUsedForHousing()) return OrvaneUIManager::YesPopup(RefusalTexts::PetInHouse);
    const PopupAction sell = Bound(this, [this, pet] {
        PetShopSellService::SellPet({pet->m_nSeq}, Bound(this, [this](const RequestGuard::Answer& answer) {
            if (answer && answer.reply->ContainsKey("1")) Refresh();
        }));
    });
    if (pet->m_nItemId > 0) return void(OrvaneUIManager::YesNoPopup(cText::GetText(SellArmedText), sell));
    const int price = CommonUtil::GetTotalSellPrice(pet->m_PetData() ? pet->m_PetData()->m_nSellPrice : 0, false);
    AskWithPrice(FilledText(SaleTexts::SellOne, {{"{item_name}", pet->GetName()}}), price, PayType::ELLY, sell);
}
