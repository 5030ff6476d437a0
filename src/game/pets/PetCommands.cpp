#include "game/pets/PetCommands.h"

#include "game/character/player/CharacterManager.h"
#include "game/hub/FieldPush.h"
#include "game/pets/PetManager.h"
#include "ground/core/CatchAndLog.h"
#include "ground/net/wire/RecordReader.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"
#include "user/saved/SaveDataManager.h"

namespace {

/// A pet and its place, as sent by the server: the cid of the hero who has the pet, or a negative number if the pet is
/// busy in the house.
using ToldPet = std::pair<AccountPetInfo::Pet, std::optional<int>>;

std::vector<ToldPet> Read(const GSObject& reply) {
    std::vector<ToldPet> told;
    for (const Record& record : RecordReader("pet list", reply).Objects("1")) {
        ToldPet& pet =
            told.emplace_back(std::make_shared<UserPetData>(*record, E_PETDATA_INIT_TYPE::ReadByte), std::nullopt);
        if (const RecordReader read("pet", *record); read.Has("a")) pet.second = read.Get<int>("a");
    }
    return told;
}

void Sort(const ToldPet& told, int ownCid, AccountPetInfo& pets) {
    const AccountPetInfo::Pet& pet = told.first;
    if (!told.second) return pets.AddUserPetData(pet);
    const int place = *told.second;
    pet->Equip(place);
    if (place >= -3 && place <= -1) {
        pet->SetHousingState(place);
        return pets.AddUserPetData(pet);
    }
    if (place != ownCid) {
        pet->Equip(static_cast<uint8_t>(pets.GetEquipPetPosition(place, pet->m_nId)), place);
        return pets.AddUserEquipPetData(pet);
    }
    for (const auto& worn : pets.GetEquipPetListByCID(ownCid)) // these pets were already in the reply to the join
        if (worn->m_nId == pet->m_nId) worn->SetPetData(*pet);
}

void TakeList(const std::vector<ToldPet>& told, int ownCid) {
    AccountPetInfo& pets = AccountDataManager::Instance()->AccountPet();
    std::erase_if(pets.UserEquipPetList, [&](const auto& list) { return list.first != ownCid; });
    pets.UserPetList.clear();
    std::vector<int16_t> ids;
    std::vector<uint8_t> levels;
    for (const ToldPet& each : told) {
        Sort(each, ownCid, pets);
        if (!each.first->m_PetData()) continue;
        ids.push_back(static_cast<int16_t>(each.first->m_nId));
        levels.push_back(static_cast<uint8_t>(each.first->m_nLevel()));
    }
    // Adds pets to the book whose messages the client missed because of a lost connection.
    SaveDataManager::Instance()->AddPetBookDic(ids, levels);
}

/// Returns the other player that a push is about. Null for the hero, and for players who aren't on this map.
std::shared_ptr<UserCharacterData> OtherPlayer(const GSObject& push) {
    const int cid = push.GetInt("1");
    return IsOwnCharacter(cid) ? nullptr : CharacterManager::Instance()->GetUserCharacterData(cid);
}

} // namespace

void PetCommands::GetUserPetInvenList(std::function<void()> onDone) {
    Protocol::REQUEST_USER_PET_INVEN_LIST->Send([onDone](bool isSuccess, const Record& reply, const ResultCode*) {
        const auto own = FindOwnData();
        if (!isSuccess || !own) return;
        CatchAndLog("the list of pets", [&] { TakeList(Read(*reply), own->CID); });
        if (onDone) onDone();
    });
}

FIELD_PUSH(RESULT_EQUIP_PET, OnUserEquipPet) {
    const auto owner = OtherPlayer(*push);
    if (!owner) return;
    const int newId = push->GetShort("2"), oldId = push->GetShort("3");
    auto& shown = owner->UserPetList;
    const auto pet = std::make_shared<UserPetData>(owner->CID, newId);
    const auto old = oldId ? std::ranges::find(shown, oldId, &UserPetData::m_nId) : shown.end();
    if (old != shown.end()) *old = pet;
    else shown.push_back(pet);
    PetManager::Instance()->AddPlayerMultiPet(owner, true);
}

FIELD_PUSH(RESULT_UNEQUIP_PET, OnUserUnequipPet) {
    const auto owner = OtherPlayer(*push);
    if (!owner) return;
    const int oldId = push->GetShort("2");
    auto& shown = owner->UserPetList;
    if (const auto old = std::ranges::find(shown, oldId, &UserPetData::m_nId); old != shown.end()) shown.erase(old);
    PetManager::Instance()->AddPlayerMultiPet(owner, true);
}
