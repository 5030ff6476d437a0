#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/local/LocalGameCommands.h"
#include "game/dungeon/PlayerLocalGameData.h"
#include "game/events/RestRewardDataManager.h"
#include "game/friends/FriendManager.h"
#include "game/quest/QuestCommands.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/dungeon/PartyTickets.h"
#include "sample/server/dungeon/ResourceDungeons.h"
#include "sample/server/events/DiceBoard.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/events/RestPoints.h"
#include "sample/server/events/ServerDay.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/shop/Packages.h"
#include "sample/server/shop/ProductLimits.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/account/DailyTradeInfo.h"
#include "user/badges/InducingObject.h"
#include "user/house/AccountHouseInfo.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

using W = UIControlType;

class MidnightTest : public FieldTest {
protected:
    using FieldTest::FieldTest;
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
    void PassMidnight() {
        const DateTime now = ServerTime();
        Step((now.Date().AddDays(1) - now).TotalSeconds() - 5);
        Wait(8);
    }
    void Open(const UIControlType* window) {
        OrvaneUIManager::OpenUIControl(window);
        Wait(1);
    }
    void Close() {
        OrvaneUIManager::Instance()->CloseAllUI();
        Wait(0.5);
    }
};

TEST_F(MidnightTest, OpenWindowsShowTheNewDay) {
    Join(Veteran());
    Wait(4);
    for (const auto set : {&AccountDataManager::SetIsGetAllClearReward, &AccountDataManager::SetDailyMissionDailyCnt,
                           &AccountDataManager::SetDailyMissionSubCnt, &AccountDataManager::SetDailyMissionMultCnt,
                           &AccountDataManager::SetDailyMissionCollectCnt})
        (Account().*set)(-1);
    DailyTradeInfo& trades = Account().DailyTradeCount();
    trades.DecreaseCount();
    Open(W::GAME_POPUP_DAILYMISSION);
    EXPECT_TRUE(Sees("3/3"));
    PassMidnight();
    EXPECT_TRUE(Sees("0/3"));
    EXPECT_FALSE(Sees("3/3"));
    Picture("midnight-missions");
    EXPECT_EQ(trades.Count, trades.MaxTradeCount);
    Close();

    OnServer([](::User& user) { ResourceDungeons::Of(user).exp.left = ResourceDungeons::Of(user).elly.left = 0; });
    LocalGameCommands::RequestLocalGame_Resource({}, true);
    Open(W::WINDOW_EXP_DUNGEON);
    EXPECT_FALSE(CanTap("Start"));
    PassMidnight();
    EXPECT_TRUE(CanTap("Start"));
    Picture("midnight-experience");
    Close();

    OnServer([](::User& user) { DiceBoard::Of(user).freeUsed = 2; });
    Open(W::GAME_POPUP_CONNECT_REWARD);
    const std::string throws = Read("freeThrows");
    PassMidnight();
    EXPECT_NE(Read("freeThrows"), throws);
    Picture("midnight-dice");
    Close();

    const auto rest = RestRewardDataManager::Instance();
    rest->Rest_Point = 700;
    rest->Rest_Day_Limit = static_cast<int16_t>(rest->GetTodayRestPointMax());
    Open(W::GAME_POPUP_REST_REWARD);
    EXPECT_FALSE(CanTap("Claim"));
    PassMidnight();
    EXPECT_TRUE(CanTap("Claim"));
}

/// An older edition, in which the trials change at midnight. In the newest one, they change at another time.
struct OlderMidnightTest : MidnightTest {
    OlderMidnightTest() : MidnightTest(Start{.edition = ProjectType::Tessary_ENG}) {}
};

TEST_F(OlderMidnightTest, TrialsWindowKeepsTheSelectionAndShowsWhenItReopens) {
    Join(Veteran());
    Wait(4);
    Open(W::WINDOW_DAY_DUNGEON);
    const int day = OwnLocalGames->day.dayType;
    EXPECT_TRUE(CanTap("Start"));
    PassMidnight();
    EXPECT_EQ(OwnLocalGames->day.dayType, day % 7 + 1);
    EXPECT_FALSE(CanTap("Start"));
    EXPECT_TRUE(Sees("Opens on"));
    Picture("midnight-trials");
}

TEST_F(MidnightTest, PartyDungeonTicketPricesStartOverEachDay) {
    Join(Veteran());
    Wait(1);
    const auto buy = [&] {
        OnServer([](::User& user) { PartyTickets::Of(user).party = 0; });
        Own().SetMultiDungeonTicket(0);
        const int dia = Account().Dia();
        DungeonCommands::ResetDungeonTicket();
        Wait(0.5);
        EXPECT_GT(Own().MultiDungeonTicket(), 0);
        return dia - Account().Dia();
    };
    const int first = buy();
    EXPECT_GT(buy(), first);
    PassMidnight();
    EXPECT_EQ(buy(), first);
}

/// The server's message and the client's own midnight may come in any order, within milliseconds.
TEST_F(MidnightTest, EntriesUsedJustAfterMidnightStayUsed) {
    Join();
    PassMidnight();
    const int full = Own().MultiDungeonTicket();
    Own().SetMultiDungeonTicket(static_cast<uint8_t>(full - 1));
    Account().SetDailyMissionSubCnt(1);
    for (int minute = 0; minute < 6; minute++) Step(60);
    Wait(1);
    EXPECT_EQ(Own().MultiDungeonTicket(), full - 1);
    EXPECT_EQ(Account().DailyMissionSubCnt(), 1);
}

TEST_F(MidnightTest, LongSleepResetsTheDayOnlyOnce) {
    Join();
    int days = 0;
    DayResetAction().Add(nullptr, [&] { days++; });
    PassMidnight();
    EXPECT_EQ(days, 1);
    Step(2.5 * 86400); // the phone is asleep
    Wait(1);
    EXPECT_EQ(days, 2) << "the reset runs only once for several days";
    PassMidnight();
    EXPECT_EQ(days, 3) << "the next reset comes at the usual time";
}

TEST_F(MidnightTest, LikesAreRefilledEachWeek) {
    Join();
    for (int day = 0; day < 7; day++) {
        Account().AccountHouse->how_much_use_like = 5;
        PassMidnight();
        const bool isMonday = ServerTime().DayOfWeek() == DayOfWeek::Monday;
        EXPECT_EQ(Account().AccountHouse->how_much_use_like, isMonday ? 0 : 5) << day;
    }
}

TEST_F(MidnightTest, MidnightGiftsSetTheMailBadge) {
    Join();
    OnServer([](::User& user) { user.account->Of<LoginRewards>().isPaused = false; });
    InducingObject::StopInducing(E_SHORTCUT_ORDER_TYPE::MAIL);
    PassMidnight();
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::MAIL));
    OnServer([](::User& user) { user.account->Of<Mailbox>().letters.clear(); });
    Open(W::GAME_POPUP_MAIL);
    EXPECT_TRUE(Sees("No letters."));
    PassMidnight();
    EXPECT_FALSE(Sees("No letters."));
}

TEST_F(MidnightTest, PlayTimeSinceMidnightCountsForTheNextThrow) {
    Join();
    PassMidnight();
    Step(1800);
    Open(W::GAME_POPUP_CONNECT_REWARD);
    EXPECT_TRUE(CanTap("Throw"));
}

TEST_F(MidnightTest, ReturningPlayerGetsTodaysGoodsAndKeepsCounts) {
    Join();
    const int cid = Own().CID;
    OnServer([](::User& user) {
        OwnedPackages::Of(user).days = 1;
        OwnedPackages::Of(user).lastDay = 3;
    });
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    Frame(5 * 86400); // the next week has begun
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(101);
    EXPECT_TRUE(Account().canRecieveDailyGoods);

    constexpr int16_t oreBasket = 5;
    OnServer([](::User& user) { ProductLimits::Used(user, E_LIMIT_TYPE::GUILD, oreBasket, DAY_TYPE::WEEK) = 5; });
    const auto bought = [&] {
        int count = 0;
        Account().AccountLimitInfo().GetGuildLimitInfo([&](const auto& counts) { count = counts.at(oreBasket); });
        Wait(0.2);
        return count;
    };
    EXPECT_EQ(bought(), 5);
    PassMidnight();
    EXPECT_EQ(bought(), 5) << "the week hasn't changed";
}

TEST_F(MidnightTest, MidnightDuringCharacterSelectionStillGivesDailyGifts) {
    Join({.dailyGifts = true});
    const DCharSimpleInfo hero = Listed(Own().CID);
    QuestCommands::Send_REQUEST_GOTO_CHAR_LIST([](auto&&...) {});
    Step(0);
    SwitchScene(GameScene::Lobby);
    GameSettingsManager::Instance()->DeleteGameWorld(true);
    PassMidnight();
    Hub().SendJoinGameMap(hero);
    UntilPlaying(101);
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<LoginRewards>().day, ServerDay(user.world)); });
}

} // namespace
