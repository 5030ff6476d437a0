#include "tests/support/Possessions.h"

#include "engine/Format.h"
#include "game/user/account/AccountDataManager.h"
#include "game/user/character/OwnData.h"
#include "game/user/character/UserCharacterData.h"
#include "game/user/items/UserItemData.h"
#include "game/user/pets/AccountPetInfo.h"
#include "game/user/pets/UserPetData.h"
#include "sample/server/Server.h"
#include "sample/server/field/Potions.h"
#include "sample/server/field/Room.h"

namespace {

void Add(Possessions& all, const UserItemData& item) {
    std::string words = Format("{0} x {1} at {2}, exp {3}, socket {4}, grinding {5} - {6}, options", item.m_nItemId(),
                               item.m_nItemCount, item.m_nItemPos(), item.m_nItemExp(), item.m_PuzzleGroupId(),
                               item.m_nGrindingCount, item.m_nGrinding_Durability);
    for (const auto& each : item.m_BasicOptionDataList) words += Format(" {0}:{1}", each.m_nOptionIndex, each.m_nValue);
    for (const auto& each : item.PuzzleEnchantInfos) words += Format(" +{0}:{1}", each.Level, each.Accumulation);
    all["item " + std::to_string(item.m_nNo)] = words;
}

void Add(Possessions& all, const UserPetData& pet, int cid, int position) {
    all["pet " + std::to_string(pet.m_nSeq)] =
        Format("{0} with {1} at {2}, exp {3}, skill {4} exp {5} grade {6}, stone {7}", pet.m_nId, cid, position,
               pet.m_nLevelExp, pet.m_nSkillId, pet.m_nExp_Skill, pet.m_nSkillGrade, pet.m_nAttrStone) +
        Format(", weapon {0} attack {1} option {2}:{3}", pet.m_nItemId, pet.m_nItemAttackValue, pet.m_nItemOptionIndex,
               pet.m_nItemOptionValue);
}

} // namespace

Possessions ShownPossessions() {
    AccountDataManager& account = *AccountDataManager::Instance();
    const UserCharacterData& own = OwnData();
    Possessions all{{"gold", std::to_string(own.Gold())},
                    {"potions", std::to_string(own.hp_potion)},
                    {"bag slots", std::to_string(own.inven_count)},
                    {"pet slots", std::to_string(own.TotalPetInvenSlotCount())},
                    {"diamonds", std::to_string(account.Dia())},
                    {"blue diamonds", std::to_string(account.BlueDia())},
                    {"mileage", std::to_string(account.Mileage())}};
    for (const auto& item : own.CharItemInfo.UserItemList()) Add(all, *item);
    for (const auto& pet : account.AccountPet().UserPetList) Add(all, *pet, 0, 0);
    for (const auto& [cid, pets] : account.AccountPet().UserEquipPetList)
        for (const auto& pet : pets)
            if (pet && cid == own.CID) Add(all, *pet, cid, pet->m_nEquipIndex);
    return all;
}

Possessions KeptPossessions(Server& server, const std::string& sessionToken) {
    Possessions all;
    std::vector<Record> items;
    std::vector<std::pair<Record, OwnedPet>> pets;
    server.Do([&](World& world) {
        for (::User& user : world.users) {
            if (user.token != sessionToken || !user.account) continue;
            const Belongings& account = Belongings::Of(user);
            OwnedCharacter& own = PlayedBy(user);
            RefillPotions(world, own);
            all = {{"gold", std::to_string(own.gold)},
                   {"potions", std::to_string(own.potions)},
                   {"bag slots", std::to_string(own.openedSlots)},
                   {"pet slots", std::to_string(account.petSlots)},
                   {"diamonds", std::to_string(account.freeDia + account.paidDia)},
                   {"blue diamonds", std::to_string(account.blueDia)},
                   {"mileage", std::to_string(account.mileage)}};
            for (const OwnedItem& item : own.items) items.push_back(WireRecords::PackedItem(item));
            for (const OwnedPet& pet : account.pets)
                if (pet.cid <= 0 || pet.cid == own.cid) pets.emplace_back(WireRecords::PackedPet(pet), pet);
        }
    });
    for (const Record& item : items) Add(all, UserItemData(item));
    for (const auto& [record, pet] : pets)
        Add(all, UserPetData(*record, E_PETDATA_INIT_TYPE::ReadMix), std::max(pet.cid, 0), pet.position);
    return all;
}

std::string Differences(const Possessions& shown, const Possessions& kept) {
    std::string lines;
    for (const auto& [what, words] : shown) {
        const auto same = kept.find(what);
        const std::string other = same == kept.end() ? "nothing" : same->second;
        if (other != words) lines += "\n  " + what + ": the client has " + words + ", the server " + other;
    }
    for (const auto& [what, words] : kept)
        if (!shown.contains(what)) lines += "\n  " + what + ": the client has nothing, the server " + words;
    return lines;
}
