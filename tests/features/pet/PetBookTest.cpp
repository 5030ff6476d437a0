/*
 * Tests the pet book, its pages for single pets and the pets that monsters drop. The fixture joins
 * a level 10 player, and the tests either tap their way through the menu or open a page directly
 * by the pet's number. Values are mostly read back from the labels on the screen, so they are what
 * the player sees.
 */
#include "ground/data/tables/monsters/MonsterData.h"
#include "ground/data/tables/pets/PetDataManager.h"
#include "sample/files/SampleTables.h"
#include "sample/server/field/fight/Rewards.h"
#include "tests/features/pet/PetWindowTest.h"
#include "user/requests/PetInfoPopup.h"
#include "user/saved/SaveDataManager.h"

namespace {

struct PetBookTest : FieldTest {
    PetBookTest() {
        Join({.level = 10, .map = 102});
        Wait(4); // until the map's name has disappeared
    }
    static void Open(int pet) { PetInfoPopup::Open(*PetDataManager::Instance()->GetPetDataByID(pet)); }
};

TEST_F(PetBookTest, BookCountsCollectedPets) {
    *SaveDataManager::Instance()->petBookDic = {{9001, 1}, {9011, 3}};
    Tap("Menu");
    Wait(0.3);
    Tap("Books");
    Wait(0.3);
    Tap("Pet book");
    Wait(0.5);
    EXPECT_EQ(Read("petCountTMesh"), "0/1") << "the count of the water pets";
    Picture("pet_book");
    Tap("Wind");
    Wait(0.2);
    EXPECT_EQ(Read("petCountTMesh"), "1/1");
    Tap("Earth");
    Wait(0.2);
    EXPECT_EQ(Read("petCountTMesh"), "0/0");
    EXPECT_TRUE(Sees("There is no such pet"));
    // Earth had no pets at all, so a count of 0/1 shows that this filter replaces the element
    // instead of narrowing it.
    Tap("SR");
    Wait(0.2);
    EXPECT_EQ(Read("petCountTMesh"), "0/1");
    Tap("CommonSlotUI");
    Wait(0.3);
    EXPECT_EQ(Read("petName"), "Mossback");
    Back();
    Wait(0.3);
    EXPECT_EQ(Read("petCountTMesh"), "0/1");
}

TEST_F(PetBookTest, DroppedPetIsAddedToTheBook) {
    // Emptied first, or an entry from before could satisfy the check for the new pet.
    SaveDataManager::Instance()->petBookDic->clear();
    OnServer([](::User& user) {
        const MonsterData& slime = *SampleTable<&MonsterData::monster_id>().Find(5001);
        // Each kill has its own number, from 90001 to 90015; together they must yield exactly one
        // pet.
        for (int kill = 1; kill <= 15; kill++) RewardKill(user, 90000 + kill, slime);
    });
    Wait(1);
    const auto& pets = AccountDataManager::Instance()->AccountPet().UserPetList;
    ASSERT_EQ(pets.size(), 1u);
    EXPECT_TRUE(pets[0]->IsNew);
    EXPECT_TRUE(SaveDataManager::Instance()->petBookDic->contains(static_cast<int16_t>(pets[0]->m_nId)));
    Picture("pet_dropped");
}

TEST_F(PetBookTest, PageShowsGradeLevelAndSkill) {
    Open(9001);
    Wait(0.5);
    EXPECT_EQ(Read("attackText"), "8");
    Picture("pet_page");
    Tap("gradeInfo/PlusButton");
    Wait(0.2);
    EXPECT_EQ(Read("petName"), "Pipkin");
    Tap("gradeInfo/PlusButton");
    Wait(0.2); // there is no third grade
    EXPECT_EQ(Read("gradeInfo/valueText"), "2");
    Tap("levelInfo/PlusButton");
    Tap("skillLvInfo/PlusButton");
    Wait(0.2);
    // It was 8 at first; one more grade and one more level raise it to 20.
    EXPECT_EQ(Read("attackText"), "20");
    EXPECT_EQ(Read("skillText"), "14 ~ 14");
    Drag("modelSlider", {60, 0});
    Wait(0.2);
    Tap("skillBtn");
    Wait(0.2);
    EXPECT_TRUE(Sees("A quick jab"));
    Picture("pet_page_turned");
    Tap("PlaceButton");
    Wait(0.3);
    Picture("pet_places");
}

TEST_F(PetBookTest, PageShowsTheLevelsOfEveryTranscendence) {
    Open(9016);
    Wait(0.3);
    // From level 1, 69 taps would lead to 70, but the value must stop at 68; eight taps back then
    // lead to level 60.
    for (int level = 1; level < 70; level++) Tap("levelInfo/PlusButton");
    EXPECT_EQ(Read("levelInfo/valueText"), "68");
    const std::string last = Read("attackText");
    for (int level = 68; level > 60; level--) Tap("levelInfo/MinusButton");
    EXPECT_NE(Read("attackText"), last);
}

} // namespace
