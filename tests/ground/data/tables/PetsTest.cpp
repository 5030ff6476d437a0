#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/monsters/GlobalMobData.h"
#include "ground/data/tables/pets/PetBookData_DB.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "ground/data/tables/sets/Tier.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "ground/data/tables/skills/SkillData.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

#include <numeric>

using testing::ElementsAre, testing::HasSubstr;

namespace {

using PetsTest = ChangedWorld;
constexpr auto pets = OrvaneDataManager::petDataManager;

TEST_F(PetsTest, EveryColumnReachesItsField) {
    AllowError("no text");
    ExpectColumnOrder<PetBookData_DB>("PetBookData");
    ExpectColumnOrder<PetExpData>();
    ExpectColumnOrder<PetGradeData>();

    const PetGameData p(RowOfPlaces<PetBookData_DB>("PetBookData"));
    const auto &evolve = p.m_nEvolveMatterialList, &maps = p.m_nDropMapList;
    const std::vector<int> fields{
        p.m_nId, p.m_nNameId, p.m_nGroupId, int(p.m_eJobBaseType()), p.m_nGrade, p.m_nBundleGroupId, p.m_nMonsterId,
        int(std::lround(p.m_fPetScale * 1000)), p.m_nMaxLevel, p.m_nSkill_Id, int(p.m_eAttributeType()),
        p.m_nDamage_Default, p.m_nDamage_Max, p.m_nMagicDefence_Default, p.m_nMagicDefence_Max, int(p.m_eWeaponType()),
        p.weapon_type_add_type, p.weapon_type_add_dmg, p.weapon_type_add_dmg_power, int(p.m_eWeaponType_1()),
        p.weapon_type_add_dmg_1, p.weapon_type_add_dmg_power_1, p.m_nCustomFakeWeapon, int(p.m_eMonsterType()),
        p.monster_type_add_type, p.monster_type_add_dmg, p.m_OptionList[0]->id, p.m_OptionList[1]->id,
        p.m_nNextComboPetId, p.m_nNextComboDamage, p.m_nNextComboOption, p.m_nUpradePetId, evolve[0], evolve[1],
        evolve[2], evolve[3], evolve[4], p.m_nDropId, p.m_nSellPrice, p.m_nSkill_Mat_Exp, p.m_nLevel_Mat_Exp,
        p.m_nExpTableId, p.not_consumer, p.m_nSetTableId, p.m_nShowablePetBook, p.rune_default_count, p.rune_rand_count,
        p.rune_unlock_count, p.rune_prob1, p.rune_prob2_over, p.m_nEffectGroupId, maps[0], maps[1], maps[2], maps[3],
        maps[4], p.m_nSoundGroupId, p.m_nBattlePower, p.m_group_id, p.m_nMinPay, p.m_nMaxPay};
    std::vector<int> places(61);
    std::iota(places.begin(), places.end(), 1);
    EXPECT_EQ(fields, places);
    EXPECT_EQ(p.contentsLimitInfo, 63);

    EXPECT_EQ(p.m_strName, "TEXT_ERROR");
    EXPECT_EQ(p.Tier, Tier::NONE);
    EXPECT_EQ(p.m_MobData->No, p.m_nMonsterId);
    EXPECT_FALSE(p.m_SkillData);
    EXPECT_THAT(errors.Take(), ElementsAre(HasSubstr("key: 62")))
        << "an error for the missing tier, none for the missing skill";
}

TEST_F(PetsTest, PetIsLinkedToItsRelatedRows) {
    const PetGameData& pip = *pets->GetPetDataByID(9001);
    EXPECT_EQ(pip.m_strName, "Pip");
    EXPECT_EQ(pip.m_MobData->No, 9001);
    EXPECT_TRUE(pip.m_SkillData->IsPetSkill());
    EXPECT_EQ(pip.Tier, Tier::N);
    EXPECT_THAT(pip.IsValidOption, ElementsAre(true, false));
    EXPECT_EQ(pip.m_OptionList[0], BuffDataManager::Instance()->GetOptionData(1501));
    EXPECT_TRUE(pip.m_OptionList[1]->isError);
    EXPECT_EQ(pip.m_OptionList[1]->id, 0);
    EXPECT_FALSE(pets->GetPetDataByID(77));
}

TEST_F(PetsTest, BonusesAreTruncatedToPercentAndNamedBySize) {
    for (const auto& [bonus, percent, word] : {std::tuple(0, 0, "Small"), {150, 15, "Small"}, {155, 15, "Small"},
                                               {499, 49, "Small"}, {500, 50, "Medium"}, {999, 99, "Medium"},
                                               {1000, 100, "Large"}, {-9, 0, "Small"}, {-10, -1, "Medium"}}) {
        SCOPED_TRACE(bonus);
        PetGameData first{}, second{}, monster{};
        first.weapon_type_add_dmg = second.weapon_type_add_dmg_1 = monster.monster_type_add_dmg = bonus;
        EXPECT_EQ(first.m_nWeaponBonusPercent(), percent);
        EXPECT_EQ(second.m_nWeaponBonusPercent_1(), percent);
        EXPECT_EQ(monster.m_nMonsterBonusPercent(), percent);
        EXPECT_EQ(first.m_strWeaponBonusString(), word);
        EXPECT_EQ(second.m_strWeaponBonusString_1(), word);
    }
}

TEST(PetGameDataTest, EachElementAndKindBeatsTheNextOne) {
    std::vector<int> elements, kinds;
    PetGameData pet{};
    for (uint8_t own = 0; own <= 8; own++) {
        pet.m_nAttributeType = pet.m_nMonsterType = own;
        elements.push_back(int(pet.m_eVictimAttributeType()));
        kinds.push_back(int(pet.m_eVictimMonsterType()));
    }
    EXPECT_THAT(elements, ElementsAre(6, 2, 3, 4, 1, 6, 6, 6, 6));
    EXPECT_THAT(kinds, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 1));
}

TEST(PetGameDataTest, ActionIsBlockedOnlyIfAllItsFlagsAreLocked) {
    PetGameData pet{};
    for (const auto& [locked, flag, can] : {std::tuple(0, 1, true), {1, 1, false}, {3, 1, false}, {1, 2, true},
                                            {1, 3, true}, {7, 3, false}, {0, 0, false}}) {
        pet.contentsLimitInfo = locked;
        EXPECT_EQ(pet.Can(ContentLockFlag{flag}), can) << locked << " " << flag;
    }
}

TEST(PetGameDataTest, PetAtLevelSixtyIsntTranscendedYet) {
    PetGameData pet{};
    pet.m_nMaxLevel = 60;
    EXPECT_FALSE(pet.IsTrans() || pet.IsJobPet());
    pet.m_nMaxLevel = 61;
    pet.m_nJobBaseType = 1;
    EXPECT_TRUE(pet.IsTrans() && pet.IsJobPet());
}

TEST_F(PetsTest, TheComboTextShowsDurationAndValueInRed) {
    PetGameData pet = *pets->GetPetDataByID(9001);
    EXPECT_EQ(pet.m_sComboBuffOption(), "For a while defence rises by [F00FF00F]80[/c].");

    Change(OrvaneDataManager::buffDataManager, R"(
        UPDATE BuffData SET buff_id = 0 WHERE buff_id = 12001;
        UPDATE BuffData SET desc_id = 100902 WHERE buff_id = 12004)");
    EXPECT_EQ(pet.m_sComboBuffOption(), "A gift for you, {user_name}.")
        << "a text without format placeholders is shown unchanged";
    for (const int16_t none : {int16_t{0}, int16_t{77}}) {
        pet.m_nNextComboOption = none;
        EXPECT_EQ(pet.m_sComboBuffOption(), "");
    }
}

TEST_F(PetsTest, LevelsAreFoundByCurveAndPricesByGrade) {
    Change(pets, R"(
        INSERT INTO PetExpData VALUES (11, 2, 3, 999);
        UPDATE PetGradeData SET pet_grade = 7 - id)");
    EXPECT_EQ(pets->GetPetGradeData(2)->pet_grade, 5);
    EXPECT_FALSE(pets->GetPetGradeData(7));

    EXPECT_EQ(pets->GetPetExpData(3, 1)->exppoint, 120);
    EXPECT_EQ(pets->GetPetExpData(3, 2)->exppoint, 999);
    EXPECT_FALSE(pets->GetPetExpData(4, 2));
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find pet exp data. Level: 4, groupId: 2"));
}

} // namespace
