/*
 * Shop rows are turned into prices, sale states and grouped lists here, and the results are
 * compared with exact values. The calculations work on single rows built in place, while the
 * grouping tests insert rows into the sample tables with Change and then query the managers.
 * Errors that a test provokes are either announced with ExpectError before the action or taken
 * from errors right after it. The Korean test builds its own Engine instead of using the fixture,
 * because its prices depend on the edition alone.
 */
#include "engine/Clock.h"
#include "engine/Errors.h"
#include "ground/data/tables/constants/BasisDataManager.h"
#include "ground/data/tables/items/ItemGameData.h"
#include "ground/data/tables/shops/CashPaymentGoodsDataManager.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "ground/data/tables/shops/ItemShopDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"
#include "tests/support/ground/Edition.h"

namespace {

using testing::ElementsAre;
using ShopsTest = ChangedWorld;

std::vector<int> Ids(const auto& rows) {
    std::vector<int> ids;
    for (const auto& row : rows) ids.push_back(row.id);
    return ids;
}

// The three amounts differ so that the text reveals the column it came from: 1,500 is pay, 55,000
// is price and 1,234.5 is local_price.
std::string Price(uint8_t payType) {
    const CashShopData product{.pay_type = payType, .pay = 1500, .price = 55000, .local_price = 1234.5f};
    return product.FinalPayPrice() + " " + product.PayIcon();
}

TEST_F(ShopsTest, ColumnsAreReadIntoTheirFields) {
    ExpectColumnOrder<CashShopData>("CashShopData", {{"ExtraIcon", "extra_icon"}});
    ExpectColumnOrder<CashPaymentGoodsData>("RealCashGoods");
    ExpectColumnOrder<ItemShopData>();
}

TEST_F(ShopsTest, RealMoneyShowsInTheLocalCurrency) {
    ExpectError("static field: PayType");
    ExpectError("static field: CurrencyCode");
    const auto currency = [](int key) {
        Change(OrvaneDataManager::basisDataManager, Format("UPDATE BasisData SET data = {0} WHERE id = 127", key));
    };
    Project::Init();
    EXPECT_EQ(Price(1), "1,500 Shop_icon_2");
    // Pay type 77 still shows its amount, but the icon name stays empty, which leaves the trailing
    // space.
    EXPECT_EQ(Price(77), "1,500 ");
    currency(7);
    EXPECT_EQ(Price(5), "1,234.50 Currency_thb");
    currency(1);
    // Currency 1 is shown without decimals, so 1,234.5 is rounded to 1,235, not cut to 1,234.
    EXPECT_EQ(Price(5), "1,235 AOS Price");
    currency(5);
    EXPECT_EQ(Price(5), "1,234.50 ");
}

TEST(KoreanShopsTest, RealMoneyShowsInWon) {
    const Engine engine;
    SetEdition(ProjectType::Tessary_KR_OneStore);
    // This edition reads real money from price instead of local_price, while pay type 4 below
    // still uses pay.
    EXPECT_EQ(Price(5), "55,000 AOS Price");
    EXPECT_EQ(Price(4), "1,500 Shop_icon_4");
}

TEST_F(ShopsTest, TimedCostumeIsSoldUntilItsEndDate) {
    Clock::Hold(DateTime(2030, 5, 1, 10).ToUnixMilliseconds(), 0);
    const CashShopData timed{.timeout = "2030-05-01 11:00", .visable = 2};
    const CashShopData listed{.timeout = "2030-05-01 11:00", .visable = 1};
    const CashShopData endless{.visable = 1};
    EXPECT_TRUE(timed.CanBuyCostume());
    // The end date is the same as that of the timed row, so it is visable 1 that keeps this
    // costume from being sold.
    EXPECT_FALSE(listed.CanBuyCostume());
    EXPECT_FALSE(endless.CanBuyCostume());
    EXPECT_FALSE(CashShopData{.visable = 2}.CanBuyCostume());
    // One hour takes the clock to exactly 11:00, and the end moment itself no longer counts as on
    // sale.
    Clock::Advance(3600);
    EXPECT_FALSE(timed.CanBuyCostume());
    EXPECT_EQ(endless.TimeOut(), DateTime(2030, 5, 1, 10));
    // A text that is not a date throws instead of counting as no date.
    EXPECT_THROW(CashShopData{.timeout = "soon"}.CanBuyCostume(), ArgumentError);
}

TEST_F(ShopsTest, ProductKnowsItsType) {
    ExpectError("ItemData를 찾을 수 없습니다");
    using enum CashShopData::PackageType;
    // The id is the same in both rows, so goods_type 50 makes the first one a package and 49 does
    // not.
    EXPECT_EQ((CashShopData{.id = 10005, .goods_type = 50}.GetPackageType()), LevelDalseong);
    EXPECT_EQ((CashShopData{.id = 10005, .goods_type = 49}.GetPackageType()), NotPackage);
    // Item 2201 is an item outside a set, while 77 is not in the item table: it logs the expected
    // error and reads as false.
    for (const auto& [item, ofSet] : {std::pair(2001, true), {2201, false}, {77, false}})
        EXPECT_EQ(CashShopData{.drop_list_id = item}.IsSetItem(), ofSet) << item;
}

TEST_F(ShopsTest, DuplicateProductKeepsTheFirstButIsListedInItsTab) {
    constexpr auto shop = OrvaneDataManager::cashShopDataManager;
    // Id 9 is new and 302 already exists in tab 15. The lookup by id keeps the first 302, yet the
    // list of tab 14 takes in both new rows, after the ones it had.
    Change(shop, Insert("CashShopData", "id, shop_tab", "(9, 14), (302, 14)"));
    EXPECT_THAT(errors.Take(), ElementsAre("The key already exists"));
    EXPECT_EQ(shop->GetCashShopData(302)->shop_tab, 15);
    EXPECT_THAT(Ids(shop->GetCashShopDataList(14)), ElementsAre(301, 311, 312, 9, 302));
    EXPECT_THAT(Ids(shop->GetCashShopDataList(99)), ElementsAre());
}

TEST_F(ShopsTest, DailyGoodsAreSeparateFromTheirPackagesGoods) {
    constexpr auto goods = OrvaneDataManager::cashPaymentGoodsDataManager;
    EXPECT_THAT(Ids(goods->GetCashGoodsData(1)), ElementsAre(1, 2, 3));
    EXPECT_THAT(Ids(goods->GetCashGoodsData(2)), ElementsAre(4));
    EXPECT_THAT(Ids(goods->GetDailyGoodsDataGroup(1)), ElementsAre(5, 6, 7));
    EXPECT_THAT(Ids(goods->GetDailyGoodsDataGroup(2)), ElementsAre());
    // The size is asserted first because front() on an empty list is undefined.
    ASSERT_EQ(goods->GetDailyGoodsDatas(1, 2).size(), 1u);
    EXPECT_EQ(goods->GetDailyGoodsDatas(1, 2).front()->goods_cnt, 100);
}

TEST_F(ShopsTest, NpcShopLinesAreInTableOrderWithTheirItems) {
    ExpectError("ItemData를 찾을 수 없습니다");
    ExpectError("Cannot find ItemShopData");
    constexpr auto shop = OrvaneDataManager::itemShopDataManager;
    // Item 77 does not exist, but the row is kept with a null ItemData. Its id 0 is an ordinary
    // key, unlike 7777, which finds nothing.
    Change(shop, Insert("ItemShopData", "id, npc_id, item_id", "(0, 7001, 77)"));
    EXPECT_THAT(Ids(shop->GetItemShopDataListByNPC(7001)), ElementsAre(1, 2, 3, 0));
    EXPECT_EQ(shop->GetItemShopData(5)->ItemData->m_strName, "Willow Staff");
    EXPECT_EQ(shop->GetItemShopData(0)->ItemData, nullptr);
    EXPECT_EQ(shop->GetItemShopData(7777), nullptr);
}

} // namespace
