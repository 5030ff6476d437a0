#include "engine/Clock.h"
#include "features/pet/growth/PetUpgradeTimer.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "user/pets/PetWeaponHelperExtensions.h"
#include "user/pets/UserPetData.h"

using testing::ElementsAre, testing::FieldsAre, testing::IsEmpty, testing::Pair, testing::Field;

namespace {

class PetTablesTest : public ChangedWorld {
protected:
    static std::vector<int> Ids(const auto& rows) {
        std::vector<int> ids;
        for (const auto& row : rows) {
            if constexpr (std::is_pointer_v<std::remove_cvref_t<decltype(row)>>) ids.push_back(row->m_nId);
            else ids.push_back(row.m_nId);
        }
        return ids;
    }
    const Ref<PetDataManager> pets = PetDataManager::Instance();
};

TEST_F(PetTablesTest, PetsAreFoundByGroupSetAndWeapon) {
    Change(pets, "UPDATE PetBookData SET m_group_id = 77 WHERE pet_id IN (9001, 9021)");
    EXPECT_THAT(Ids(pets->GetPetDataByGroupID(2)), ElementsAre(9003, 9004));
    EXPECT_THAT(Ids(pets->GetPetDataByGroupId(77)), ElementsAre(9001, 9021));
    EXPECT_THAT(Ids(pets->GetPetSetList(11)), ElementsAre(9001, 9003, 9011)) << "only one of each group";
    EXPECT_THAT(Ids(pets->GetPetSetList(0)), IsEmpty());
    EXPECT_THAT(Ids(pets->GetPetDataByWeaponType(WeaponType::Staff)), ElementsAre(9003, 9004));
    EXPECT_THAT(Ids(pets->GetPetDataByWeaponType(WeaponType::None)), ElementsAre(9031, 9051, 1));
    EXPECT_EQ(pets->GetVisablePetList().size() + 1, pets->GetAllPetDataList().size());
}

TEST_F(PetTablesTest, UnknownPetsHaveNoRowOrName) {
    EXPECT_EQ(pets->GetPetName(9001) + pets->GetPetName(77), "Pip");
    EXPECT_EQ(pets->GetPetGrade(9004) * 10 + pets->GetPetGrade(77), 20);
    EXPECT_EQ(pets->GetPetSkillDescByID(9003), "Cool drops that heal its master.");
    UserPetData pet(0, 9001);
    EXPECT_EQ(pet.GetUserPetSkillName(), "Peck");
    EXPECT_EQ(pets->GetEnchantCount(pet.m_nSkillId), 0);
    EXPECT_EQ(pets->GetEnchantCount(16003), 2);
    pet.m_nSkillId = 77;
    EXPECT_EQ(pet.GetUserPetSkillDesc(), "Unknown item");
    ItemGameData piece;
    EXPECT_FALSE(pets->GetPuzzlePetGradeData(nullptr) || pets->GetPuzzlePetGradeData(&piece));
    piece.m_nItemGrade = 3;
    EXPECT_EQ(pets->GetPuzzlePetGradeData(&piece)->pet_grade, 3);
}

TEST_F(PetTablesTest, LevelsAndDropPlacesAreFound) {
    EXPECT_EQ(pets->GetPetExpDataList(239, 1).size(), 3u);
    EXPECT_TRUE(pets->GetPetExpDataList(-1, 1).empty());
    EXPECT_EQ(pets->GetPetExpDataList(68).size(), 1u);
    EXPECT_TRUE(pets->GetPetExpDataList(69).empty());
    const auto& places = pets->DropPlaceDic();
    EXPECT_THAT(places.at(9003), ElementsAre(Field(&MAPDATA::MapIndex, 102), Field(&MAPDATA::MapIndex, 201)));
    EXPECT_FALSE(places.contains(9004));
}

TEST_F(PetTablesTest, PetInTheHouseGrowsOncePerPeriod) {
    const auto pet = std::make_shared<UserPetData>(0, 9001, 7);
    PetUpgradeTimer timer(pet);
    std::vector<int> told;
    timer.onTimeChanged.Add(nullptr, [&](int seconds) { told.push_back(seconds); });
    timer.StartUpgrade(3);
    for (int step = 0; step < 160; step++) timer.Update();
    EXPECT_THAT(told, ElementsAre(2, 1, 0));
    timer.isNoticed = true;
    timer.ResetEXPTimer();
    EXPECT_THAT(std::tuple(timer.IsUpgrading, timer.isNoticed, timer.RemainTime()), FieldsAre(true, false, 60));

    pet->m_nLevelExp = 32000;
    timer.StartUpgrade(3);
    timer.Update();
    EXPECT_THAT(std::tuple(timer.IsUpgradable(), timer.RemainTime()), FieldsAre(false, 60));
    timer.ResetEXPTimer();
    EXPECT_FALSE(timer.IsUpgrading);
    EXPECT_FALSE(PetUpgradeTimer(9).IsUpgradable());
}

} // namespace
