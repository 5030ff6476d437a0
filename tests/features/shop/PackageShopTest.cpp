#include "features/shop/package/LimitPackageShortCut.h"
#include "features/shop/package/PackageShopUI.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/shop/ProductLimits.h"
#include "tests/features/shop/StoreTest.h"
#include "tests/support/ground/Popups.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AccountLimitInfo.h"
#include "user/character/UserCharacterData.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

class PackageShopTest : public StoreTest {
protected:
    using StoreTest::StoreTest;
    void Open(ShopTabType tab = ShopTabType::PackageShop_Daily) {
        const auto shop = As<PackageShopUI>(OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PACKAGESHOP));
        shop->ChangeShop(tab);
        Wait(1);
    }
    void Say(const char* button, int text) {
        EXPECT_THAT(PopupMessages(), Contains(cText::GetText(text)));
        Tap(button);
        Wait(0.5);
    }
    void BuySteps(int question) {
        Tap("buyBtn");
        Wait(0.5);
        Say("OK", question);
        Tap("Pay");
        Wait(1);
        Tap(question == 262445 ? "Later" : "OK"); // the first items of the daily package have arrived in the mailbox
        Wait(0.5);
    }
    size_t Letters() {
        size_t count = 0;
        OnServer([&](::User& user) { count = user.account->Of<Mailbox>().letters.size(); });
        return count;
    }
    void NextDay() {
        Wait(1);
        Clock::Advance(24 * 3600);
        server.AdvanceTo(Clock::UtcMilliseconds());
        Wait(2);
    }
};

TEST_F(PackageShopTest, DailyPackageIsCollectedOverSeveralDays) {
    Enter();
    Open();
    Picture("package_daily");
    BuySteps(262445);
    EXPECT_EQ(Letters(), 1u);
    EXPECT_FALSE(CanTap("buyBtn"));
    for (int day = 2; day <= 3; day++) {
        NextDay();
        Tap("Claim");
        Wait(1);
        EXPECT_EQ(PopupMessages().size(), 1u);
        Tap("OK");
        Wait(0.5);
        EXPECT_EQ(Letters(), static_cast<size_t>(day));
        EXPECT_FALSE(CanTap("Claim"));
        if (day == 2) Picture("package_daily_collected");
    }
    NextDay();
    EXPECT_TRUE(CanTap("buyBtn"));
    OnServer([](::User& user) { EXPECT_EQ(OwnedPackages::Of(user).days, 0); });
}

TEST_F(PackageShopTest, DailyPackageWorksInPortrait) {
    Enter();
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Open();
    Picture("package_upright_daily");
    BuySteps(262445);
    NextDay();
    Tap("Claim");
    Wait(1);
    Tap("OK");
    Wait(0.5);
    EXPECT_EQ(Letters(), 2u);
    Tap("PackageTab");
    Wait(0.5);
    Picture("package_upright");
}

TEST_F(PackageShopTest, LevelAndStoryStepsOpenInOrder) {
    Enter(7);
    OnServer([](::User& user) { PlayedBy(user).level = 7; });
    Open(ShopTabType::PackageShop_Level);
    BuySteps(262447);
    Picture("package_level");
    ChangeAnswer(Protocol::REQUEST_PAY_LEVEL_REWARD, [once = true](auto&, auto&, auto&) mutable {
        if (std::exchange(once, false)) throw Refused{ResultCode::NOT_VALUE};
    });
    Tap("Claim");
    Wait(1);
    EXPECT_EQ(Own().levelRwdPackageRwdStep, 0); // a refused request must not count
    while (CanTap("OK")) {
        Tap("OK");
        Wait(0.5);
    }
    OnServer([](::User& user) { PlayedBy(user).Of<CollectedSteps>().level = 0; });
    Tap("Claim");
    Wait(1);
    Say("OK", 262488);
    EXPECT_EQ(Own().levelRwdPackageRwdStep, 1);
    EXPECT_FALSE(CanTap("Claim")); // the next step needs a higher level
    Tap("Story");
    Wait(0.5);
    Picture("package_story");
    BuySteps(262446);
    EXPECT_FALSE(CanTap("Claim"));
    EXPECT_EQ(Own().CharQuestInfo.rwdPackageRwdStep, 0);
}

TEST_F(PackageShopTest, UnconfirmedPackageCanBeClaimedAfterAReconnect) {
    Enter(7);
    OnServer([](::User& user) { PlayedBy(user).level = 7; });
    ChangeAnswer(Protocol::REAL_CASH_SHOP, [isLost = true](auto&, auto&, auto&) mutable {
        if (std::exchange(isLost, false)) throw NoAnswer{};
    });
    Open(ShopTabType::PackageShop_Level);
    Tap("buyBtn");
    Wait(0.5);
    Say("OK", 262447);
    Tap("Pay");
    ExpectError("[ResponseDelay]");
    Wait(31); // until the client gives up the connection
    Say("OK", 269852);
    UntilPlaying(101);
    Wait(1);
    Open(ShopTabType::PackageShop_Level);
    Picture("package_unheard");
    Tap("syncPurchaseButton");
    Wait(1);
    Say("OK", 269853); // the server had already credited the payment
    EXPECT_FALSE(CanTap("buyBtn"));
    Tap("Claim");
    Wait(1);
    Say("OK", 262488);
    EXPECT_EQ(Own().levelRwdPackageRwdStep, 1);
    EXPECT_EQ(Grants(), 1u);
}

TEST_F(PackageShopTest, OtherPackagesHaveLimits) {
    Enter();
    Open(ShopTabType::PackageShop_Custom);
    Picture("package_others");
    EXPECT_TRUE(Sees("+30 mileage"));
    Tap(Target("detailBtn").Beside("Starter Package"));
    Wait(0.5);
    Tap("YesButton");
    Wait(0.5);
    Tap("Pay");
    Wait(1); // a purchase from the preview needs no second confirmation
    Tap("Later");
    Wait(0.5);
    EXPECT_EQ(Own().packagePurchaseInfoVal & 1, 1);
    EXPECT_FALSE(CanTap(Target("buyButton").Beside("Starter Package")));
    for (int bought = 1; bought <= 2; bought++) {
        Tap(Target("buyButton").Beside("Bundle for the Road"));
        Wait(0.5);
        if (bought == 1) Picture("package_info");
        Tap("YesButton");
        Wait(0.5);
        Tap("Pay");
        Wait(1);
        Tap("Later");
        Wait(0.5);
    }
    EXPECT_TRUE(Sees("This month 2/2"));
    EXPECT_FALSE(CanTap(Target("buyButton").Beside("Bundle for the Road")));
    EXPECT_EQ(Grants(), 3u);
    Step(31 * 24 * 3600); // the phone is asleep
    Wait(3);
    EXPECT_TRUE(Sees("This month 0/2"));
    EXPECT_TRUE(CanTap(Target("buyButton").Beside("Bundle for the Road")));
}

TEST_F(PackageShopTest, LimitedOfferCanBeBoughtFromItsShortcutAndExpires) {
    Enter();
    OnServer([](::User& user) { StartLimitedOffer(user, 402, 2); });
    Wait(1);
    Tap("LimitPackageShortCut/Icon");
    Wait(1);
    Picture("package_limited_detail");
    EXPECT_TRUE(Sees("200")); // the number of diamonds in the package
    Tap("YesButton");
    Wait(0.5);
    Tap("Cancel");
    Wait(0.5);
    Say("OK", 262610);
    Picture("package_limited");
    Tap(Target("buyButton").Nth(0));
    Wait(0.5);
    Tap("YesButton");
    Wait(0.5);
    Tap("Pay");
    Wait(1);
    Tap("Later");
    EXPECT_EQ(Grants(), 1u);
    EXPECT_FALSE(CanTap(Target("buyButton").Nth(0)));
    Tap("CloseButton");
    Wait(1);

    OnServer([](::User& user) {
        user.account->Of<LimitedOffers>().all.clear();
        StartLimitedOffer(user, 402, 0.01);
    });
    Open(ShopTabType::PackageShop_Limit);
    Tap(Target("buyButton").Nth(0));
    Wait(40);
    Say("OK", 269553);
    EXPECT_FALSE(CanTap(Target("buyButton").Nth(0)));
    EXPECT_FALSE(Sees("Limited")) << "there are no more limited offers";
    EXPECT_TRUE(Sees("Daily Diamonds"));
    Back();
    Wait(1);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_PACKAGESHOP));
}

TEST_F(PackageShopTest, PaidOfferIsSoldOutAfterALostReply) {
    Enter();
    OnServer([](::User& user) { StartLimitedOffer(user, 402, 2); });
    Open(ShopTabType::PackageShop_Limit);
    ChangeAnswer(Protocol::REAL_CASH_SHOP, [fails = 1](auto&, auto&, auto&) mutable {
        if (fails-- > 0) throw NoAnswer{};
    });
    Tap(Target("buyButton").Nth(0));
    Wait(0.5);
    Tap("YesButton");
    Wait(0.5);
    Tap("Pay");
    Wait(0.5);
    Return();
    // The paid package is shown even if the server doesn't send its offers.
    ChangeAnswer(Protocol::REQUEST_USER_LIMITED_PACKAGE_LIST, [fails = 1](auto&, auto&, auto&) mutable {
        if (fails-- > 0) throw Refused{ResultCode::NOT_VALUE};
    });
    Open();
    while (CanTap("OK")) {
        Tap("OK");
        Wait(0.5);
    }
    Picture("package_not_credited");
    EXPECT_TRUE(CanTap("Claim"));
    Tap("CloseButton");
    Wait(1);
    Open();
    Tap("Claim");
    Wait(0.5);
    Tap("_syncPurchaseButton");
    Wait(1);
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(269853)));
    Tap("OK");
    Wait(0.5);
    EXPECT_THAT(PopupMessages(), IsEmpty()) << "one message is enough";
    Picture("package_credited");
    EXPECT_TRUE(Sees("Limit 1/1"));
    EXPECT_FALSE(CanTap(Target("buyButton").Nth(0)));
}

/// When the connection is lost, the store's window closes, but a payment made just before counts.
TEST_F(PackageShopTest, LostConnectionWhilePayingLeavesTheShopUsable) {
    Enter();
    const auto choose = [&] {
        Open(ShopTabType::PackageShop_Custom);
        Tap(Target("buyButton").Beside("Bundle for the Road"));
        Wait(0.5);
        Tap("YesButton");
        Wait(0.5);
    };
    choose();
    LoseConnection();
    UntilPlaying(101);
    Wait(1);
    Say("OK", 262610);
    EXPECT_EQ(Grants(), 0u);

    choose();
    Tap("Pay");
    LoseConnection();
    UntilPlaying(101);
    Wait(1);
    EXPECT_EQ(Grants(), 1u);
    Open(ShopTabType::PackageShop_Custom);
    EXPECT_TRUE(Sees("This month 1/2"));
    EXPECT_TRUE(CanTap(Target("buyButton").Beside("Bundle for the Road")) && CanTap("CloseButton"));
}

TEST_F(PackageShopTest, MissingStoreIsExplained) {
    store->moods[SampleStore::Call::Start] = SampleStore::Mood::Fails;
    Enter();
    OnServer([](::User& user) { ProductLimits::Used(user, E_LIMIT_TYPE::BILLING, 401, DAY_TYPE::MONTH) = 1; });
    AccountDataManager::Instance()->AccountLimitInfo().Reset();
    Open(ShopTabType::PackageShop_Custom);
    EXPECT_TRUE(Sees("This month 1/2"));
    Tap(Target("buyButton").Beside("Bundle for the Road"));
    Wait(0.5);
    Say("OK", 936021);
}

struct PackagesWithoutMoneyTest : PackageShopTest {
    PackagesWithoutMoneyTest() : PackageShopTest(ProjectType::Castor_Global) {}
};
TEST_F(PackagesWithoutMoneyTest, PackagesAreRefusedWithoutOpeningTheStore) {
    Enter();
    store->showSheet = [](auto&&...) { ADD_FAILURE() << "the store must not be asked"; };
    Open();
    EXPECT_THAT(Shown(), Contains("Packages").Times(1)); // only the title, but no tab
    Tap("buyBtn");
    Wait(0.5);
    Say("OK", 264328);
    EXPECT_TRUE(CanTap("CloseButton"));
}

struct JapanesePackagesTest : PackageShopTest {
    JapanesePackagesTest() : PackageShopTest(ProjectType::Halden_Japan) {}
};
TEST_F(JapanesePackagesTest, StarterPackageHasItsOwnNotice) {
    Enter();
    Open(ShopTabType::PackageShop_Custom);
    Picture("package_japan");
    Tap(Target("buyButton").Beside("Starter Package"));
    Wait(0.5);
    Tap("YesButton");
    Wait(0.5);
    Tap("Pay");
    Wait(1);
    Say("OK", 262485);
    EXPECT_EQ(Grants(), 1u);
}

struct PackageWebShopTest : PackageShopTest {
    PackageWebShopTest() : PackageShopTest(ProjectType::Pollworth_TW_WebShop) {}
};
TEST_F(PackageWebShopTest, OffersOnlyThePublishersPackages) {
    Enter();
    Open();
    Picture("package_web");
    EXPECT_TRUE(Sees("Web Bundle"));
    EXPECT_FALSE(Sees("Daily"));
}

} // namespace
