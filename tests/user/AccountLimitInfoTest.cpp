#include "ground/data/tables/shops/CashShopDataManager.h"
#include "tests/support/OnlineTest.h"
#include "user/account/AccountLimitInfo.h"

using testing::ElementsAre;
using AccountLimitInfoTest = OnlineTest;

TEST_F(AccountLimitInfoTest, ProductLimitsResetOnTheirDay) {
    OrvaneDB::Instance().GameDB()->ExecQuery("UPDATE CashShopData SET limit_day_type = 1");
    CashShopDataManager::Instance()->ReadData(OrvaneDB::Instance());
    const auto product = static_cast<int16_t>(CashShopDataManager::Instance()->CashShopDataList().begin()->id);
    EnterField();
    Unanswered({Protocol::REQUEST_ITEMSHOP_LIMIT_LIST});

    AccountLimitInfo limits;
    const AccountLimitInfo::Counts *shop = nullptr, *billing = nullptr, *guild = nullptr;
    limits.GetItemShopLimitInfo([&](auto& counts) { shop = &counts; });
    const auto reply = Reply();
    reply->PutGSArray("1", std::make_shared<GSArray>());
    constexpr int16_t seedBag = 3; // the guild shop sells one seed bag a day
    for (const uint8_t kind : {0, 1, 4}) {
        const auto entry = std::make_shared<GSObject>();
        entry->PutShort("1", kind == 1 ? seedBag : product);
        entry->PutByte("2", 3);
        entry->PutByte("3", kind);
        reply->GetGSArray("1")->AddGSObject(entry);
    }
    Net().RecvProtocol(Protocol::REQUEST_ITEMSHOP_LIMIT_LIST, reply);
    limits.GetBillingLimitInfo([&](auto& counts) { billing = &counts; });
    limits.GetGuildLimitInfo([&](auto& counts) { guild = &counts; });
    ASSERT_TRUE(shop && billing && guild);

    limits.RegisterLimitInfo(E_LIMIT_TYPE::BILLING, product, 1);
    const auto used = [&] { return std::vector<int>{shop->at(product), billing->at(product), guild->at(seedBag)}; };
    limits.ProcessDailyCalculate(false, true, true);
    EXPECT_THAT(used(), ElementsAre(3, 1, 3));
    limits.ProcessDailyCalculate(true, false, false);
    EXPECT_THAT(used(), ElementsAre(0, 0, 0));
}
