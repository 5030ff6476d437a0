#include "engine/Clock.h"
#include "engine/DateTime.h"
#include "engine/Errors.h"
#include "engine/Format.h"
#include "engine/Text.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/items/GiftData.h"
#include "ground/data/tables/items/MakeDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

namespace {

using testing::ElementsAre;
using testing::FieldsAre;
using CraftingTest = ChangedWorld;
constexpr auto recipes = OrvaneDataManager::makeDataManager;

std::vector<int> RecipeIds(const std::vector<const MakeData*>& rows) {
    std::vector<int> ids;
    for (const MakeData* row : rows) ids.push_back(row->make_id);
    return ids;
}

TEST_F(CraftingTest, ColumnsAreReadIntoTheirFields) {
    ExpectColumnOrder<MakeData>();
    EXPECT_THAT(RowOfPlaces<MakeData>().GetMatColumnInfoEnumerator(),
                ElementsAre(FieldsAre(15, 16, 31), FieldsAre(17, 18, 32), FieldsAre(19, 20, 33), FieldsAre(21, 22, 34),
                            FieldsAre(23, 24, 35)));
}

TEST_F(CraftingTest, OnlyDirectCraftingHasSubtabsAndLargeTabNumbers) {
    const auto db = ColumnOrder::PlacesTable("MakeData");
    const auto tabs = [&] {
        const MakeData row = MakeData::Read(*db)[0];
        return std::vector<int>{row.tab, row.tab2, row.deleted, row.package_type_4};
    };
    const auto features = CustomConfig::FeatureOptions();
    CustomConfig::SetFeatureOptions({});
    EXPECT_THAT(tabs(), ElementsAre(28, 0, 30, 35));
    db->ExecQuery("UPDATE MakeData SET tab = 300");
    EXPECT_THROW(tabs(), OutOfRangeError);
    CustomConfig::SetFeatureOptions(features);
    EXPECT_THAT(tabs(), ElementsAre(300, 29, 30, 35));

    CustomConfig::SetFeatureOptions({});
    db->ExecQuery("UPDATE MakeData SET tab = 255; CREATE TABLE Old AS SELECT " +
                  Text::Replace(MakeData::ColumnNames, "tab2,", "") +
                  " FROM MakeData; DROP TABLE MakeData; ALTER TABLE Old RENAME TO MakeData");
    EXPECT_THAT(tabs(), ElementsAre(255, 0, 30, 35));
}

TEST_F(CraftingTest, EventStartAndEndTimesAreExclusive) {
    Clock::Hold(DateTime(2030, 5, 1, 10).ToUnixMilliseconds(), 0);
    MakeData recipe{.start_time = "2030-05-01 10:00:00", .end_time = "2030-05-01 10:00:03"};
    for (const bool open : {false, true, true, false}) {
        EXPECT_EQ(recipe.RemainPeriod(), open) << DateTime::Now().ToString();
        Clock::Advance(1);
    }
    recipe.end_time = "";
    EXPECT_THROW(recipe.RemainPeriod(), ArgumentError);
}

TEST_F(CraftingTest, NonEmptyColumnsAreGiftsAndCountedOnesMaterials) {
    const MakeData row{.item_id_0 = 1001, .item_size_0 = 2, .item_id_2 = 5, .item_size_2 = 3, .item_size_3 = 7,
                       .item_id_4 = 6, .package_type_1 = 9, .package_type_2 = 1};
    EXPECT_THAT(row.ToGiftDataList(),
                ElementsAre(GiftData(0, 1001, 2), GiftData(1, 5, 3), GiftData(0, 0, 7), GiftData(0, 6, 0)));
    EXPECT_THAT(MakeDataManager::SetMaterialList(row),
                ElementsAre(std::pair(1001, 2), std::pair(5, 3), std::pair(0, 7)));
}

TEST_F(CraftingTest, RowsAreSortedByType) {
    ExpectError("Cannot find make data");
    Change(recipes, "DELETE FROM MakeData WHERE make_id > 4 AND make_id NOT IN (101, 102, 201, 202, 203, 204);"
                    "UPDATE MakeData SET deleted = 1 WHERE make_id = 1;" +
                        Insert("MakeData", "make_id, make_type, quest_complete_id, deleted, npc_id",
                               "(1, 0, 0, 2, 55), (2, 7, 0, 0, 0), (301, 3, 2, 0, 0), (302, 3, 1, 1, 0),"
                               "(303, 4, 0, 0, 0), (304, 4, 0, 1, 0)"));
    EXPECT_THAT(RecipeIds(recipes->GetMakeDataList()), ElementsAre(2, 3, 4, 204, 1, 2));
    EXPECT_THAT(RecipeIds(recipes->LineRewardList()), ElementsAre(201, 301, 202));
    EXPECT_EQ(recipes->GetFacebookReward()->make_id, 303);
    EXPECT_EQ(recipes->GetMakeDataToUpgrade(1)->npc_id, 55);
    EXPECT_EQ(recipes->GetMakeDataToUpgrade(2)->object_id, 1002);
    EXPECT_EQ(recipes->GetMakeDataToUpgrade(101), nullptr);
}

TEST_F(CraftingTest, RecipesOfAnItemMayGiveItAsACostume) {
    const auto makes = [](E_GIFT_TYPE kind) {
        Change(recipes, Format("UPDATE MakeData SET object_type = {0} WHERE object_id = 1002", static_cast<int>(kind)));
        return !recipes->GetMakeDataListToCraft(1002).empty();
    };
    EXPECT_TRUE(makes(E_GIFT_TYPE::ITEM));
    EXPECT_TRUE(makes(E_GIFT_TYPE::COSTUME));
    EXPECT_FALSE(makes(E_GIFT_TYPE::PET)) << "a pet may have the same id";
}

TEST_F(CraftingTest, MaterialIsAnItemOrAnyOfAGroup) {
    const auto ring = [] { return recipes->GetMakeDataToUpgrade(3)->materialInfos; };
    const auto ore = FieldsAre(false, 4003, ElementsAre(), 2, 0, 101211);
    EXPECT_THAT(ring(), ElementsAre(ore, FieldsAre(true, 0, ElementsAre(2001, 2002), 1, 2001, 102301)));
    Change(recipes, "UPDATE MakeData SET deleted = 1 WHERE make_type = 5");
    EXPECT_THAT(ring(), ElementsAre(ore, FieldsAre(true, 0, ElementsAre(), 1, 2001, 0)));
}

} // namespace
