#include "ground/data/tables/dungeons/DungeonDataManager.h"

#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "tests/ground/data/tables/ChangedWorld.h"
#include "tests/ground/data/tables/ColumnOrder.h"

namespace {

using testing::ElementsAre, testing::IsEmpty;
using DungeonTest = ChangedWorld;

TEST(DungeonRecordTest, Columns) {
    ExpectColumnOrder<DungeonData>();
    ExpectColumnOrder<InfiniteTowerData>();
    const auto dungeon = RowOfPlaces<DungeonData>();
    EXPECT_EQ(dungeon.ToString(), "ID: 1, GRAGE: 3, TYPE: 4, STAGE: 5, MAPINDEX: 2");
    EXPECT_EQ(dungeon.DungeonGrade(), DungeonData::Grade::Event);
    EXPECT_EQ(dungeon.DungeonType(), DungeonData::Type::WeddingHall);
    EXPECT_EQ(dungeon.TimeType(), DungeonTimeType{9});
    EXPECT_FALSE(dungeon.isStartStageData());
    EXPECT_TRUE(dungeon.isUsableData()); // only 1 withdraws a row
    EXPECT_FALSE(DungeonData{.deleted = 1}.isUsableData());
}

TEST(DungeonRecordTest, AStageAddsExperienceUnlessItsFirstRewardIsGold) {
    auto stage = RowOfPlaces<InfiniteTowerData>();
    const GiftData second(17, 18, 20), experience(E_GIFT_TYPE::EXP, 0, 23);
    EXPECT_THAT(stage.GetGifts(), ElementsAre(GiftData(13, 14, 16), second, experience));
    stage.gift_type = 9;
    EXPECT_THAT(stage.GetGifts(), ElementsAre(GiftData(E_GIFT_TYPE::GOLD, 14, 16), second));
    stage.gift_type = 0;
    EXPECT_THAT(stage.GetGifts(), ElementsAre(second, experience));
    EXPECT_THAT(InfiniteTowerData{}.GetGifts(), IsEmpty());
    EXPECT_EQ(InfiniteTowerData{12005}.GetMonsterTowerFloor(), 5);
}

TEST_F(DungeonTest, ADungeonHasItsNameAndItsGradesText) {
    const DungeonData& hard = *OrvaneDataManager::dungeonDataManager->GetDungeonInfoDataByID(14002);
    EXPECT_EQ(hard.GetDungeonName(), "Root Cellar");
    EXPECT_TRUE(hard.isStartStageData());
    std::vector<std::string> grades;
    for (uint8_t grade = 0; grade <= 4; grade++) grades.push_back(DungeonData{0, 0, grade}.GetDungeonGradeText());
    EXPECT_THAT(grades, ElementsAre("Easy", "Normal", "Hard", "Event", ""));
}

TEST_F(DungeonTest, AStageHasItsSpawnsInTableOrder) {
    const auto stages = OrvaneDataManager::infiniteTowerDataManager;
    SetRows("InfiniteTowerData", "floor_seq, ed_level", "(3001, 7), (2, 8)");
    SetRows("InfiniteSpawnData", "inifinity_id, floor_seq", "(9, 2), (5, 3001), (4, 2)");
    Read(stages);
    EXPECT_EQ(stages->GetStageData(3001)->ed_level, 7);
    EXPECT_FALSE(stages->GetStageData(1));
    const auto spawns = stages->GetSpawnDataList(2);
    ASSERT_EQ(spawns.size(), 2u);
    EXPECT_EQ(std::pair(spawns[0].inifinity_id, spawns[1].inifinity_id), std::pair(9, 4));
    EXPECT_TRUE(stages->GetSpawnDataList(1).empty());
}

} // namespace
