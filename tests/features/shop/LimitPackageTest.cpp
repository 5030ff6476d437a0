#include "game/field/MultiGameManager.h"
#include "game/user/account/AccountDataManager.h"
#include "tests/support/FieldTest.h"

namespace {

struct LimitPackageTest : FieldTest {
    LimitPackageTest() : FieldTest(Start{ProjectType::Tessary_ENG}) {}
};

TEST_F(LimitPackageTest, TheShortcutCountsDownToTheFirstEndAndGoesWithTheLast) {
    Join();
    Wait(6);
    EXPECT_FALSE(CanTap("LimitPackageShortCut/Icon"));
    const DateTime now = Hub().GetServerDayTime();
    AccountDataManager::Instance()->AddLimitPackageTimes({now.AddSeconds(90), now.AddHours(26)});
    AccountDataManager::Instance()->RefreshLimitPackageIcon();
    Wait(1);
    EXPECT_TRUE(Read("LimitPackageShortCut").starts_with("00:01:2"));
    Picture("limit_package_shortcut");
    Wait(95);
    EXPECT_TRUE(Read("LimitPackageShortCut").starts_with("25:58:2"));
    Tap("LimitPackageShortCut/Icon");
    Wait(1);
    EXPECT_FALSE(CanTap("LimitPackageShortCut/Icon"));
}

} // namespace
