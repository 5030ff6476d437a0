#include "ground/data/tables/housing/HousingDataManager.h"

#include "engine/Clock.h"
#include "engine/Format.h"
#include "ground/core/time/ServerTime.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

namespace {

using testing::ElementsAre;

class HousingTest : public ChangedWorld {
protected:
    static constexpr auto housing = OrvaneDataManager::housingDataManager;
};

TEST(HousingRecordTest, Columns) {
    ExpectColumnOrder<FurniData>();
    ExpectColumnOrder<HouseGradeData>();
    ExpectColumnOrder<HouseOptionData>();
    ExpectColumnOrder<HouseShopData>();
    ExpectColumnOrder<HouseThemeData>();
    ExpectColumnOrder<HouseBG>();
    ExpectColumnOrder<HouseBGData>();
    ExpectColumnOrder<CropsAppearanceData>();
    ExpectColumnOrder<FurnitureAppearanceData>();
    ExpectColumnOrder<FurnitureATR>();
    ExpectColumnOrder<FurnitureResourceData>();
    ExpectColumnOrder<YardThemeData>();
}

TEST(HousingRecordTest, UpgradeItemsOfFurnitureAndHouses) {
    auto furniture = RowOfPlaces<FurniData>();
    auto grade = RowOfPlaces<HouseGradeData>();
    EXPECT_THAT(furniture.GetUpgradeItemIDList(), ElementsAre(18, 20, 22));
    EXPECT_THAT(furniture.GetUpgradeItemCountList(), ElementsAre(19, 21, 23));
    EXPECT_THAT(grade.GetUpgradeItemIDList(), ElementsAre(12, 14, 16));
    EXPECT_THAT(grade.GetUpgradeItemCountList(), ElementsAre(13, 15, 17));

    furniture.upgrade_item_id_1 = grade.upgrade_item_id_1 = 0;
    furniture.upgrade_item_count_2 = grade.upgrade_item_count_2 = 0;
    EXPECT_THAT(furniture.GetUpgradeItemIDList(), ElementsAre(18, 22));
    EXPECT_THAT(furniture.GetUpgradeItemCountList(), ElementsAre(19, 21));
    EXPECT_THAT(grade.GetUpgradeItemIDList(), ElementsAre(12, 16));
    EXPECT_THAT(grade.GetUpgradeItemCountList(), ElementsAre(13, 0));
}

TEST(HousingRecordTest, FirstFloorWithoutAFurnitureLimitEndsTheHouse) {
    auto grade = RowOfPlaces<HouseGradeData>();
    for (const auto& [floor, limit] : {std::pair(0, 6), {1, 7}, {2, 8}, {7, 8}, {-1, 8}})
        EXPECT_EQ(grade.GetLimitFurnitureCount(floor), limit) << floor;
    for (const auto& [second, third, floors] : {std::tuple(20, 25, 3), {20, 0, 2}, {0, 25, 1}}) {
        grade.house_2st_furni_limit = second;
        grade.house_3st_furni_limit = third;
        EXPECT_EQ(grade.GetLimitFloorCount(), floors);
    }
}

TEST(HousingRecordTest, OnlyOptionsAboveZeroCount) {
    EXPECT_THAT(RowOfPlaces<HouseOptionData>().GetOptionIDs(), ElementsAre(4, 5, 6));
    EXPECT_THAT((HouseOptionData{.house_option_type2 = 7, .house_option_type3 = -1}).GetOptionIDs(), ElementsAre(7));
}

TEST(HousingRecordTest, GoodsHaveTheirTagsAndPrice) {
    for (const int place : {6, 7, 8, 9, 10}) {
        const auto goods = RowOfPlaces<HouseShopData>("HouseShopData", place);
        EXPECT_THAT((std::vector{goods.IsCash(), goods.IsHot(), goods.IsNew(), goods.IsSale()}),
                    ElementsAre(place == 7, place == 8, place == 9, place == 10));
        EXPECT_EQ(goods.CaculatedPrice(), place <= 7 ? place : 0);
    }
}

TEST(HousingRecordTest, GoodsWithAnInvalidDateAreNeverForSale) {
    HouseShopData goods{.start_time = "2020-03-01 10:00:00", .end_time = "2020-04-01"};
    EXPECT_EQ(goods.Start_Time(), DateTime(2020, 3, 1, 10));
    EXPECT_EQ(goods.End_Time(), DateTime(2020, 4, 1));
    goods.start_time = "soon";
    EXPECT_EQ(goods.Start_Time(), goods.End_Time());
}

TEST_F(HousingTest, RowsAreFoundWithTheirTexts) {
    EXPECT_EQ(housing->GetFurniDataByID(15003)->furni_name(), "Woven Rug");
    EXPECT_EQ(housing->GetHouseGradeDataByGrade(2)->GetEXPText(), "Pet experience +10%");
    EXPECT_EQ(housing->GetHouseOptionDataByID(3)->furni_point, 200);
    EXPECT_EQ(housing->GetCropAppearanceDataByID(1)->frameData, 0.25f);
}

TEST_F(HousingTest, GoodsAreFoundByTypeAndContent) {
    SetRows("HouseShopData", "shop_id, goods_type, goods_index", "(1, 0, 5), (2, 1, 5), (3, 1, 5)");
    Read(housing);
    EXPECT_EQ(housing->GetHouseShopDataByID(5, 1)->shop_id, 2);
    EXPECT_FALSE(housing->GetHouseShopDataByID(5, 2));
    EXPECT_FALSE(housing->GetHouseGoods());
}

TEST_F(HousingTest, DecoPointsReachAnOption) {
    SetRows("HouseOptionData", "house_opt_id, furni_point", "(3, 200), (1, 0), (2, 100)");
    Read(housing);
    for (const auto& [points, now, next] : {std::tuple(-5, 1, 2), {50, 1, 2}, {100, 2, 3}, {250, 3, 0}}) {
        const HouseOptionData* after = nullptr;
        EXPECT_EQ(housing->GetHouseOptionDataByDecoPoint(points, &after)->house_opt_id, now) << points;
        EXPECT_EQ(after ? after->house_opt_id : 0, next) << points;
    }
    Change(housing, "DELETE FROM HouseOptionData");
    EXPECT_FALSE(housing->GetHouseOptionDataByDecoPoint(50));
}

TEST_F(HousingTest, ShopSellsOnlyCurrentGoodsOfItsMap) {
    const auto now = ServerTime();
    const auto row = [&](int id, int map, int type, DateTime from, DateTime to) {
        return Format("({0}, {1}, {2}, '{3}', '{4}')", id, map, type, from.ToString("yyyy-MM-dd HH:mm:ss"),
                      to.ToString("yyyy-MM-dd HH:mm:ss"));
    };
    const DateTime before = now.AddDays(-1), after = now.AddDays(2);
    SetRows("HouseShopData", "shop_id, sell_map_index, goods_type, start_time, end_time",
            row(1, 101, 0, before, after) + "," + row(2, 102, 0, before, after) + "," + row(3, 101, 4, before, after) +
                "," + row(4, 101, 1, now.AddDays(1), after) + "," + row(5, 101, 2, before, after));
    Read(housing);
    const auto sold = [](int map = 101) {
        std::vector<int> ids;
        for (const HouseShopData* goods : housing->GetNowBuyableGoodsList(map)) ids.push_back(goods->shop_id);
        return ids;
    };
    EXPECT_THAT(sold(), ElementsAre(1, 5));
    Clock::Advance(86400 + 60);
    EXPECT_THAT(sold(), ElementsAre(1, 4, 5)) << "on the next day";
    EXPECT_THAT(sold(102), ElementsAre(2));
    Clock::Advance(30 * 86400.); // June has 30 days
    EXPECT_THAT(sold(102), ElementsAre()) << "a month later";
}

} // namespace
