#include "sample/server/account/Records.h"
#include "tests/user/PlayingCharacter.h"
#include "user/account/AccountDataManager.h"
#include "user/goods/IOrvaneGoods.h"
#include "user/pets/DCharPetEquip.h"
#include "user/pets/UserPetData.h"
#include "user/records/DCharInfo.h"
#include "user/records/DCharSimpleInfo.h"

#include <random>

namespace {

using MutatedRecordsTest = PlayingCharacter;

/// Returns a copy in which some keys are missing or have a value of another type.
Record Mutated(const Record& good, std::mt19937& random) {
    const auto record = std::make_shared<GSObject>();
    for (const auto& [key, value] : *good) switch (random() % (8 * good->Size())) {
        case 0: break;
        case 1: record->PutString(key, "x"); break;
        case 2: record->PutInt(key, static_cast<int>(random())); break;
        case 3: record->PutByte(key, static_cast<uint8_t>(random())); break;
        case 4: record->PutShort(key, static_cast<int16_t>(random())); break;
        case 5: record->PutGSObject(key, std::make_shared<GSObject>()); break;
        default: record->Put(key, value);
        }
    return record;
}

TEST_F(MutatedRecordsTest, KeyedRecordIsReadOrRefusedByName) {
    const Belongings own{};
    const OwnedCharacter character{};
    const OwnedPet pet;
    const OwnedItem item;
    const auto gain = [](const Record& record) { AccountDataManager::GainGoods(record)->GetLog(); };
    const std::pair<Record, void (*)(const Record&)> readers[] = {
        {WireRecords::Listed(own, character, 0), [](const Record& r) { UserCharacterData{DCharSimpleInfo(*r)}; }},
        {WireRecords::Playing(character), [](const Record& r) { UserCharacterData().SetPlayerData(DCharInfo(r)); }},
        {WireRecords::EquippedPet(pet), [](const Record& r) { UserPetData(1, DCharPetEquip(*r)).m_nTotalDamage(); }},
        {WireRecords::TradedPet(pet), [](const Record& r) { UserPetData().SetUserPetData(*r); }},
        {WireRecords::KeyedItem(item), [](const Record& r) { UserItemData().SetUserItemData(r); }},
        {WireRecords::Gained(item), gain},
        {WireRecords::Gained(pet), gain},
        {WireRecords::GainedCurrency(E_GIFT_TYPE::GOLD, 5, 10), gain},
    };
    std::mt19937 random(7);
    for (const auto& [good, read] : readers) {
        int refused = 0;
        for (int i = 0; i < 100; i++) try {
                read(Mutated(good, random));
            } catch (const FormatError&) {
                refused++;
            }
        EXPECT_THAT(refused, testing::AllOf(testing::Gt(0), testing::Lt(100)));
        LoggedErrors().Take(); // ignore errors about unknown ids
        read(good);            // must not log an error
    }
}

} // namespace
