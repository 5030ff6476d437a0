#include "tests/support/Possessions.h"

#include "engine/Format.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "features/items/bag/storage/StorageDataManager.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "game/friends/FriendManager.h"
#include "game/guild/GuildCommands.h"
#include "game/guild/GuildManager.h"
#include "game/skills/SkillTreeManager.h"
#include "game/skills/SkillTreePageList.h"
#include "ground/data/tables/housing/FurniData.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "sample/server/Server.h"
#include "sample/server/dungeon/PartyTickets.h"
#include "sample/server/dungeon/ResourceDungeons.h"
#include "sample/server/field/Potions.h"
#include "sample/server/field/Room.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/growth/LearnedSkills.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/housing/House.h"
#include "sample/server/items/Storage.h"
#include "sample/server/marriage/Marriages.h"
#include "sample/server/quests/Nightmare.h"
#include "sample/server/social/FriendPoints.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/house/AccountHouseInfo.h"
#include "user/house/FurnitureInvenData.h"
#include "user/items/UserItemData.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/UserPetData.h"

namespace {

// Counts

AccountDataManager& TheAccount() { return *AccountDataManager::Instance(); }
FriendManager& Friends() { return *FriendManager::Instance(); }
SkillTreeManager& Skills() { return *SkillTreeManager::Instance(); }
const MarryRing& Ring() { return OwnData().CurrentUserMarryInfo.MarryRing; }
GuildData OwnGuildData() {
    const GuildData* guild = GuildManager::Instance()->MyGuild();
    return guild ? *guild : GuildData();
}
CropInfo Crop() {
    const GuildCropInfoData* crop = GuildManager::Instance()->CropInfo();
    return crop && crop->Info ? *crop->Info : CropInfo();
}

Belongings& AccountOf(User& user) { return Belongings::Of(user); }
ServerGuild GuildOf(User& user) {
    const ServerGuild* guild = Guilds::In(user.world).Of(PlayedBy(user).cid);
    return guild ? *guild : ServerGuild();
}
ServerCrop CropOf(User& user) { return GuildOf(user).crop.value_or(ServerCrop()); }
int CoinsOf(User& user) { return GuildOf(user).id ? Guilds::In(user.world).coins[PlayedBy(user).cid] : 0; }
Couple CoupleOf(User& user) {
    const Couple* couple = Marriages::In(user.world).Of(PlayedBy(user).cid);
    return couple ? *couple : Couple();
}
int PotionsOf(User& user) {
    RefillPotions(user.world, PlayedBy(user));
    return PlayedBy(user).potions;
}

struct Count {
    const char* name;
    std::function<int64_t()> shown;
    std::function<int64_t(User&)> kept;
};
const Count Counts[] = {
    {"gold", [] { return OwnData().Gold(); }, [](User& u) { return PlayedBy(u).gold; }},
    {"potions", [] { return OwnData().hp_potion; }, [](User& u) { return PotionsOf(u); }},
    {"bag slots", [] { return OwnData().inven_count; }, [](User& u) { return PlayedBy(u).openedSlots; }},
    {"diamonds", [] { return TheAccount().Dia(); },
     [](User& u) { return AccountOf(u).freeDia + AccountOf(u).paidDia; }},
    {"blue diamonds", [] { return TheAccount().BlueDia(); }, [](User& u) { return AccountOf(u).blueDia; }},
    {"mileage", [] { return TheAccount().Mileage(); }, [](User& u) { return AccountOf(u).mileage; }},
    {"pet slots", [] { return OwnData().TotalPetInvenSlotCount(); }, [](User& u) { return AccountOf(u).petSlots; }},
    {"storage slots", [] { return StorageDataManager::GetStorageSize(); },
     [](User& u) { return u.account->Of<Storage>().Size(); }},

    {"level", [] { return OwnData().Level(); }, [](User& u) { return PlayedBy(u).level; }},
    {"experience", [] { return OwnData().EXP(); }, [](User& u) { return PlayedBy(u).exp; }},
    {"job experience", [] { return OwnData().JobExp(); }, [](User& u) { return PlayedBy(u).jobExp; }},
    {"enchant points", [] { return Skills().SkillEnchantPoint(); },
     [](User& u) { return LearnedSkills::Of(PlayedBy(u)).enchantPoints; }},
    {"honour", [] { return TheAccount().HonorPoint; }, [](User& u) { return AccountBoard::Of(u).honour; }},

    {"friend points", [] { return Friends().FriendPoint(); }, [](User& u) { return FriendPoints::Of(u).points; }},
    {"friend points to send", [] { return *Friends().DailyBuddyPointRemain; },
     [](User& u) { return FriendPoints::Of(u).sendsLeft; }},
    {"nightmare seeds", [] { return TheAccount().NightmareInfo.GetMorpSeedCount(); },
     [](User& u) { return MorphSeedsOf(u); }},

    {"party tickets", [] { return OwnData().MultiDungeonTicket(); }, [](User& u) { return PartyTickets::Of(u).party; }},
    {"event tickets", [] { return OwnData().EventMultiDungeonTicket(); },
     [](User& u) { return PartyTickets::Of(u).event; }},
    {"bought party tickets", [] { return TheAccount().multiDungeonInitCount; },
     [](User& u) { return PartyExtras::Of(u).resets; }},
    {"runs with a bonus", [] { return TheAccount().BonusCount(); }, [](User& u) { return PartyExtras::Of(u).bonuses; }},
    {"experience dungeon", [] { return OwnLocalGames->exp.curPoint; },
     [](User& u) { return ResourceDungeons::Of(u).exp.left; }},
    {"elly dungeon", [] { return OwnLocalGames->elly.curPoint; },
     [](User& u) { return ResourceDungeons::Of(u).elly.left; }},

    {"guild", [] { return OwnGuildData().GuildInfo.id; }, [](User& u) { return GuildOf(u).id; }},
    {"guild's experience", [] { return OwnGuildData().GuildInfo.exp_point; }, [](User& u) { return GuildOf(u).exp; }},
    {"guild's points", [] { return OwnGuildData().useable_accrue_donate; }, [](User& u) { return GuildOf(u).points; }},
    {"guild coins", [] { return OwnGuildData().GuildChar.GuildCoin; }, [](User& u) { return CoinsOf(u); }},
    {"crop", [] { return Crop().CropID; }, [](User& u) { return CropOf(u).id; }},
    {"crop's experience", [] { return Crop().Exp; }, [](User& u) { return CropOf(u).exp; }},

    {"marriage", [] { return Ring().Item ? OwnData().CurrentUserMarryInfo.MarryID : 0; }, [](User& u) { return CoupleOf(u).id; }},
    {"ring", [] { return Ring().Item ? Ring().Item->m_nId : 0; }, [](User& u) { return CoupleOf(u).ring; }},
    {"ring's experience", [] { return Ring().EXP; }, [](User& u) { return CoupleOf(u).ringExp; }},

    {"house", [] { return TheAccount().AccountHouse->house_map_index; }, [](User& u) { return House::Of(u).map; }},
    {"furniture slots", [] { return TheAccount().AccountHouse->furniture_inven_count; },
     [](User& u) { return House::Of(u).extraSlots; }},
};

// Lists

void Add(Possessions& all, const char* place, const UserItemData& item) {
    std::string words = Format("{0} x {1} at {2}, exp {3}, socket {4}, grinding {5} - {6}, options", item.m_nItemId(),
                               item.m_nItemCount, item.m_nItemPos(), item.m_nItemExp(), item.m_PuzzleGroupId(),
                               item.m_nGrindingCount, item.m_nGrinding_Durability);
    for (const auto& each : item.m_BasicOptionDataList) words += Format(" {0}:{1}", each.m_nOptionIndex, each.m_nValue);
    for (const auto& each : item.PuzzleEnchantInfos) words += Format(" +{0}:{1}", each.Level, each.Accumulation);
    all[place + std::to_string(item.m_nNo)] = words;
}

void Add(Possessions& all, const char* place, const UserPetData& pet, int cid = 0, int position = 0) {
    all[place + std::to_string(pet.m_nSeq)] =
        Format("{0} with {1} at {2}, exp {3}, skill {4} exp {5} grade {6}, stone {7}", pet.m_nId, cid, position,
               pet.m_nLevelExp, pet.m_nSkillId, pet.m_nExp_Skill, pet.m_nSkillGrade, pet.m_nAttrStone) +
        Format(", weapon {0} attack {1} option {2}:{3}", pet.m_nItemId, pet.m_nItemAttackValue, pet.m_nItemOptionIndex,
               pet.m_nItemOptionValue);
}

void Add(Possessions& all, int64_t serial, int furniture, int tradable) {
    all["furniture " + std::to_string(serial)] = Format("{0}, tradable {1}", furniture, tradable);
}

template <class Numbers>
std::string Listed(const Numbers& numbers) {
    std::string words;
    for (const auto number : numbers) words += std::to_string(number) + " ";
    return words;
}

std::vector<int> ShownSkills() {
    std::vector<int> rows;
    if (const auto tree = Skills().m_MySkillTreeList)
        for (const auto& node : tree->Nodes())
            if (node->IsActivated()) rows.push_back(node->m_CurrData()->m_nId);
    std::ranges::sort(rows);
    return rows;
}
std::vector<int> KeptSkills(User& user) {
    std::vector<int> rows;
    for (const auto& [place, row] : LearnedSkills::Of(PlayedBy(user)).learned) rows.push_back(row->id);
    std::ranges::sort(rows);
    return rows;
}

constexpr const char *InBag = "item ", *Pet = "pet ", *StoredItem = "stored item ", *StoredPet = "stored pet ";

/// Records are packed on the server's thread; the test then reads them as the client would.
struct Packed {
    std::vector<std::pair<const char*, Record>> items;
    struct PackedPet {
        const char* place;
        Record record;
        int cid, position;
    };
    std::vector<PackedPet> pets;

    void Add(const char* place, const std::list<OwnedItem>& owned) {
        for (const OwnedItem& item : owned) items.emplace_back(place, WireRecords::PackedItem(item));
    }
    void Add(const char* place, const OwnedPet& pet) {
        pets.push_back({place, WireRecords::PackedPet(pet), std::max(pet.cid, 0), pet.position});
    }
};

Packed Keep(Possessions& all, User& user) {
    for (const Count& count : Counts) all[count.name] = std::to_string(count.kept(user));
    all["skills"] = Listed(KeptSkills(user));
    all["stat circles"] = Listed(AccountBoard::Of(user).learned);
    for (const House::Furniture& piece : House::Of(user).furniture) Add(all, piece.serial, piece.id, piece.tradable);

    Packed packed;
    const OwnedCharacter& own = PlayedBy(user);
    const Storage& storage = user.account->Of<Storage>();
    packed.Add(InBag, own.items);
    packed.Add(StoredItem, storage.items);
    for (const OwnedPet& pet : AccountOf(user).pets)
        if (pet.cid <= 0 || pet.cid == own.cid) packed.Add(Pet, pet);
    for (const OwnedPet& pet : storage.pets) packed.Add(StoredPet, pet);
    return packed;
}

} // namespace

void AskForPossessions() {
    // The client requests these each time a window opens.
    const auto guilds = GuildManager::Instance();
    guilds->m_requestMyGuildGuildTime.LetThrough();
    if (guilds->MyGuild()) {
        GuildCommands::Guild_RequestMyGuild();
        GuildManager::RequestCropInfo();
    }
    StorageDataManager::Instance()->REQUEST_STORAGE_LIST({});
    // These are requested only if the client's data is outdated.
    LocalGameCommands::RequestLocalGame_Resource();
    TheAccount().AccountHouse->GetHousingInven({});
}

Possessions ShownPossessions() {
    Possessions all;
    for (const Count& count : Counts) all[count.name] = std::to_string(count.shown());
    all["skills"] = Listed(ShownSkills());
    all["stat circles"] = Listed(TheAccount().accountBoardDataArr);
    for (const auto& item : OwnData().CharItemInfo.UserItemList()) Add(all, InBag, *item);
    for (const auto& pet : TheAccount().AccountPet().UserPetList) Add(all, Pet, *pet);
    for (const auto& [cid, pets] : TheAccount().AccountPet().UserEquipPetList)
        for (const auto& pet : pets)
            if (pet && cid == OwnData().CID) Add(all, Pet, *pet, cid, pet->m_nEquipIndex);
    for (const StorageData& each : StorageDataManager::Instance()->GetStorageData(StorageDataManager::All))
        each.charItem ? Add(all, StoredItem, *each.charItem) : Add(all, StoredPet, *each.userPet);
    if (const auto furniture = TheAccount().AccountHouse->furnitureInvenDataList)
        for (const auto& piece : *furniture) Add(all, piece->seq, piece->furniData->furni_id, piece->trade);
    return all;
}

Possessions KeptPossessions(Server& server, const std::string& sessionToken) {
    Possessions all;
    Packed packed;
    server.Do([&](World& world) {
        for (User& user : world.users)
            if (user.token == sessionToken && user.account) packed = Keep(all, user);
    });
    for (const auto& [place, record] : packed.items) Add(all, place, UserItemData(record));
    for (const auto& [place, record, cid, position] : packed.pets)
        Add(all, place, UserPetData(*record, E_PETDATA_INIT_TYPE::ReadMix), cid, position);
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
