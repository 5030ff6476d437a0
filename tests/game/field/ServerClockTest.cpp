#include "game/world/GameSettingsManager.h"
#include "ground/core/time/ServerTime.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"

using testing::ElementsAre, testing::IsEmpty, testing::SizeIs;

class ServerClockTest : public OnlineTest {
protected:
    static MultiGameManager& Hub() { return *MultiGameManager::Instance(); }
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
    void StartDay(int secondsLeft) {
        Account().free_left_time = secondsLeft;
        Net().OnLoadUserInfo();
    }
    void Pass(double seconds) {
        Frame(seconds);
        Frame();
        Frame();
    }
};

TEST_F(ServerClockTest, ServerTimeContinuesAtAnyGameSpeed) {
    SetServerDayTime(0, 9);
    EXPECT_EQ(ServerTime(), DateTime::Now());
    SetServerDayTime(1000, -5);
    Clock::SetScale(0);
    Frame(4);
    EXPECT_EQ(ServerTime(), DateTime(1970, 1, 1, 9, 0, 5));
    EXPECT_EQ(GetTimeZoneOffset(), -5);
    EndAccount();
    EXPECT_EQ(ServerTime(), DateTime::Now());
}

TEST_F(ServerClockTest, OnlyOneMapRequestAtATime) {
    auto& channel = Hub().channelInfo;
    channel.SetInfo(4, 2, 77);
    EXPECT_TRUE(channel.OnRequest());
    EXPECT_FALSE(channel.OnRequest());
    EXPECT_EQ(channel.roomID, -1);
    channel.OnResponse(false);
    EXPECT_EQ(std::tuple(channel.roomID, channel.channelID, channel.seedNum), std::tuple(4, 2, 77));
    EXPECT_FALSE(channel.isWaitingMapLoad);

    EXPECT_TRUE(channel.OnRequest());
    channel.OnResponse(true, 3'000'000'001); // still exact to the millisecond after five weeks
    Clock::Advance(2);
    EXPECT_NEAR(channel.realTimeSinceStartup(), 3'000'002.001, 1e-4);
    EXPECT_TRUE(channel.isWaitingMapLoad);
}

TEST_F(ServerClockTest, EachDayEndsOnceAndTheClientResetsItsOwnCounts) {
    int days = 0;
    DayResetAction().Add(nullptr, [&] { days++; });
    Account().SetDailyMissionSubCnt(2);
    StartDay(10);
    StartDay(100);
    Pass(99);
    EXPECT_EQ(days, 0);
    Pass(2);
    Pass(59);
    EXPECT_EQ(days, 1);
    EXPECT_EQ(Account().DailyMissionSubCnt(), 2);
    Pass(2);
    EXPECT_EQ(Account().DailyMissionSubCnt(), 0);

    Pass(86400 - 60);
    EXPECT_EQ(days, 2);
    Protocol::RESULT_USER_DAILY_CALC->Receive(Keys({{"2", true}}), ResultCode::SUCCESS);
    Account().SetDailyMissionSubCnt(1);
    Pass(120);
    EXPECT_EQ(Account().DailyMissionSubCnt(), 1) << "already reset by the server";

    Pass(86400 - 120 - 60);
    Protocol::RESULT_USER_DAILY_CALC->Receive(Keys({{"2", true}}), ResultCode::SUCCESS);
    Account().SetDailyMissionSubCnt(1);
    Pass(60 + 120);
    EXPECT_EQ(days, 3);
    EXPECT_EQ(Account().DailyMissionSubCnt(), 1) << "the server's day ended a minute before the client's";

    Pass(86400 - 120);
    EXPECT_EQ(days, 4);
    SwitchScene(GameScene::House);
    Pass(120);
    EXPECT_EQ(Account().DailyMissionSubCnt(), 1) << "a scene change cancels the reset";
}

TEST_F(ServerClockTest, DueJobsRunInOrderOnePerTick) {
    const auto add = [this](std::string name, int second, std::function<void()> more = [] {}) {
        const DateTime due = DateTime::Now().AddSeconds(second);
        Hub().AddCharacterTimerJob({name, due, [=, this] {
                                        heard.push_back(name);
                                        more();
                                    }});
    };
    const auto tick = [this] {
        for (int i = 0; i < 31; i++) Frame(0.1);
        return Heard();
    };
    ExpectError("broken");
    add("later", 1000);
    add("b", -1, [] { throw std::runtime_error("broken"); });
    add("c", -1);
    add("a", -2, [] { Hub().RemoveCharacterTimerJob("a"); });
    EXPECT_THAT(tick(), IsEmpty());
    Hub().doDataMonitoring = true;
    for (const char* name : {"a", "b", "c"}) EXPECT_THAT(tick(), ElementsAre(name));
    EXPECT_THAT(tick(), IsEmpty());
}

class PongTest : public FieldTest {};

TEST_F(PongTest, EachReplyAllowsTheNextPing) {
    Join();
    const auto& pings = Watch(Protocol::REQUEST_PING);
    for (int second = 0; second < 100; second += 2) Step(2);
    EXPECT_THAT(pings, SizeIs(3));
    EXPECT_THAT(Popups(), IsEmpty());
}

class NewDayTest : public FieldTest {};

TEST_F(NewDayTest, MidnightOnTheServerResetsTheDaysCounts) {
    Join();
    const auto account = AccountDataManager::Instance();
    account->hot_pay_cnt = 2;
    account->SetDailyMissionDailyCnt(3);
    Own().SetMultiDungeonTicket(0);
    const double left = (ServerTime().Date().AddDays(1) - ServerTime()).TotalSeconds();
    Step(left - 5);
    Wait(1);
    EXPECT_EQ(account->DailyMissionDailyCnt(), 3);
    EXPECT_EQ(Own().MultiDungeonTicket(), 0);
    Wait(6);
    EXPECT_EQ(account->DailyMissionDailyCnt(), 0);
    EXPECT_EQ(account->hot_pay_cnt, 0);
    EXPECT_GT(Own().MultiDungeonTicket(), 0);
}

TEST_F(NewDayTest, PendingAttendanceIsShownOnlyAfterTheNextMapChange) {
    Join();
    const auto& after = GameSettingsManager::Instance()->OnProcessAfterMapChangeComplete;
    const size_t others = after.Count();
    Push(Protocol::RESULT_USER_DAILY_CALC, Keys({{"1", 0}}));
    EXPECT_EQ(after.Count(), others);
    Push(Protocol::RESULT_USER_DAILY_CALC, Keys({{"1", 3}}));
    Push(Protocol::RESULT_USER_DAILY_CALC, Keys({{"1", 3}}));
    EXPECT_EQ(after.Count(), others + 1);
    EXPECT_EQ(AccountDataManager::Instance()->AttendanceRewardID, 3);
    Push(Protocol::RESULT_USER_DAILY_CALC, Keys({}));
    EXPECT_TRUE(AccountDataManager::Instance()->isCheckAttendanceReward);
    TakePortal(1);
    EXPECT_EQ(after.Count(), others);
}
