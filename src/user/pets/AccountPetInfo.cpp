/*
 * Moves the account's pets between the free list and the characters' lists, and applies deletion
 * and growth. For a worn pet three places have to agree: the pet's own equip fields, the list it
 * is in, and equip_pet_id in the list of characters. Lists are erased by pointer, so the growth
 * functions first use Mirrored to get from a window's copy to the stored pet. Signals then tell
 * listeners what changed.
 */
#include "user/pets/AccountPetInfo.h"

#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/character/CountedDeeds.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/pets/UserPetData.h"
#include "user/records/AccountState.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/saved/PlayerPrefsManager.h"
#include "user/saved/SaveDataManager.h"

using Pet = AccountPetInfo::Pet;
using Pets = AccountPetInfo::Pets;

template <class T>
static Pet FirstPet(const Pets& pets, T UserPetData::*member, T value) {
    // The member pointer picks the field to compare, so one search works by serial number and by
    // position.
    const auto found = std::ranges::find(pets, value, member);
    return found == pets.end() ? nullptr : *found;
}

AccountPetInfo& OwnPets() {
    auto& held = OwnAccount().accountPet;
    if (!held) held = std::make_shared<AccountPetInfo>();
    return *held;
}

int AccountPetInfo::GetUserEquipPetCount() const {
    size_t count = 0;
    for (const auto& [cid, pets] : UserEquipPetList) count += pets.size();
    return static_cast<int>(count);
}

Pets& AccountPetInfo::GetEquipPetListByCID(int cid) {
    // A list created here also makes EquipUserPet accept this character, as it refuses ids without
    // a list.
    Pets& pets = UserEquipPetList[cid];
    std::ranges::sort(pets, {}, &UserPetData::m_nEquipIndex);
    return pets;
}

Pets& AccountPetInfo::CurrentUserPetEquipDataList() {
    const auto character = FindOwnData();
    if (!character) throw AbsentError("No character is playing");
    return GetEquipPetListByCID(character->CID);
}

Pet AccountPetInfo::GetPetBySeq(int64_t seq) const { return FirstPet(UserPetList, &UserPetData::m_nSeq, seq); }

Pet AccountPetInfo::GetEquipPetDataByPetSeq(int64_t seq) const {
    for (const auto& [cid, pets] : UserEquipPetList)
        if (Pet pet = FirstPet(pets, &UserPetData::m_nSeq, seq)) return pet;
    return nullptr;
}

Pet AccountPetInfo::Mirrored(const Pet& pet) const {
    // The passed pet's own equip state picks the list, so a copy made before the pet was equipped
    // or removed finds nothing and gives null.
    return pet->IsEquipped() ? GetEquipPetDataByPetSeq(pet->m_nSeq) : GetPetBySeq(pet->m_nSeq);
}

int AccountPetInfo::GetEquipPetPosition(int cid, int pet_id) const {
    if (const auto character = OwnAccount().FindCharacter(cid))
        for (int slot = 0; slot < std::ssize(character->equip_pet_id); slot++)
            if (character->equip_pet_id[slot] == pet_id) return slot + 1;
    return 0;
}

std::vector<int64_t> AccountPetInfo::LockUpPetList() {
    return PlayerPrefsManager::GetLockupList(PlayerPrefsManager::LockedPets);
}

void AccountPetInfo::AddUserEquipPetData(Pet pet) { UserEquipPetList[pet->m_nEquipCid].push_back(pet); }

void AccountPetInfo::AddNewUserPetData(Pet pet, bool enrollPetBook) {
    if (enrollPetBook && pet->m_PetData()) SaveDataManager::Instance()->AddPetBookDic(pet->m_nId, pet->m_nLevel());
    CountedDeeds::OnNewPet();
    // Added before the signal, so listeners already find the pet in UserPetList.
    AddUserPetData(pet);
    OnAddNewPet(pet);
}

Pet AccountPetInfo::MakeNewUserPetDataByPetID(int petID, const Pet& source) {
    const PetGameData* kind = PetDataManager::Instance()->GetPetDataByID(petID);
    return source && kind ? std::make_shared<UserPetData>(*kind, *source) : nullptr;
}

// Compares pointers, so pass the stored pet: a copy with the same serial number removes nothing.
void AccountPetInfo::TakeOut(const Pet& pet) {
    std::erase(UserPetList, pet);
    for (auto& [cid, pets] : UserEquipPetList) std::erase(pets, pet);
}

/// Updates the list of characters. After a reconnect, this list tells where the other characters' pets are, and only
/// the lobby requests a new list.
static void NoteInCharacterList(const UserPetData& pet, int id) {
    // The character and position are read from the pet, so its equip fields must be set when this
    // runs. Position 2 writes equip_pet_id[1]; position 0 or one beyond the slots writes nothing.
    const auto wearer = OwnAccount().FindCharacter(pet.m_nEquipCid);
    if (wearer && pet.m_nEquipIndex >= 1 && pet.m_nEquipIndex <= wearer->equip_pet_id.size())
        wearer->equip_pet_id[pet.m_nEquipIndex - 1u] = static_cast<int16_t>(id);
}

void AccountPetInfo::SetFree(Pet pet) {
    // Has to run before UnEquip, while the pet still names its slot.
    NoteInCharacterList(*pet, 0);
    TakeOut(pet);
    AddUserPetData(pet);
    pet->UnEquip();
}

void AccountPetInfo::EquipUserPet(uint8_t index, Pet pet, int equipCID) {
    if (!UserEquipPetList.contains(equipCID)) return;
    const Pet occupant = FirstPet(UserEquipPetList[equipCID], &UserPetData::m_nEquipIndex, index);
    if (occupant) SetFree(occupant);
    TakeOut(pet);
    // A freed occupant goes back into UserPetList, so equipping a free pet makes that list shorter
    // only if the position was empty.
    if (!occupant) DeletePetFinished();
    // Equip comes first because the next two calls read the character id and position from the
    // pet.
    pet->Equip(index, equipCID);
    NoteInCharacterList(*pet, pet->m_nId);
    AddUserEquipPetData(pet);

    OnChangeEquipped();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_PET_EQUIP, E_AUDIO_CLIP_GROUP::UI);
}

bool AccountPetInfo::UnEpuipUserPet(const Pet& pet) {
    const auto list = UserEquipPetList.find(pet->m_nEquipCid);
    if (list == UserEquipPetList.end()) return false;
    // Searched by position and not by pointer, so a window's copy works too. If the position is
    // empty, no event or sound follows.
    const Pet equipped = FirstPet(list->second, &UserPetData::m_nEquipIndex, pet->m_nEquipIndex);
    if (!equipped) return false;
    SetFree(equipped);

    OnChangeEquipped();
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_PET_UNEQUIP, E_AUDIO_CLIP_GROUP::UI);
    return true;
}

void AccountPetInfo::DeletePet(Pet pet, bool executeEvent) {
    DeletePet(pet->m_nEquipCid, pet);
    if (executeEvent) DeletePetFinished();
}

void AccountPetInfo::DeletePet(int cid, Pet pet) {
    // The slot of a worn pet is cleared only if erase really found the pet in that character's
    // list.
    if (!pet->IsEquipped() && !pet->IsUsedForHousing()) std::erase(UserPetList, pet);
    else if (UserEquipPetList.contains(cid) && std::erase(UserEquipPetList[cid], pet)) NoteInCharacterList(*pet, 0);
}

// Takes the list by value, so a caller can pass UserPetList itself although the loop erases from
// it. The signal is raised once for the whole batch.
void AccountPetInfo::DeletePets(Pets pets) {
    for (const Pet& pet : pets) DeletePet(pet, false);
    DeletePetFinished();
}

bool AccountPetInfo::LevelUpPet(const Pet& result, const Pets& materials, int matsExp) {
    const Pet pet = Mirrored(result);
    if (!pet) return false;
    // Changed before the materials go, so listeners of both signals see the new experience.
    pet->m_nLevelExp = static_cast<int16_t>(pet->m_nLevelExp + matsExp);
    DeletePets(materials);
    OnPetLevelUp();
    return true;
}

Pet AccountPetInfo::UpgradePet(const Pet& result, const Pets& materials, int16_t skillExp, int16_t skillID) {
    const Pet pet = Mirrored(result);
    if (pet) {
        // Both values replace the old ones, whereas LevelUpPet adds to what is there.
        pet->m_nSkillId = skillID;
        pet->m_nExp_Skill = skillExp;
        DeletePets(materials);
    }
    OnPetSkillLevelUp();
    return pet;
}

Pet AccountPetInfo::EvolvePet(const Pet& target, const Pets& materials, int newPetID) {
    const Pet old = Mirrored(target);
    if (!old) return nullptr;
    if (!old->IsEquipped()) {
        newPetID = old->m_PetData() ? old->m_PetData()->m_nUpradePetId : 0;
        // Without a next form, the stored pet comes back unchanged and the materials are kept.
        if (newPetID < 1) return old;
    }
    const Pet evolved = MakeNewUserPetDataByPetID(newPetID, old);
    if (!evolved) return nullptr;
    // The skill and its experience come from the passed pet, even if the stored one differs.
    evolved->m_nSkillId = target->m_nSkillId;
    evolved->m_nExp_Skill = target->m_nExp_Skill;
    if (old->IsEquipped()) {
        evolved->m_nEquipIndex = old->m_nEquipIndex;
        // Replaced in place, so the other pets in the list keep their order.
        std::ranges::replace(UserEquipPetList[old->m_nEquipCid], old, evolved);
        NoteInCharacterList(*evolved, newPetID);
    } else {
        TakeOut(old);
        DeletePetFinished();
        AddUserPetData(evolved);
    }
    DeletePets(materials);
    return evolved;
}

void AccountPetInfo::EquipPetWeapon(const Pet& pet, const std::shared_ptr<UserItemData>& weapon, int16_t itemID,
                                    int16_t option_index, uint8_t item_value, int16_t item_attack_value) {
    // Writes to the passed pet itself without looking it up, so a window's copy would leave the
    // stored pet unchanged.
    pet->m_nItemId = itemID;
    pet->m_nItemOptionIndex = option_index;
    pet->m_nItemOptionValue = item_value;
    pet->m_nItemAttackValue = item_attack_value;
    if (const auto character = FindOwnData()) character->CharItemInfo.RemoveUserItemData(weapon);
}
