#include "tests/playable/monkey/Possessions.h"

#include "features/items/use/goods/Currency.h"
#include "game/user/account/AccountDataManager.h"
#include "game/user/character/OwnData.h"
#include "game/user/character/UserCharacterData.h"
#include "game/user/items/UserItemData.h"
#include "game/user/pets/AccountPetInfo.h"
#include "game/user/pets/UserPetData.h"
#include "sample/server/field/Room.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/social/FriendPoints.h"

namespace {

void Add(Possessions& all, const UserItemData& item) {
    all[Format("item {0}", item.m_nNo)] =
        Format("{0} ground:{1}/{2}", item, item.m_nGrindingCount, item.m_nGrinding_Durability);
}

void Add(Possessions& all, const UserPetData& pet) {
    all[Format("pet {0}", pet.m_nSeq)] =
        Format("{0} exp:{1} skill:{2} exp:{3} grade:{4} stone:{5} weapon:{6}", pet.m_nId, pet.m_nLevelExp, pet.m_nSkillId,
               pet.m_nExp_Skill, pet.m_nSkillGrade, pet.m_nAttrStone, pet.m_nItemId) +
        Format(" with {0} at {1}", pet.m_nEquipCid, pet.m_nEquipIndex);
}

int64_t Balance(E_GIFT_TYPE kind) { return Currency(kind, 0).GetCurrBalance(); }

} // namespace

Possessions KnownToClient() {
    Possessions all;
    UserCharacterData& own = OwnData();
    AccountDataManager& account = *AccountDataManager::Instance();
    for (const auto& item : own.CharItemInfo.UserItemList()) Add(all, *item);
    for (const auto& pet : account.AccountPet().UserPetList) Add(all, *pet);
    for (const auto& [cid, pets] : account.AccountPet().UserEquipPetList)
        for (const auto& pet : pets) Add(all, *pet);
    const std::pair<const char*, int64_t> sums[] = {
        {"level", own.Level()},
        {"experience", own.EXP()},
        {"gold", own.Gold()},
        {"diamonds", account.Dia()},
        {"blue diamonds", account.BlueDia()},
        {"mileage", account.Mileage()},
        {"honour", account.HonorPoint},
        {"friend points", Balance(E_GIFT_TYPE::BUDDY_POINT)},
        {"guild coins", Balance(E_GIFT_TYPE::GUILD_COIN)},
    };
    for (const auto& [name, sum] : sums) all[name] = std::to_string(sum);
    return all;
}

Possessions KnownToServer(User& user) {
    Possessions all;
    const Belongings& own = Belongings::Of(user);
    const OwnedCharacter& played = PlayedBy(user);
    for (const OwnedItem& item : played.items) Add(all, UserItemData(WireRecords::PackedItem(item)));
    for (const OwnedPet& pet : own.pets) {
        UserPetData read(*WireRecords::PackedPet(pet), E_PETDATA_INIT_TYPE::ReadByte);
        read.Equip(pet.position, pet.cid);
        Add(all, read);
    }
    Guilds& guilds = Guilds::In(user.world);
    const std::pair<const char*, int64_t> sums[] = {
        {"level", played.level},
        {"experience", played.exp},
        {"gold", played.gold},
        {"diamonds", own.freeDia + own.paidDia},
        {"blue diamonds", own.blueDia},
        {"mileage", own.mileage},
        {"honour", AccountBoard::Of(user).honour},
        {"friend points", FriendPoints::Of(user).points},
        {"guild coins", guilds.Of(played.cid) ? guilds.coins[played.cid] : 0},
    };
    for (const auto& [name, sum] : sums) all[name] = std::to_string(sum);
    return all;
}

std::string Differences(const Possessions& client, const Possessions& server) {
    Possessions whole = client;
    whole.insert(server.begin(), server.end());
    const auto told = [](const Possessions& side, const std::string& name) {
        const auto found = side.find(name);
        return found == side.end() ? "nothing" : found->second;
    };
    std::string lines;
    for (const auto& [name, ignored] : whole)
        if (told(client, name) != told(server, name))
            lines += "\n  " + name + "\n    client: " + told(client, name) + "\n    server: " + told(server, name);
    return lines;
}
