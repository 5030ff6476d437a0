/*
 * Buys a product in the cash shop and checks what the publisher's SDK and the tracking service
 * were told about it. BuyThePouch does the purchase for both tests. Each service has to be started
 * before that, or it would miss the events.
 */
#include "features/shop/cash/CashShopUI.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/services/SamplePhone.h"
#include "tests/features/shop/StoreTest.h"
#include "user/services/AppsFlyerPlugin.h"
#include "user/services/PW.h"
#include "user/services/SocialNetworkManager.h"

using testing::ElementsAre;

/// Tests what tracking services and other companies are told when a player pays real money.
class SalesTest : public StoreTest {
protected:
    explicit SalesTest(ProjectType edition) : StoreTest(edition) {}
    SamplePhone phone;

    // Buys the first product on the diamonds tab. The single grant at the end proves that the sale
    // went through, so a later mismatch concerns the report.
    void BuyThePouch() {
        const auto shop = As<CashShopUI>(OrvaneUIManager::OpenUIControl(CashShopService::GetCurrentCashShopUIType()));
        shop->ChangeShop(ShopTabType::CashShop_Dia);
        Wait(1);
        Tap(Target("buyButton").Nth(0));
        Wait(0.5);
        Tap("Pay");
        Wait(1);
        EXPECT_EQ(Grants(), 1u);
    }
};

class PublishersSalesTest : public SalesTest {
protected:
    PublishersSalesTest() : SalesTest(ProjectType::Pollworth_TW) {}
};
TEST_F(PublishersSalesTest, PublisherIsToldThePrice) {
    PW::Init(true);
    SocialNetworkManager::AddSocialNetwork({ePlatformType::POLL_WORTH}, {});
    Wait(0.1);
    Tap("rowan");
    Wait(0.1);
    Enter();
    OrvaneDataManager::Instance()->OnDBReadComplete();
    Wait(0.1);
    BuyThePouch();
    const auto& calls = phone.publisher->calls;
    const auto sale = std::ranges::find(calls, "sendPayEvent");
    // Without a call there would be no valid index below, so the test has to stop here.
    ASSERT_NE(sale, calls.end());
    // Arguments are compared with their types: the price is a number and the currency a text.
    const PublisherBridge::Arguments price{0.99, "USD"};
    EXPECT_EQ(phone.publisher->arguments[static_cast<size_t>(sale - calls.begin())], price);
}

class TrackedSalesTest : public SalesTest {
protected:
    TrackedSalesTest() : SalesTest(ProjectType::Marlowe_TH) {}
};
TEST_F(TrackedSalesTest, TrackingServiceIsToldTheFirstStepAndThePurchase) {
    AppsFlyerPlugin::Init();
    Enter();
    BuyThePouch();
    std::vector<std::string> names;
    for (const auto& [name, parameters] : phone.richEvents->events) names.push_back(name);
    // The list must match exactly, so the purchase may not be reported twice.
    EXPECT_THAT(names, ElementsAre("af_enterfirstcharacter", "af_purchase"));
    EXPECT_EQ(phone.richEvents->events.back().second.at("af_content_type"), "301");
}
