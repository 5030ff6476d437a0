#pragma once
#include "engine/Signal.h"
#include "ground/core/Occasion.h"

#include <map>

class UserItemData;
class UserPetData;

/// The account's pets. Each is in one list: that of the character that has it equipped, else UserPetList. The changes
/// here follow what the server has confirmed.
class AccountPetInfo {
public:
    using Pet = std::shared_ptr<UserPetData>;
    using Pets = std::vector<Pet>;

    Pets UserPetList;                     // those busy in the house too
    std::map<int, Pets> UserEquipPetList; // by character
    Signal<const Pet&> OnAddNewPet;
    static inline constinit Occasion<> OnChangeEquipped; // a character has another pet with it, or one less
    Signal<> OnRemoveNewPet, OnPetLevelUp, OnPetSkillLevelUp;

    int GetUserEquipPetCount() const;
    Pets& GetEquipPetListByCID(int cid); // by position; made if there is none
    Pets& CurrentUserPetEquipDataList(); // throws AbsentError while no character plays
    Pet GetPetBySeq(int64_t seq) const;  // among the free ones
    Pet GetEquipPetDataByPetSeq(int64_t seq) const;
    /// 1 to 3 as the character list tells it; 0 if it isn't there.
    int GetEquipPetPosition(int cid, int pet_id) const;
    static std::vector<int64_t> LockUpPetList();

    void AddUserPetData(Pet pet) { UserPetList.push_back(std::move(pet)); }
    void AddUserEquipPetData(Pet pet);
    void AddNewUserPetData(Pet pet, bool enrollPetBook);
    /// The source as another kind; null without a source, or for an unknown kind.
    static Pet MakeNewUserPetDataByPetID(int petID, const Pet& source);

    /// Into position 1 to 3, whose pet becomes free. Nothing happens for a character without a list.
    void EquipUserPet(uint8_t index, Pet pet, int equipCID);
    /// Frees whichever pet is in this one's position.
    bool UnEpuipUserPet(const Pet& pet);

    /// A pet that is busy in the house stays.
    void DeletePet(Pet pet, bool executeEvent);
    void DeletePet(int cid, Pet pet);
    void DeletePets(Pets pets);
    void DeletePetFinished() const { OnRemoveNewPet(); }

    // Growth. The pet is found by its serial, so a window's copy serves; without one no material is used up.

    bool LevelUpPet(const Pet& result, const Pets& materials, int matsExp);
    Pet UpgradePet(const Pet& result, const Pets& materials, int16_t skillExp, int16_t skillID);
    /// The evolved pet takes the old one's place. A free pet becomes what its kind says, whatever newPetID is.
    Pet EvolvePet(const Pet& target, const Pets& materials, int newPetID);
    void EquipPetWeapon(const Pet& pet, const std::shared_ptr<UserItemData>& weapon, int16_t itemID,
                        int16_t option_index, uint8_t item_value, int16_t item_attack_value);

    // With the ids of the pets concerned; calling one raises it.
    Signal<int> GetPetEvent, SellPetEvent;
    Signal<int, int> EnchanePetEvent, ComposePetEvent, FinalityEnchantPetEvent, TranscendenceEnchantPetEvent,
        AwakenEnchantEvnet, AdventEnchantPetEvent;

private:
    Pet Mirrored(const Pet& pet) const;
    void TakeOut(const Pet& pet);
    void SetFree(Pet pet);
};

AccountPetInfo& OwnPets(); // the signed-in account's
