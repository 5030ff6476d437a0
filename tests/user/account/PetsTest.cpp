#include "engine/device/Preferences.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "sample/server/account/Records.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/user/account/Wire.h"
#include "user/pets/AccountPetInfo.h"
#include "user/pets/CommonUtilPets.h"
#include "user/pets/UserPetData.h"

#include <random>

using testing::ElementsAre, testing::FieldsAre, testing::FloatEq, testing::HasSubstr, testing::Pair,
    testing::ThrowsMessage;
using enum E_PETDATA_INIT_TYPE;

class PetsTest : public ChangedWorld {
protected:
    using Pet = AccountPetInfo::Pet;
    Pet Own(int64_t serial, int cid = 0, uint8_t position = 0) {
        const Pet pet = std::make_shared<UserPetData>(0, 9001, serial);
        pet->Equip(position, cid);
        cid ? pets.AddUserEquipPetData(pet) : pets.AddUserPetData(pet);
        return pet;
    }
    static auto Told(const UserPetData& p) {
        return std::vector<int64_t>{p.m_nSeq, p.m_nId, p.m_nSkillId, p.m_nExp_Skill, p.m_nLevelExp, p.m_nAttrStone,
                                    p.m_nSkillGrade, p.m_nItemAttackValue, p.m_nItemId, p.m_nItemOptionIndex,
                                    p.m_nItemOptionValue};
    }
    const std::vector<uint8_t> core{0, 0, 0, 1, 0, 0, 0, 2, 0x23, 0x29, 0x3E, 0x81, 0, 25, 0, 80, 3, 200, 1};
    const std::vector<uint8_t> weapon{0, 50, 3, 0xE9, 5, 0xDD, 250};
    AccountPetInfo pets;
};

TEST_F(PetsTest, EveryRecordFormatFillsTheSameFields) {
    const std::vector<int64_t> told{0x100000002, 9001, 16001, 25, 80, 3, 200, 50, 1001, 1501, 250};
    const UserPetData bytes(*Keys({{"0", Raw(core)}, {"1", Raw(weapon)}}), ReadByte);
    EXPECT_EQ(Told(bytes), told);
    EXPECT_EQ(bytes.tradeFlag, 1);
    EXPECT_THAT(std::tuple(bytes.m_nLevel(), bytes.m_fLevelExpPercent(), bytes.m_fSkillExpPercent()),
                FieldsAre(2, FloatEq(0.5f), FloatEq(0.25f)));
    const UserPetData mixed(*Keys({{"0", Raw({core.begin(), core.end() - 1})}, {"f", U8{7}}}), ReadMix);
    EXPECT_THAT(std::tuple(mixed.tradeFlag, mixed.m_EquipItem()), FieldsAre(7, nullptr));

    const UserPetData keyed(*Keys({{"1", U8{2}}, {"2", I64{0x100000002}}, {"3", I16{9001}}, {"4", I16{16001}},
                                   {"5", I16{80}}, {"6", U8{3}}, {"m", I16{1001}}, {"j", I16{1501}}, {"k", U8{250}},
                                   {"l", I16{50}}, {"s", U8{200}}, {"e", I16{25}}}), ReadKey);
    EXPECT_EQ(Told(keyed), told);
    EXPECT_EQ(keyed.m_nEquipIndex, 2);
    UserPetData traded;
    traded.SetUserPetData(*Keys({{"1", I64{0x100000002}}, {"2", 7}, {"3", I16{9001}}, {"4", I16{16001}}, {"5", I16{25}},
                                 {"6", I16{80}}, {"7", U8{3}}, {"m", I16{1001}}, {"j", I16{1501}}, {"k", U8{250}},
                                 {"l", I16{50}}, {"s", U8{200}}, {"f", U8{1}}}));
    EXPECT_THAT(std::tuple(Told(traded), traded.m_nEquipCid, traded.canTrade()), FieldsAre(told, 7, true));
    EXPECT_THAT([&] { traded.SetUserPetData(*Keys({{"1", I64{5}}, {"l", 50}})); },
                ThrowsMessage<FormatError>(HasSubstr("traded pet")));
    EXPECT_EQ(Told(traded), told);

    const OwnedPet kept{0x100000002, 9001, 80, 16001, 25, 3, 200, 1, 7, 2, 1001, 50, 1501, 250};
    EXPECT_EQ(Told(UserPetData(*WireRecords::PackedPet(kept), ReadByte)), told);
    EXPECT_EQ(Told(UserPetData(*WireRecords::EquippedPet(kept), ReadKey)), told);
    traded.SetUserPetData(*WireRecords::TradedPet(kept));
    EXPECT_EQ(Told(traded), told);
}

TEST_F(PetsTest, TooShortRecordIsRefusedAndOtherMutationsAreHarmless) {
    std::mt19937 random(7);
    for (int round = 0; round < 300; round++) {
        auto bytes = core;
        bytes[random() % bytes.size()] = static_cast<uint8_t>(random());
        bytes.resize(15 + random() % 8);
        const auto read = [&] { return UserPetData(*Keys({{"0", Raw(bytes)}}), ReadByte); };
        if (bytes.size() < core.size()) EXPECT_THROW(read(), FormatError);
        else EXPECT_NO_THROW((read().GetDefaultAttackString(true), read().m_eSkillGrade(), read().GetLog()));
    }
}

TEST_F(PetsTest, DamageGrowsOverAllLevelsOrOverTheLastFour) {
    SetRows("PetExpData", "pet_group_id, pet_level, exppoint", "(1,1,1), (1,30,30), (1,60,60), (1,62,62), (1,65,65)");
    Change(OrvaneDataManager::petDataManager,
           "UPDATE PetBookData SET max_lv = 60, default_attack = 100, default_attack_max = 700 WHERE pet_id = 9001;"
           "UPDATE PetBookData SET max_lv = 64, default_attack = 700, default_attack_max = 900 WHERE pet_id = 9002;");
    for (const auto& [id, level, damage] : {std::tuple(9001, 1, 110), {9001, 30, 400}, {9001, 60, 700},
                                            {9002, 60, 700}, {9002, 62, 800}, {9002, 65, 900}, {77, 30, 0}}) {
        UserPetData pet(0, id);
        pet.m_nLevelExp = static_cast<int16_t>(level);
        pet.m_nItemAttackValue = 50;
        EXPECT_THAT(std::pair(pet.m_nDamage(), pet.m_nTotalDamage()), Pair(damage, damage + 50)) << id << " " << level;
    }
    EXPECT_EQ(CommonUtil::GetPetDefaultAttack(60, 64, 100, 200), 193);
    EXPECT_EQ(CommonUtil::GetPetDefaultAttack(62, 64, 100, 200), 150);
}

TEST_F(PetsTest, SkillLevelsFollowTheirSeries) {
    const UserPetData pet(0, 9001);
    EXPECT_FLOAT_EQ(CommonUtil::GetSkillLevel(pet, 75), 0.75f);
    EXPECT_EQ(CommonUtil::GetSkillMaxLevel(9001), 3);
    EXPECT_EQ(CommonUtil::GetSkillData(16001, 5)->skill_id, 16004);
    std::string label, value;
    CommonUtil::MakePetSkillInfoText(pet, label, value, false);
    EXPECT_EQ(label + value, "Skill Damage[f42]8[/f]");
}

TEST_F(PetsTest, EquippedPetIsInOnlyOneList) {
    const Pet occupant = Own(1, 10, 1), others = Own(2, 11, 3), busy = Own(3);
    busy->SetHousingState(PetHousingState::PlayingInHouse);
    int removals = 0;
    pets.OnRemoveNewPet.Add(nullptr, [&] { removals++; });
    pets.EquipUserPet(1, busy, 12);
    EXPECT_FALSE(busy->IsEquipped());
    pets.EquipUserPet(1, others, 10);
    EXPECT_EQ(removals, 0);
    pets.EquipUserPet(2, busy, 10);
    EXPECT_EQ(removals, 1);
    EXPECT_THAT(pets.GetEquipPetListByCID(10), ElementsAre(others, busy));
    EXPECT_THAT(pets.UserPetList, ElementsAre(occupant));
    EXPECT_EQ(pets.GetUserEquipPetCount(), 2);

    const Pet shown = others->Clone();
    EXPECT_TRUE(pets.UnEpuipUserPet(shown));
    EXPECT_FALSE(pets.UnEpuipUserPet(shown));
    EXPECT_THAT(pets.UserPetList, ElementsAre(occupant, others));
}

TEST_F(PetsTest, GrowthChangesTheMirroredPetAndUsesUpTheMaterials) {
    const Pet worn = Own(1, 10, 2), free = Own(2);
    EXPECT_TRUE(pets.LevelUpPet(worn->Clone(), {Own(3)}, 120));
    EXPECT_EQ(worn->m_nLevel(), 3);
    EXPECT_EQ(pets.UpgradePet(worn->Clone(), {Own(4)}, 9, 16002), worn);
    const Pet evolved = pets.EvolvePet(worn, {Own(5)}, 9003), second = pets.EvolvePet(free, {}, 9003);
    EXPECT_THAT(pets.GetEquipPetListByCID(10), ElementsAre(evolved));
    EXPECT_THAT(Told(*evolved), ElementsAre(1, 9003, 16002, 9, 0, 1, 0, 0, 0, 0, 0));
    EXPECT_THAT(std::pair(evolved->m_nEquipIndex, second->m_nId), Pair(2, 9002));
    const Pet spared = Own(6);
    EXPECT_EQ(pets.EvolvePet(second, {spared}, 9003), second);
    EXPECT_THAT(pets.UserPetList, ElementsAre(second, spared));
}

TEST_F(PetsTest, LockSurvivesItsObjectAndIsListedOnce) {
    for (const int serial : {5, 6, 7, 5}) Own(serial)->SetLocked(true);
    EXPECT_TRUE(Own(6)->IsLocked());
    Preferences::SetInt("LUP_COUNT", 2147483647); // a wrong count in the saved file
    Own(5)->SetLocked(false);
    EXPECT_THAT(pets.LockUpPetList(), ElementsAre(7, 6));
}

TEST_F(PetsTest, SkillHasItsIcon) {
    std::shared_ptr<SpriteCollection> icons;
    int icon = 0;
    EXPECT_TRUE(CommonUtil::GetSkillIconIndex(Own(1)->m_SkillData(), icons, icon));
    EXPECT_FALSE(CommonUtil::GetSkillIconIndex(nullptr, icons, icon));
    EXPECT_EQ(icon, -1);
}
