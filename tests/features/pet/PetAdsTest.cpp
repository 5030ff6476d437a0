/*
 * Checks how watching an ad shortens the wait for another inventory slot. Each test starts that
 * wait first, and the sample phone's mood decides whether an ad works, fails or hangs. The effect
 * is read from the remaining time in the account data, not from the window.
 */
#include "features/pet/window/Pet_InventoryUI.h"
#include "sample/services/SamplePhone.h"
#include "tests/features/pet/PetWindowTest.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AdRewardService.h"

using Mood = StandIn::Mood;

namespace {

/// The pet inventory gets another slot after a wait, which an ad shortens.
class PetAdsTest : public PetWindowTest {
protected:
    static int64_t Left() { return AccountDataManager::Instance()->pet_inven_remain_milli; }
    void EnterWaiting() {
        Enter({}, {9001});
        Tap("addItemBtn");
        Wait(0.3);
    }
    void Watch(double seconds) {
        Tap("adRewardBtn");
        Tap("OK");
        WaitFor("Sample advert");
        // The sample ad counts when it is closed after 3.2 seconds but not after 1.
        Wait(seconds);
        Tap("CloseAd");
        Wait(0.3);
    }
    // Both are in milliseconds; the leeway covers the time that passes while the test runs.
    static constexpr double FiveMinutes = 5 * 60'000, Moment = 10'000;
    SamplePhone phone;
};

TEST_F(PetAdsTest, OnlyAFullyWatchedAdShortensTheWait) {
    EnterWaiting();
    const int64_t before = Left();
    ASSERT_GT(before, FiveMinutes);
    Watch(1);
    EXPECT_EQ(Left(), before) << "an ad that is closed early must not count";
    Watch(3.2);
    EXPECT_NEAR(static_cast<double>(before - Left()), FiveMinutes, Moment);
    Picture("pet_ad_watched");
    Tap("adRewardBtn");
    WaitFor("a little later");
    Tap("OK");
}

TEST_F(PetAdsTest, LimitOfAdsPerDayIsExplained) {
    ChangeAnswer(Protocol::REQUEST_ADVERTISEMENT_INFO, [](::User&, const GSObject&, GSObject& reply) {
        // Each entry gets 3 under key 2, which must be enough to make the window report the daily
        // limit.
        for (const GSDataWrapper& each : *reply.GetGSArray("1")) each.GetGSObject()->PutInt("2", 3);
    });
    EnterWaiting();
    AdRewardService::RequestAdvertiseInfo();
    Wait(0.3);
    Tap("adRewardBtn");
    WaitFor("all of today's ads");
}

TEST_F(PetAdsTest, AdCountsAfterTheWindowHasClosed) {
    EnterWaiting();
    const int64_t before = Left();
    Back();
    Wait(0.3);
    // Reports the reward after the window was closed, so crediting it can't depend on the window.
    phone.ads->Say(VideoAdService::Event::Rewarded);
    Wait(0.3);
    EXPECT_NEAR(static_cast<double>(before - Left()), FiveMinutes, Moment);
}

TEST_F(PetAdsTest, MissingAdIsExplainedAndRequestedAgain) {
    phone.ads->mood = Mood::Fails;
    EnterWaiting();
    Picture("pet_ad_missing");
    for (const Mood mood : {Mood::Fails, Mood::Hangs}) {
        // The mood is set before the request, so that the request meets it; a failing and a
        // hanging ad must end in the same message.
        phone.ads->mood = mood;
        AdRewardService::RequestAdvertiseInfo();
        Wait(0.3);
        Tap("adRewardBtn");
        WaitFor("no ad to watch");
        Tap("OK");
        Wait(0.3);
    }
    phone.ads->mood = Mood::Works;
    AdRewardService::RequestAdvertiseInfo();
    Wait(0.3);
    const int64_t before = Left();
    Watch(3.2);
    EXPECT_LT(Left(), before);
}

} // namespace
