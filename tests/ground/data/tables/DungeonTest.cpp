#include "ground/data/tables/dungeons/DungeonDataManager.h"

#include "ground/data/tables/dungeons/DungeonMileageShopDataManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/monsters/MonsterGameData.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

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
    EXPECT_TRUE(dungeon.isUsableData()); // a row is deleted only if `deleted` is 1
    EXPECT_FALSE(DungeonData{.deleted = 1}.isUsableData());
}

TEST_F(DungeonTest, MileageShopIsReadOnDemand) {
    const auto shop = DungeonMileageShopDataManager::Instance();
    EXPECT_EQ(shop->GetDungeonMileageShopDataByID(1), nullptr);
    Change(shop, "CREATE TABLE DungeonMileageShopData AS SELECT 1 id, 2 npc_id, 3 shop_type, 4 page, 5 item_order, "
                 "'bag' icon, 3001 item_id, 8 count, 9 detail_desc_id, 10 cash, 11 elly, 12 buddy");
    const DungeonMileageShopData* line = shop->GetDungeonMileageShopDataByID(1);
    ASSERT_TRUE(line);
    EXPECT_EQ(std::tuple(line->icon, line->count, line->buddy), std::tuple("bag", 8, 12));
    EXPECT_EQ(line->ItemData()->m_nId, 3001);
}

TEST(DungeonRecordTest, StageGivesExperienceUnlessItsFirstRewardIsGold) {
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

TEST_F(DungeonTest, DungeonHasItsNameAndDifficultyText) {
    const DungeonData& hard = *DungeonDataManager::Instance()->GetDungeonInfoDataByID(14002);
    EXPECT_EQ(hard.GetDungeonName(), "Root Cellar");
    EXPECT_TRUE(hard.isStartStageData());
    std::vector<std::string> grades;
    for (uint8_t grade = 0; grade <= 4; grade++) grades.push_back(DungeonData{0, 0, grade}.GetDungeonGradeText());
    EXPECT_THAT(grades, ElementsAre("Easy", "Normal", "Hard", "Event", ""));
}

TEST_F(DungeonTest, StageHasItsSpawnsInTableOrder) {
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

TEST_F(DungeonTest, MapLeadsToTheFirstStageOfItsDungeon) {
    SetRows("DungeonData", "dungeon_id, map_index, dungeon_grade, dungeon_type, stage_count, desc_id",
            "(1, 11, 0, 2, 1, 7), (2, 11, 2, 1, 1, 7), (3, 11, 0, 1, 1, 7), (4, 12, 0, 1, 2, 7), (5, 13, 0, 1, 1, 8)");
    const auto dungeons = OrvaneDataManager::dungeonDataManager;
    Read(dungeons);
    EXPECT_EQ(dungeons->GetDungeonInfoDataByMapIndex(11)->dungeon_id, 1); // the first in the table
    EXPECT_EQ(dungeons->GetFirstMapIndexOfMultiDungeon(12)->dungeon_id, 2);
    EXPECT_EQ(dungeons->GetFirstMapIndexOfMultiDungeon(12, 0)->dungeon_id, 3);
    EXPECT_FALSE(dungeons->GetFirstMapIndexOfMultiDungeon(12, 1));
    EXPECT_FALSE(dungeons->GetFirstMapIndexOfMultiDungeon(99));
}

TEST_F(DungeonTest, StageKeyDecidesTheDungeonType) {
    using enum eLocalGameType;
    for (const auto& [key, type] : {std::pair{0, INFINITE_TOWER}, {1000, INFINITE_TOWER}, {1001, DAY_DUNGEON},
                                    {3000, EVENT_PORTAL}, {4000, EXP_DUNGEON}, {5000, ELLY_DUNGEON}, {5001, NONE},
                                    {10000, NONE}, {10001, INFINITE_TOWER}, {99999, INFINITE_TOWER}, {100000, NONE}})
        EXPECT_EQ(InfiniteTowerDataManager::GetDataLocalGameType(key), type) << key;

    const auto stages = OrvaneDataManager::infiniteTowerDataManager;
    SetRows("InfiniteTowerData", "floor_seq, day_of_week, day_dungeon_diff",
            "(1002, 2, 1), (1001, 2, 3), (12005, 0, 0), (12001, 0, 0), (13001, 0, 0)");
    Read(stages);
    const auto keys = [](const InfiniteTowerDataManager::Stages& list) {
        std::vector<int> found;
        for (const InfiniteTowerData* stage : list) found.push_back(stage->floor_seq);
        return found;
    };
    constexpr auto mon = eLocalGameDayType::MON, tue = eLocalGameDayType::TUE;
    EXPECT_THAT(keys(stages->GetStageDataList(mon)), ElementsAre(1001, 1002));
    EXPECT_THAT(keys(stages->GetStageDataList(mon, eLocalGameDataSortType::DAY_DUNGEON_DIFF)), ElementsAre(1002, 1001));
    EXPECT_THAT(keys(stages->GetStageDataList(mon)), ElementsAre(1002, 1001));
    EXPECT_THAT(keys(stages->GetStageDataList(tue)), IsEmpty());
    EXPECT_THAT(keys(stages->GetMonsterTowerList()), IsEmpty());
    stages->SetMonsterTowerList(12);
    EXPECT_THAT(keys(stages->GetMonsterTowerList()), ElementsAre(12001, 12005));
    EXPECT_EQ(stages->GetMonsterTowerData(5)->floor_seq, 12005);
    EXPECT_FALSE(stages->GetMonsterTowerData(2));
}

TEST_F(DungeonTest, StageListsEachMonsterTypeOnce) {
    SetRows("InfiniteSpawnData", "inifinity_id, floor_seq, mob_id",
            "(1, 10001, 5002), (2, 10001, 5001), (3, 10001, 5002)");
    const auto stages = OrvaneDataManager::infiniteTowerDataManager;
    Read(stages);
    const auto shown = InfiniteTowerDataManager::GetDungeonDataList({stages->GetStageData(10001)});
    ASSERT_EQ(shown.size(), 1u);
    EXPECT_EQ(shown[0].dungeonName, "Infinite Tower");
    EXPECT_EQ(shown[0].gameType, eLocalGameType::INFINITE_TOWER);
    ASSERT_EQ(shown[0].mobDataList.size(), 2u);
    EXPECT_EQ(shown[0].mobDataList[0]->monsterID, 5002);
    EXPECT_EQ(shown[0].spawnList.size(), 3u);
}

} // namespace
