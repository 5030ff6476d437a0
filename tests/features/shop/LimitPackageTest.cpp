#include "features/shop/package/LimitPackageShortCut.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/placement/BFDynamicMenuListUI.h"
#include "ground/core/time/ServerTime.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/server/shop/Packages.h"
#include "tests/support/FieldTest.h"
#include "tests/support/Legible.h"
#include "user/account/AccountDataManager.h"

namespace {

struct LimitPackageTest : FieldTest {
    LimitPackageTest() : FieldTest(Start{ProjectType::Tessary_ENG}) {}
};

TEST_F(LimitPackageTest, ShortcutCountsDownToTheNextOffersEnd) {
    Join();
    Wait(6);
    EXPECT_FALSE(CanTap("LimitPackageShortCut/Icon"));
    const DateTime now = ServerTime();
    AccountDataManager::Instance()->AddLimitPackageTimes({now.AddSeconds(90), now.AddHours(26)});
    Wait(1);
    EXPECT_TRUE(Read("LimitPackageShortCut").starts_with("00:01:2"));
    Picture("limit_package_shortcut");
    Wait(95);
    EXPECT_TRUE(Read("LimitPackageShortCut").starts_with("25:58:2"));
    Tap("LimitPackageShortCut/Icon");
    Wait(1);
    EXPECT_FALSE(CanTap("LimitPackageShortCut/Icon"));
}

struct LimitPackageInMenuTest : FieldTest {
    LimitPackageInMenuTest() : FieldTest(Start{ProjectType::Halden_Japan}) {}
};
TEST_F(LimitPackageInMenuTest, ShortcutIsInTheRowOfMenuButtons) {
    Join();
    Wait(6);
    AccountDataManager::Instance()->AddLimitPackageTimes({ServerTime().AddHours(26)});
    Wait(1);
    Picture("limit_package_menu");
    EXPECT_TRUE(BattleFieldUI::Instance()->LimitPackageShortCut->Object().GetInParents<BFDynamicMenuListUI>());
    EXPECT_TRUE(CanTap("LimitPackageShortCut/Icon"));
}

TEST_F(LimitPackageTest, ShortcutIsReadableInPortrait) {
    Join();
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(6);
    AccountDataManager::Instance()->AddLimitPackageTimes({ServerTime().AddHours(26)});
    Wait(1);
    Picture("limit_package_upright");
    EXPECT_GE(Legible(BattleFieldUI::Instance()->LimitPackageShortCut->Object()).smallest, 12);
}

TEST_F(LimitPackageTest, ActiveOfferIsShownAfterSigningInAndReconnecting) {
    const auto seen = [this] {
        Wait(6);
        return Read("LimitPackageShortCut");
    };
    Join({.more = [](::User& user, OwnedCharacter&) {
        const long long now = user.world.Now();
        user.account->Of<LimitedOffers>().all = {{1, 402, now + 7'200'000}, {2, 402, now + 60'000, true}};
    }});
    EXPECT_THAT(seen(), testing::StartsWith("01:59:"));
    OnServer([](::User& user) { user.account->Of<LimitedOffers>().all[0].endsAt += 3'600'000; });
    LoseConnection();
    UntilPlaying(101);
    EXPECT_THAT(seen(), testing::StartsWith("02:59:"));
}

} // namespace
