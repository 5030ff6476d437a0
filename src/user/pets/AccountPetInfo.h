#pragma once
#include "engine/Signal.h"
#include "ground/core/GlobalEvent.h"

#include <map>

class UserItemData;
class UserPetData;

/// The account's pets. An equipped pet is in its character's list, any other pet in UserPetList. Only call these
/// functions after the server has confirmed the change.
class AccountPetInfo {
public:
    using Pet = std::shared_ptr<UserPetData>;
    using Pets = std::vector<Pet>;

    Pets UserPetList;                     // includes pets that are busy in the house
    std::map<int, Pets> UserEquipPetList; // by character id
    Signal<const Pet&> OnAddNewPet;
    static inline constinit GlobalEvent<> OnChangeEquipped; // a pet was equipped or removed
    Signal<> OnRemoveNewPet, OnPetLevelUp, OnPetSkillLevelUp;

    int GetUserEquipPetCount() const;
    Pets& GetEquipPetListByCID(int cid); // sorted by position; creates the list if there is none
    Pets& CurrentUserPetEquipDataList(); // throws AbsentError if nobody is playing
    Pet GetPetBySeq(int64_t seq) const;  // only searches UserPetList
    Pet GetEquipPetDataByPetSeq(int64_t seq) const;
    /// The position from 1 to 3, according to the list of characters; 0 if it isn't there.
    int GetEquipPetPosition(int cid, int pet_id) const;
    static std::vector<int64_t> LockUpPetList();

    void AddUserPetData(Pet pet) { UserPetList.push_back(std::move(pet)); }
    void AddUserEquipPetData(Pet pet);
    void AddNewUserPetData(Pet pet, bool enrollPetBook);
    /// A copy of `source` turned into another kind of pet. Null if there is no source or no such kind.
    static Pet MakeNewUserPetDataByPetID(int petID, const Pet& source);

    /// Equips a pet at position 1 to 3, and removes the one that was there. Does nothing if the character has no list.
    void EquipUserPet(uint8_t index, Pet pet, int equipCID);
    /// Removes whatever pet is equipped at this pet's position.
    bool UnEpuipUserPet(const Pet& pet);

    /// Pets that are busy in the house aren't deleted.
    void DeletePet(Pet pet, bool executeEvent);
    void DeletePet(int cid, Pet pet);
    void DeletePets(Pets pets);
    void DeletePetFinished() const { OnRemoveNewPet(); }

    // Growth. All except EquipPetWeapon find the pet by its serial number, so you can pass a window's copy. If it isn't
    // found, no materials are used up.

    bool LevelUpPet(const Pet& result, const Pets& materials, int matsExp);
    Pet UpgradePet(const Pet& result, const Pets& materials, int16_t skillExp, int16_t skillID);
    /// Replaces the pet with its evolved form. For a pet that isn't equipped, newPetID is ignored and its table row
    /// decides.
    Pet EvolvePet(const Pet& target, const Pets& materials, int newPetID);
    void EquipPetWeapon(const Pet& pet, const std::shared_ptr<UserItemData>& weapon, int16_t itemID,
                        int16_t option_index, uint8_t item_value, int16_t item_attack_value);

    // This class never fires these events. Other code can, with the ids of the pets.
    Signal<int> GetPetEvent, SellPetEvent;
    Signal<int, int> EnchanePetEvent, ComposePetEvent, FinalityEnchantPetEvent, TranscendenceEnchantPetEvent,
        AwakenEnchantEvnet, AdventEnchantPetEvent;

private:
    Pet Mirrored(const Pet& pet) const;
    void TakeOut(const Pet& pet);
    void SetFree(Pet pet);
};

AccountPetInfo& OwnPets(); // those of the signed-in account
