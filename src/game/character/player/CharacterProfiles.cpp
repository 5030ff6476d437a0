// Requests characters' profiles from the server.
#include "game/character/player/CharDetailData.h"
#include "game/character/player/CharacterManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/net/Protocol.h"
#include "ground/net/wire/RecordReader.h"
#include "user/chat/ChatData.h"
#include "user/items/UserItemData.h"
#include "user/pets/DCharPetEquip.h"
#include "user/pets/UserPetData.h"

namespace {

void ReadSummary(const RecordReader& read, CharDetailData& profile) {
    UserCharacterData& c = *profile.ucd;
    MarryRing& ring = c.CurrentUserMarryInfo.MarryRing;
    uint8_t job, gender, hairColor;
    int16_t level, title;
    int face, hair, ringItem;
    auto next = read.Bytes("1");
    next(c.UID)(c.CID)(job)(gender)(level)(face)(hair)(hairColor)(title);
    next(profile.m_nHouseOption)(profile.m_nHousePoint)(profile.m_nBattlePower)(c.HealthEXP)(ringItem)(ring.Level);
    c.SetJob(JobBaseType{job});
    c.Gender = GenderType{gender};
    c.SetLevel(level);
    c.SetFace(face);
    c.SetHair(hair);
    c.SetHair_color(hairColor);
    c.SetCallNameID(title);
    ring.Item = ringItem ? ItemDataManager::Instance()->GetItemData(ringItem) : nullptr;
}

void ReadMonsterBook(const RecordReader& read, CharacterStats& book) {
    using S = CharacterStats;
    book.Reset();
    auto next = read.Bytes("6");
    for (int S::*stat : {&S::strength, &S::dexterity, &S::intelligence, &S::luck, &S::hp, &S::minDamage, &S::maxDamage,
                         &S::attack, &S::skillBaseDamage, &S::physicalDefense, &S::magicalDefense, &S::accuracy,
                         &S::dodge, &S::criticalChance, &S::criticalDamagePoint, &S::criticalChance}) {
        int16_t value;
        next(value);
        book.*stat += value;
    }
}

void Ask(const Protocol* command, const std::shared_ptr<GSObject>& request, CharacterManager::OnProfile afterWork,
         std::function<void()> afterFail) {
    command->Send(request, [=](bool isSuccess, const std::shared_ptr<GSObject>& reply, const ResultCode*) {
        if (!isSuccess && afterFail) afterFail();
        if (isSuccess && reply->ContainsKey("1") && afterWork)
            afterWork(CharacterManager::CreateCharDetailData(*reply->GetGSObject("1")));
    });
}

} // namespace

std::shared_ptr<CharDetailData> CharacterManager::CreateCharDetailData(const GSObject& record) {
    const RecordReader read("profile", record);
    const auto profile = std::make_shared<CharDetailData>();
    UserCharacterData& c = *profile->ucd;
    ReadSummary(read, *profile);
    c.SetName(read.Get<std::string>("2"));

    for (int number = 0; const auto& worn : read.Objects("3")) {
        const auto item = std::make_shared<UserItemData>(worn);
        item->m_nNo = number++;
        c.CharItemInfo.GainProcess(item, false);
        c.SetEquipment(item);
    }
    for (const auto& pet : read.Objects("4"))
        c.UserPetList.push_back(std::make_shared<UserPetData>(c.CID, DCharPetEquip(*pet)));
    for (auto next = read.Bytes("5"); int& word : profile->accBoard) next(word);
    ReadMonsterBook(read, profile->monBookStats);
    profile->ApplySkillLevelInfo(record);

    read("8", c.GuildName)("c_s", c.CostumeBookScore);
    c.GuildName = ChatText::Name(c.GuildName);
    if (read.Has("8")) c.Emblem = GuildEmblem(read.Get<int16_t>("11"));
    using enum AppearCostumeType;
    for (const auto& [key, place] :
         {std::pair{"s_h", Helmet}, {"s_c", Cape}, {"s_a", Upper_Armor}, {"s_p", Lower_Armor}, {"s_w", Weapon}})
        if (const int look = read.Get<int>(key); look > 0) c.SetAppearCostume(place, look);
    return profile;
}

void CharacterManager::GetCharacterInfo(int uid, int cid, OnProfile afterWork, std::function<void()> afterFail) {
    const auto request = std::make_shared<GSObject>();
    if (uid != 0) request->PutInt("1", uid);
    request->PutInt("2", cid);
    Ask(Protocol::FRIEND_INTO, request, std::move(afterWork), std::move(afterFail));
}

void CharacterManager::GetCharacterInfo(const std::string& charName, int cid, OnProfile afterWork,
                                        std::function<void()> afterWorkFail) {
    const auto request = std::make_shared<GSObject>(std::vector<GSObject::Entry>{{"1", charName}, {"2", cid}});
    Ask(Protocol::FRIEND_INTO_BY_NAME, request, std::move(afterWork), std::move(afterWorkFail));
}
