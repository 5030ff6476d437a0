#pragma once
#include "features/pet/window/PetUI.h"
#include "ground/net/RequestGuard.h"

class CommonDetailViewSetting;
class MarketListing;
class Pet_Inventory_InfoUI;
struct CommonDetailEvent;

/// The first page of the pet window: the list of pets next to those that a hero has equipped. A pet's details cover the
/// equipped ones.
class Pet_InventoryUI : public IPetUIState {
public:
    using Pet = std::shared_ptr<UserPetData>;

    void SelectItem(const Pet& pet); // selecting the same pet again deselects it
    void TurnOnDetailView(bool on, const Pet& pet = nullptr);
    /// Lets the player choose one of a hero's slots for the pet.
    void TurnOnEquipPositionView(const Pet& pet);
    void SendEquipPetReq(int position, const Pet& pet, int cid, const Pet& occupant);
    /// Also used by the growth pages; calls `then` if successful.
    void SendUnEquipReq(const Pet& pet, std::function<void()> then = {});
    void SentDeletePetReq(const Pet& pet, int cid);

    // Number of pet slots (Pet_InventoryUISize.cpp).
    void AddNewItemSlot();
    void OnClickAdRewardBtn();
    void OnClickBulkSellBtn();
    static void SellBulkPets(const std::vector<int64_t>& selectedList, std::function<void()> futureCallback);

    Ref<Pet_Inventory_ListUI> listUI;
    Ref<Pet_Inventory_InfoUI> infoUI;

    void Init(const OpenRequest& data, bool bInitLocalPos) override;
    void ShowUI() override;
    void HideUI() override;
    void NameFields(Fields& f) override;

private:
    enum class CustomCDEventType : int { Equip, Unequip, Sell, Lock, Exchange };
    CommonDetailViewSetting GetCDViewSetting(const UserPetData& pet);
    void CommonDetailEventHandler(const CommonDetailEvent& event);
    void ChangeEquipment(const Pet& pet);
    void PressLockBtn(const Pet& pet);
    void Sell(const Pet& pet);
    void Refresh(); // call after a change: deselects the pet
    std::function<void(const RequestGuard::Answer&)> RefreshIfDone();
    void SendInventoryExpandReq(int price);
    void HandleAds(bool isShown);

    Ref<PetUI> petUI;
    Pet nowShowingPet;
    RequestGuard guard;
    std::shared_ptr<MarketListing> listing;
    int lockButtonIndex = 0;
};
