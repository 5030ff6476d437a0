#include "engine/Engine.h"
#include "ground/core/edition/Project.h"
#include "ground/data/tables/shops/CashShopDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "user/services/IapPrice.h"

using testing::Contains, testing::Not;

namespace {

using IapPriceTest = ChangedWorld;

TEST_F(IapPriceTest, StorePriceReplacesTheTablePrice) {
    Project::Init();
    const auto shop = CashShopDataManager::Instance();
    const CashShopData &pouch = *shop->GetCashShopData(301), &starter = *shop->GetCashShopData(10002),
                       &sack = *shop->GetCashShopData(302);
    EXPECT_EQ(IapPrice::GetFormattedPrice(pouch), "USD 0.99");

    const auto prices = IapPriceRepository::Create();
    EXPECT_THAT(prices->GetProductNames(), Contains("diamonds_100"));
    EXPECT_THAT(prices->GetProductNames(), Not(Contains("")));
    prices->AddProductPrices({{"diamonds_100", "EUR", 1.09, "1,09 €"}, {"STARTER", "EUR", 5.49, "5,49 €"}});
    prices->AddProductPrices({{"Diamonds_100", "EUR", 9, "9 €"}});
    IapPrice::InitPriceService(prices);
    EXPECT_EQ(IapPrice::GetFormattedPrice(pouch), "1,09 €");
    // the ids differ in upper and lower case, so the store's price isn't used
    EXPECT_EQ(IapPrice::GetFormattedPrice(starter), "USD 4.99");
    EXPECT_EQ(IapPrice::GetFormattedPrice(sack), "50");
    EXPECT_FALSE(prices->GetPrice(302));
    EXPECT_EQ(prices->GetPrice(10002)->currencyCode, "USD");
}

} // namespace
