#include "sample/server/field/fight/Rewards.h"

#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/items/ItemData_DB.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/data/tables/monsters/MonsterData.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Pay.h"
#include "sample/server/events/Happened.h"
#include "sample/server/events/HotTime.h"
#include "sample/server/field/fight/Finds.h"
#include "sample/server/growth/Figures.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/pvp/HpRate.h"
#include "sample/server/quests/Quests.h"
#include "sample/server/shop/Packages.h"
#include "sample/server/social/Chat.h"

namespace {

constexpr int killsAMaterial = 3, killsARareFind = 15;
constexpr int gradeToTellOf = 2; // for lower grades, the others in the field would get messages every few seconds

/// Items that drop every few kills. A hot time makes them drop sooner.
struct FindLuck {
    int progress = 0, turns = 0; // thousandths of a kill, and the number of drops
    /// `isSure`: drops now in any case.
    bool IsDue(User& user, int kills, const BasisType* hotTimeRate, bool isSure = false) {
        constexpr int aKill = 1000;
        progress += WithHotTime(user, aKill, hotTimeRate);
        const bool isEarned = progress >= kills * aKill;
        if (isEarned) progress -= kills * aKill;
        if (isEarned || isSure) turns++;
        return isEarned || isSure;
    }
};
struct Lucks {
    FindLuck rareFind, material;
};

/// Early levels take a few kills, later ones more: about 60 around level 20. That keeps quest rewards worth a good
/// hunt.
int ExpOf(const MonsterData& kind) { return 10 + kind.level * 2 / 5; }
int GoldOf(const MonsterData& kind) {
    constexpr int early = 3; // levels that earn more, for new heroes without money
    return 3 * std::min<int>(kind.level, early) + std::max(kind.level - early, 0) / 2;
}

bool ReachesNextLevel(const OwnedCharacter& c) {
    const auto* next = SampleTable<&CharStatusData::Key>().Find(CharStatusData::KeyOf(JobBaseType{c.job}, c.level + 1));
    return next && c.exp >= next->exppoint;
}

constexpr uint8_t materialType = 29;

/// Takes turns between the materials of a map, or between all materials if it has none of its own.
int MaterialOf(int map, int turn) {
    std::vector<int> local, all;
    for (const ItemData_DB& item : SampleTable<&ItemData_DB::item_type>("ItemData").All(materialType)) {
        all.push_back(item.item_id);
        if (Finds::IsAt(item, map) && !Finds::IsGathered(item)) local.push_back(item.item_id);
    }
    const std::vector<int>& choice = local.empty() ? all : local;
    return choice.at(turn % choice.size());
}

/// The pets and equipment found on a map; can be empty.
std::vector<GiftData> RareFinds(int map) {
    std::vector<GiftData> finds;
    for (const PetBookData_DB& pet : SampleTable<&PetBookData_DB::pet_id>("PetBookData").Rows())
        if (Finds::IsAt(pet, map)) finds.push_back({E_GIFT_TYPE::PET, pet.pet_id, 1});
    for (const ItemData_DB& item : SampleTable<&ItemData_DB::item_id>("ItemData").Rows())
        if (item.item_type != materialType && Finds::IsAt(item, map))
            finds.push_back({E_GIFT_TYPE::ITEM, item.item_id, 1});
    return finds;
}

} // namespace

void GainExp(User& user, int exp, GSObject& message) {
    OwnedCharacter& c = PlayedBy(user);
    c.exp += exp;
    if (!ReachesNextLevel(c)) return;
    while (ReachesNextLevel(c)) c.level++;
    Happened(user, Deeds::LevelUp, c.level);
    OfferToNewcomer(user, c.level);
    if (c.hp > 0) c.hp = FullHp(c);
    const Room::Message level = Keys({{"1", c.cid}, {"2", c.level}, {"3", c.exp}, {"4", c.MaxHp()}});
    message.PutGSObject("lv2", level);
    const Room* room = Room::Find(user);
    if (!room) return;
    room->Tell(Protocol::RESULT_FIELDMAP_USER_LEVELUP, Keys({{"lv2", level}}), &user);
    if (const int begun = user.account->Of<PortalQuests>().Begin(room->map.Map, c.level)) message.PutInt("fq", begun);
}

void RewardKill(User& user, int monsterKey, const MonsterData& kind, Worth worth) {
    const int times = worth == Worth::Feast ? 20 : 1;
    OwnedCharacter& killer = PlayedBy(user);
    const int common = WithHotTime(user, ExpOf(kind) * times, BasisType::DEFINE_HOTTIME_GET_EXP_RATE);
    const int exp = common + common * Figures(killer).experience / 1000;
    const int found = WithHotTime(user, GoldOf(kind) * times, BasisType::DEFINE_HOTTIME_GET_ELLY_RATE);
    const int gold = found + GuildShare(user, GuildSkillType::GOLD_PER, found);
    auto& [rareFind, material] = killer.Of<Lucks>();
    const bool hasRare =
        rareFind.IsDue(user, killsARareFind, BasisType::DEFINE_HOTTIME_GET_DROP_PET_RATE, worth == Worth::Feast);
    const bool hasMaterial = material.IsDue(user, killsAMaterial, BasisType::DEFINE_HOTTIME_GET_DROP_ITME_RATE);
    Room::Message death = Keys({{"1", static_cast<uint8_t>(E_GIFT_TYPE::NOTHING)}});
    const auto finds = hasRare ? RareFinds(Finds::PlaceOf(user)) : std::vector<GiftData>{};
    if (!finds.empty()) {
        auto& pets = Belongings::Of(user).pets;
        const size_t owned = pets.size();
        death = Pay(user, {finds[static_cast<size_t>(rareFind.turns - 1) % finds.size()]})->GetGSObject(0);
        if (pets.size() > owned) {
            pets.back().tradable = 1;
            death->PutByte("f", 1);
        }
    } else if (hasMaterial) {
        const int dropped = MaterialOf(Finds::PlaceOf(user), material.turns - 1);
        death = Pay(user, {{E_GIFT_TYPE::ITEM, dropped, 1}})->GetGSObject(0);
        if (SampleTable<&ItemData_DB::item_id>("ItemData").Find(dropped)->item_grade >= gradeToTellOf)
            TellOfFind(user, dropped);
    }
    death->PutInt("0", monsterKey);
    death->PutInt("e", exp);
    death->PutInt("g", gold);
    EarnGold(user, gold);
    killer.jobExp += exp;
    GainExp(user, exp, *death);

    const Room::Message message = Keys({{"id", kind.monster_id}, {"md", std::make_shared<GSArray>()}});
    message->GetGSArray("md")->AddGSObject(death);
    FieldHook::Run(FieldHook::Kill, user, *message);
    user.Send(Protocol::MONSTER_DEATH_INFO, message);
}
