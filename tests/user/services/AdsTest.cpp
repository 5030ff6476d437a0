#include "features/pet/window/PetServices.h"
#include "game/director/BattleDisplay.h"
#include "ground/core/time/ServerTime.h"
#include "sample/server/events/HotTime.h"
#include "tests/user/services/PhoneTest.h"
#include "user/account/AccountDataManager.h"
#include "user/account/AdRewardService.h"
#include "user/character/UserCharacterData.h"
#include "user/requests/Window_Item_Inventory.h"
#include "user/services/AdSdkSettingSelector.h"
#include "user/services/VideoAdvertiseController.h"

#include <thread>

using testing::MatchesRegex;

using Event = VideoAdService::Event;
using Mood = StandIn::Mood;

class AdsTest : public PhoneTest {
protected:
    static constexpr AdRewardType HotTimeAd = AdRewardType::CHARGE_HOT_TIME, BagAd = AdRewardType::EXPAND_ITEM_INVEN;

    /// Joins with a player who has already used the free hot time.
    void Enter() {
        Join({.level = 10, .more = [](::User& user, OwnedCharacter&) { HotTime::Of(user).isFree = false; }});
        Wait(0.2);
    }
    void Watch(double seconds) {
        Tap("OK");
        WaitFor("Sample advert");
        Wait(seconds);
        Tap("CloseAd");
        Wait(0.3);
    }
    static int HotSeconds() {
        return static_cast<int>(AccountDataManager::Instance()->hotTimeEndTime - Clock::RealTime());
    }
};

TEST_F(AdsTest, AdWatchedToItsEndStartsAHotTime) {
    Enter();
    OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_FIELD_HOT_TIME);
    Wait(0.5);
    Picture("hot_time_ad");
    Tap("m_adRewardBtn");
    WaitFor("10 min");
    Tap("OK");
    WaitFor("Sample advert");
    Wait(1);
    Picture("sample_ad", {"FieldHotTimeUI"});
    Tap("CloseAd");
    Wait(0.3);
    EXPECT_LE(HotSeconds(), 0) << "no reward, as the ad was closed early";

    Tap("m_adRewardBtn");
    Watch(3.2);
    EXPECT_NEAR(HotSeconds(), 600, 5);
    EXPECT_EQ(BattleDisplay::Instance()->bd_OnScreenAlert.Playing(), BattleDisplay::eScreenAlertType::HOTTIME);
    Tap("OK"); // confirms that the hot time has started
    EXPECT_TRUE(AdRewardService::RemainCoolTime(HotTimeAd));
    EXPECT_EQ(AdRewardService::GetStatus(HotTimeAd).showCount, 1);
    Tap("m_adRewardBtn");
    WaitFor("no ad to watch");
    Tap("OK");
    Clock::Hold(Clock::UtcMilliseconds() - 24 * 3'600'000, 0); // the player changes the phone's date
    Frame(30 * 60 + 2);
    EXPECT_TRUE(AdRewardService::IsPossibleReward(HotTimeAd));
}

TEST_F(AdsTest, AdShortensTheWaitForABagSlotThreeTimesADay) {
    Enter();
    Own().SetGold(100'000);
    OnServer([](::User& user) { PlayedBy(user).gold = 100'000; });
    Window_Item_Inventory::Open(true, 0, true);
    Wait(1);
    Tap("expansionButton");
    Wait(0.5);
    const int64_t wait = Own().inven_remain_milli;
    ASSERT_GT(wait, 10 * 60'000);
    Tap("adRewardButton");
    Watch(3.2);
    EXPECT_NEAR(static_cast<double>(wait - Own().inven_remain_milli), 5 * 60'000, 6000);
    Picture("bag_ad_watched");
    Tap("adRewardButton");
    WaitFor("a little later");
    Tap("OK");

    for (int i = 0; i < 2; i++) {
        Frame(10 * 60 + 2);
        Tap("adRewardButton");
        Watch(3.2);
    }
    Frame(10 * 60 + 2);
    EXPECT_TRUE(AdRewardService::ExceedDailyQuota(BagAd));
    EXPECT_FALSE(AdRewardService::IsPossibleReward(BagAd));
    EXPECT_FALSE(AdRewardService::ExceedDailyQuota(HotTimeAd));
    DayResetAction()();
    EXPECT_TRUE(AdRewardService::IsPossibleReward(BagAd));
}

TEST_F(AdsTest, AdShortensTheWaitForAPetSlot) {
    Enter();
    Tap("Pets");
    Wait(1);
    Tap("addItemBtn");
    Wait(0.5);
    const float wait = PetServices::SecondsToFreeExpansion();
    ASSERT_GT(wait, 10 * 60);
    Tap("adRewardBtn");
    Watch(3.2);
    EXPECT_NEAR(wait - PetServices::SecondsToFreeExpansion(), 5 * 60, 6);
    Tap("adRewardBtn");
    WaitFor("a little later");
    Picture("pets_ad_watched");
}

TEST_F(AdsTest, StopsAfterThreeFailedLoads) {
    phone.ads->mood = Mood::Fails;
    Enter();
    EXPECT_EQ(phone.ads->requests.size(), 3u);
    EXPECT_FALSE(AdRewardService::Show());
    phone.ads->mood = Mood::Works;
    AdRewardService::RequestAdvertiseInfo();
    Wait(0.2);
    EXPECT_TRUE(AdRewardService::IsPossibleReward(HotTimeAd));
    const auto& request = phone.ads->requests.back();
    EXPECT_EQ(request.testDevice, AdSdkSettingSelector::GetTestDeviceId());
    EXPECT_THAT(request.testDevice, MatchesRegex("[0-9A-F]{32}"));
    EXPECT_EQ(AdSdkSettingSelector::Md5Sum("a"), "0cc175b9c0f1b6a831c399e269772661");
}

TEST_F(AdsTest, EventsFromOtherThreadsAndInvalidRepliesAreHarmless) {
    Enter();
    int rewarded = 0;
    AdRewardService::SetEventHandler([&] { rewarded++; }, {});
    std::thread([this] {
        phone.ads->Say(Event::Rewarded);
        phone.ads->Say(Event::Closed);
    }).join();
    EXPECT_EQ(rewarded, 0);
    Wait(0.1);
    EXPECT_EQ(rewarded, 1);

    const auto claim = [this] {
        std::shared_ptr<AdRewardResultArgs> result;
        AdRewardService::RequestReward(HotTimeAd).Then(nullptr, [&](const auto& got) { result = got; });
        Wait(0.2);
        return result;
    };
    ExpectError("GS_OBJECT");
    ChangeAnswer(Protocol::REQUEST_ADVERTISEMENT_REWARD,
                 [](auto&, auto&, GSObject& reply) { reply.PutString("1", "no record"); });
    EXPECT_TRUE(std::dynamic_pointer_cast<AdRewardErrorArgs>(claim()));
    ChangeAnswer(Protocol::REQUEST_ADVERTISEMENT_REWARD,
                 [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; });
    Frame(31 * 60); // the server has counted the ad, although its reply was broken
    const int count = AdRewardService::GetStatus(HotTimeAd).showCount;
    const auto refused = std::dynamic_pointer_cast<AdRewardErrorArgs>(claim());
    ASSERT_TRUE(refused);
    EXPECT_EQ(refused->resultCode, ResultCode::NOT_EXISTS);
    EXPECT_EQ(AdRewardService::GetStatus(HotTimeAd).showCount, count);
}

TEST(RetryStrategy, SuccessResetsTheCount) {
    RetryStrategy retry(3);
    EXPECT_TRUE(retry.FailedToLoad() && retry.FailedToLoad());
    retry.Loaded();
    EXPECT_TRUE(retry.FailedToLoad() && retry.FailedToLoad());
    EXPECT_FALSE(retry.FailedToLoad());
}
