#include "features/shop/cash/CashShopUI.h"
#include "features/shop/purchase/BillingAgeQuota.h"
#include "ground/data/texts/cText.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/shop/Payments.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/Popups.h"

using testing::ElementsAre;

namespace {

using BillingTest = FieldTest;

struct PaymentsTest : FieldTest {
    PaymentsTest() : FieldTest(Start{ProjectType::Tessary_ENG}) {}
};

TEST_F(PaymentsTest, HistoryLoadsItsPagesAndClosesWithTheShop) {
    Join(Veteran());
    Wait(6);
    const auto shop = CashShopService::GetCurrentCashShopUIType();
    OrvaneUIManager::OpenUIControl(shop);
    Wait(1);
    Tap("Payments");
    Wait(1);
    Picture("billing_history");
    EXPECT_FALSE(Sees("Starter Package"));
    EXPECT_TRUE(Sees(DateTime::Now().ToString("HH:mm")))
        << "all were paid at this time of day, in the player's local time";
    for (int i = 0; i < 4; i++) {
        Drag("_wrapContent", {0, 240});
        Wait(4);
    }
    EXPECT_TRUE(Sees("Starter Package")); // the oldest payment, on the second page
    Tap("Tabs/Gold");                     // the shop's tabs can still be tapped
    Wait(1);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_BILLING_HISTORY));
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Tap("Payments");
    Wait(1);
    Picture("cash_shop_upright_payments");
    Back();
    Wait(1);
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(shop));
}

TEST_F(BillingTest, AgeIsAskedOnceAndCanBeChanged) {
    Join();
    Wait(6);
    using BillingAgeQuotaSettingService::ResolvePayLimitType;
    EXPECT_TRUE(ResolvePayLimitType(0));
    EXPECT_FALSE(ResolvePayLimitType(3));
    EXPECT_THAT(PopupMessages(), ElementsAre());
    EXPECT_FALSE(ResolvePayLimitType(2));
    EXPECT_THAT(PopupMessages(), ElementsAre(cText::GetText(269505)));
    Tap("OK");
    Wait(0.5);

    EXPECT_FALSE(ResolvePayLimitType(1));
    Wait(1);
    Tap("16 to 19");
    Wait(1);
    Picture("billing_age");
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<Payments>().age, 2); });
    Tap("OK");
    Wait(1);
    ResolvePayLimitType(1);
    Wait(1);
    const auto chosen = [] {
        return Scene::FindAll<BillingAgeQuotaSettingUI>().front()->_toggleButtonGroup->SelectedIndex();
    };
    EXPECT_EQ(chosen(), 1);
    ChangeAnswer(Protocol::REQUEST_USER_BILLING_AGE_QUOTA_CHANGE,
                 [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_VALUE}; });
    Scene::FindAll<BillingAgeQuotaSettingUI>().front()->_toggleButtonGroup->SetSelectedIndex(2);
    Wait(1);
    EXPECT_EQ(PopupMessages().back(), cText::GetText(269507));
    EXPECT_EQ(chosen(), 1) << "the choice must go back to the server's value";
}

} // namespace
