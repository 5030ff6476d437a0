#include "engine/Template.h"
#include "features/dungeon/DungeonCommands.h"
#include "features/events/hottime/HotTimeButtonUI.h"
#include "features/events/rewards/AttendanceUI.h"
#include "features/events/rewards/LoginGiftUI.h"
#include "features/events/rewards/RewardSlot.h"
#include "features/items/use/CommonDetailPresenter.h"
#include "game/events/ConnectRewardDataManager.h"
#include "game/events/RestRewardDataManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/data/tables/events/ETCDataManager.h"
#include "ground/data/tables/jobs/CharStatusData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "sample/files/SampleTables.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/events/DiceBoard.h"
#include "sample/server/events/HotTime.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/events/RestPoints.h"
#include "tests/support/FieldTest.h"
#include "user/account/AccountDataManager.h"
#include "user/badges/InducingObject.h"
#include "user/character/UserCharacterData.h"
#include "user/items/UserItemData.h"
#include "user/records/DCharSimpleInfo.h"

using testing::AnyOf, testing::StartsWith;
using W = UIControlType;

class DailyGiftsTest : public FieldTest {
protected:
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
    static bool IsOpen(const UIControlType* type) { return bool(OrvaneUIManager::FindUIControlByUIView(type)); }
    void Await(const UIControlType* type) {
        for (int i = 0; i < 100 && !IsOpen(type); i++) Wait(0.1);
        ASSERT_TRUE(IsOpen(type)) << type->Value;
        Wait(0.5);
    }
    size_t Letters() {
        size_t count = 0;
        OnServer([&](::User& user) { count = user.account->Of<Mailbox>().letters.size(); });
        return count;
    }
};

// Attendance and login gifts

TEST_F(DailyGiftsTest, FirstJoinOfTheDayShowsGiftsOneAfterAnother) {
    Join({.level = 12, .dailyGifts = true, .more = [](::User& user, OwnedCharacter&) {
              RestPoints::Of(user).points = 300;
          }});
    Await(W::GAME_POPUP_ATTENDANCE);
    EXPECT_TRUE(Sees("Check in"));
    EXPECT_FALSE(Sees("Today's attendance reward")) << "it would cover the title";
    picturesShowNotices = true;
    Picture("attendance");
    picturesShowNotices = false;
    EXPECT_FALSE(IsOpen(W::GAME_POPUP_REST_REWARD)) << "it waits until the first window is closed";
    Tap("CloseButton");
    Await(W::GAME_POPUP_REST_REWARD);
    Tap("CloseButton");
    Await(W::DAILY_BONUS_POPUP);
    Picture("daily-bonus");
    Tap("CloseButton");
    Wait(1);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
    EXPECT_EQ(Letters(), 2u);

    OnServer([](::User& user) { EXPECT_FALSE(GrantLoginRewards(user, *Keys({}))) << "only once a day"; });
}

TEST_F(DailyGiftsTest, GiftsDoNotOpenOverTheLoadingScreen) {
    const auto isOpen = [] { return IsOpen(W::GAME_POPUP_PACKAGEAD) || IsOpen(W::GAME_POPUP_ATTENDANCE); };
    Hub().SendJoinGameMap(MakeCharacter({.level = 12, .dailyGifts = true}));
    for (int frames = 0; frames < 900 && !isOpen(); frames++) Step(1.0 / 30);
    EXPECT_TRUE(isOpen());
    EXPECT_FALSE(GameSettingsManager::Instance()->IsDuringMapProcess());
}

TEST_F(DailyGiftsTest, GiftsWaitWhileThePlayerIsInADungeon) {
    Join({.level = 60, .dailyGifts = true, .more = [](::User& user, OwnedCharacter&) {
              RestPoints::Of(user).points = 300;
          }});
    Await(W::GAME_POPUP_ATTENDANCE);
    const auto isGreeted = [] { return IsOpen(W::GAME_POPUP_REST_REWARD) || IsOpen(W::DAILY_BONUS_POPUP); };
    DungeonCommands::Request_EnterMultiDungeon(DungeonCommands::eMultiDungeonEnterType::ENTER,
                                               *DungeonDataManager::Instance()->GetDungeonInfoDataByID(14001));
    Wait(10);
    ASSERT_EQ(CurScene(), GameScene::MultiDungeon);
    EXPECT_FALSE(isGreeted());
    DungeonCommands::ExitMultiDungeon();
    UntilPlaying(101);
    Await(W::GAME_POPUP_REST_REWARD);
}

TEST_F(DailyGiftsTest, GiftsWaitUntilOpenPopupsAreClosed) {
    Hub().SendJoinGameMap(MakeCharacter({.level = 12, .dailyGifts = true}));
    Wait(0.5);
    OrvaneUIManager::YesPopup("Your partner has left you.");
    UntilPlaying(101);
    Wait(3);
    EXPECT_FALSE(IsOpen(W::GAME_POPUP_ATTENDANCE));
    Tap("OK");
    Await(W::GAME_POPUP_ATTENDANCE);
}

TEST_F(DailyGiftsTest, NewDayIsMarkedInTheOpenCalendar) {
    Join({.level = 12, .dailyGifts = true});
    Await(W::GAME_POPUP_ATTENDANCE);
    const auto ticks = [] {
        return std::ranges::count_if(Scene::FindAll<RewardSlot>(), [](const auto& day) {
            return day->Object().Find("alreadyGO")->ActiveInScene();
        });
    };
    EXPECT_EQ(ticks(), 1);
    Push(Protocol::RESULT_USER_DAILY_CALC, Keys({{"1", Account().AttendanceRewardID + 1}}));
    Wait(0.5);
    EXPECT_EQ(ticks(), 2);
    Picture("attendance-second-day");
}

TEST_F(DailyGiftsTest, RemainingGiftsAreShownAfterAReconnect) {
    Join({.level = 12, .dailyGifts = true, .more = [](::User& user, OwnedCharacter&) {
              RestPoints::Of(user).points = 300;
          }});
    Await(W::GAME_POPUP_ATTENDANCE);
    LoseConnection();
    UntilPlaying(101);
    Await(W::GAME_POPUP_REST_REWARD);
    Tap("CloseButton");
    Await(W::DAILY_BONUS_POPUP);
}

TEST_F(DailyGiftsTest, NoGiftOpensWhenALostConnectionClosesTheWindow) {
    Join({.level = 12, .dailyGifts = true});
    Await(W::GAME_POPUP_ATTENDANCE);
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
}

TEST_F(DailyGiftsTest, NoGiftOpensOnTheWayToTheTitle) {
    Join({.level = 12, .dailyGifts = true, .more = [](::User& user, OwnedCharacter&) {
              RestPoints::Of(user).points = 300;
          }});
    Await(W::GAME_POPUP_ATTENDANCE);
    Tap("CloseButton");
    Await(W::GAME_POPUP_REST_REWARD);
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    Net().Execute_ErrorPopup("You have signed in elsewhere.", {}, {}); // as after a refused sign-in
    ASSERT_TRUE(UntilScene(GameScene::Login));
    Wait(1);
    Tap("OK");
    Wait(1);
    EXPECT_FALSE(Masked()) << "no request may be sent without a server";
    EXPECT_FALSE(IsOpen(W::DAILY_BONUS_POPUP));
}

TEST_F(DailyGiftsTest, MailedGiftIsAnnouncedUntilTheMailboxIsOpened) {
    const auto isTold = [this] { return Sees("Today's attendance reward"); };
    for (const bool isRead : {false, true}) {
        const Hero hero{.level = 12, .dailyGifts = true};
        isRead ? JoinFromAnotherAccount(hero) : Join(hero);
        Await(W::GAME_POPUP_ATTENDANCE);
        if (isRead) OrvaneUIManager::OpenUIControl(W::GAME_POPUP_MAIL);
        Wait(0.5);
        if (isRead) Back();
        for (int i = 0; i < 50 && !isTold(); i++) {
            OrvaneUIManager::Instance()->CloseAllUI();
            Wait(0.2);
        }
        EXPECT_EQ(isTold(), !isRead);
    }
}

TEST_F(DailyGiftsTest, NewPlayersFirstDayShowsOneWindow) {
    Join({.dailyGifts = true,
          .more = [](::User& user, OwnedCharacter&) { user.account->Of<LoginRewards>().isNew = true; }});
    Await(W::GAME_POPUP_ATTENDANCE);
    Tap("CloseButton");
    Wait(1);
    EXPECT_FALSE(OrvaneUIManager::Instance()->IsActiveUIItem());
}

TEST_F(DailyGiftsTest, EmptyWindowsCloseAutomatically) {
    Join();
    Wait(3);
    ChangeAnswer(Protocol::REQUEST_LOGIN_EVENT_INFO,
                 [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_EXISTS}; });
    for (const UIControlType* type : {W::GAME_POPUP_ATTENDANCE, W::DAILY_BONUS_POPUP, W::ALLOCATION_EVENT_POPUP}) {
        bool isClosed = false;
        OrvaneUIManager::OpenUIControl(type)->OnClose.Add(nullptr, [&] { isClosed = true; });
        Wait(0.5);
        EXPECT_TRUE(isClosed) << type->Value;
        while (!Popups().empty()) Popup().Close();
    }
}

TEST_F(DailyGiftsTest, ShortAndLongCalendarsShowToday) {
    Join({.dailyGifts = true});
    Await(W::GAME_POPUP_ATTENDANCE);
    const auto window = As<AttendanceUI>(OrvaneUIManager::FindUIControlByUIView(W::GAME_POPUP_ATTENDANCE));
    const LoginBonusData& fifth = *ETCDataManager::Instance()->GetLoginBonusDataByID(5);
    for (const auto type : {AttendanceUI::eAttendanceType::DAY_14, AttendanceUI::eAttendanceType::DAY_7}) {
        window->Show(type, fifth);
        Wait(0.2);
        EXPECT_TRUE(Sees("This month's gifts"));
    }
    Picture("attendance-short");
    window->Show(AttendanceUI::eAttendanceType::DAY_28, *ETCDataManager::Instance()->GetLoginBonusDataByID(26));
    Wait(0.2);
    EXPECT_TRUE(CanTap(Target("27"))) << "today's row is visible";
    Picture("attendance-late");
}

TEST_F(DailyGiftsTest, PlayerStartsTheNextSeason) {
    Join();
    Wait(3);
    OnServer([](::User& user) { user.account->Of<LoginRewards>().seasonDays = 2; });
    OrvaneUIManager::OpenUIControl(W::ALLOCATION_EVENT_POPUP);
    Wait(0.5);
    EXPECT_FALSE(Sees("Next season")) << "the next season begins in a few days";
    Tap("CloseButton");
    Wait(0.3);
    OnServer([](::User& user) { user.account->Of<LoginRewards>().seasonBegan -= 7; }); // started a week earlier
    OrvaneUIManager::OpenUIControl(W::ALLOCATION_EVENT_POPUP);
    Wait(0.5);
    Tap("Next season");
    WaitFor("Move on");
    Tap(Target("Next season").Nth(0));
    Wait(0.5);
    OnServer([](::User& user) { EXPECT_EQ(user.account->Of<LoginRewards>().season, 1); });
}

// Rest

TEST_F(DailyGiftsTest, RestPointsCanBeTakenAsGoldOrExperience) {
    Join({.level = 12, .more = [](::User& user, OwnedCharacter&) { RestPoints::Of(user).points = 700; }});
    Wait(4);
    const auto rest = RestRewardDataManager::Instance();
    if (!IsOpen(W::GAME_POPUP_REST_REWARD)) rest->AutoOpenRestUI();
    Await(W::GAME_POPUP_REST_REWARD);
    Picture("rest");
    const int gold = Own().Gold(), worth = rest->GetElly();
    EXPECT_GT(worth, 0);
    Tap(Target("Claim"));
    Wait(0.5);
    EXPECT_EQ(Own().Gold(), gold + worth);
    EXPECT_EQ(std::pair(int{rest->Rest_Point}, int{rest->Rest_Day_Limit}), std::pair(200, 500));
    EXPECT_FALSE(IsOpen(W::GAME_POPUP_REST_REWARD));
    EXPECT_FALSE(rest->AutoOpenRestUI()) << "the daily limit was reached";
    OnServer([&](::User& user) {
        EXPECT_EQ(PlayedBy(user).gold, Own().Gold());
        RestPoints::Of(user).takenToday = 0;
    });

    rest->Rest_Day_Limit = 0;
    rest->AutoOpenRestUI();
    Wait(0.3);
    const int exp = Own().EXP(), gain = rest->GetExp();
    Tap("item2Btn");
    Tap("Claim");
    Wait(0.5);
    EXPECT_EQ(Own().EXP(), exp + gain);
    OnServer([&](::User& user) {
        EXPECT_EQ(PlayedBy(user).exp, Own().EXP());
        RestPoints::Of(user).takenToday = 0;
        RestPoints::Of(user).points = rest->Rest_Point = 500;
        for (const CharStatusData& row : SampleTable<&CharStatusData::job>().All(PlayedBy(user).job))
            if (row.level == 13) PlayedBy(user).exp = row.exppoint - 1;
    });

    rest->Rest_Day_Limit = 0;
    rest->AutoOpenRestUI();
    Wait(0.3);
    Tap("item2Btn");
    Tap("Claim");
    Wait(0.5);
    EXPECT_EQ(Own().Level(), 13);
}

// Hot time

TEST_F(DailyGiftsTest, HotTimeIsFreeOnceAndCanBeExtendedThreeTimes) {
    constexpr int sandglass = 3422;
    Join({.items = {{sandglass, 1}},
          .more = [](::User& user, OwnedCharacter&) { Belongings::Of(user).freeDia = 1000; }});
    Wait(4);
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_FIELD_HOT_TIME);
    WaitFor("Hot time");
    Wait(0.5);
    EXPECT_EQ(Read("leftTime"), "30:00") << "the duration of the free hot time";
    Picture("hot-time");
    Tap("Start");
    Wait(0.5);
    EXPECT_THAT(Read("leftTime"), StartsWith("29:"));
    const int64_t dia = Account().Dia();
    int64_t spent = 0;
    for (const int price : {20, 30, 40}) {
        Tap("m_chargeBtn");
        WaitFor("Buy 15");
        Wait(0.2);
        Tap("OK");
        Wait(0.5);
        while (TryTap("OK")) {}
        spent += price;
        EXPECT_EQ(Account().Dia(), dia - spent);
    }
    EXPECT_FALSE(CanTap("m_chargeBtn")) << "the daily limit was reached";
    EXPECT_THAT(Read("leftTime"), StartsWith("1:14:"));
    Picture("hot-time-runs");
    Tap("CloseButton");
    Wait(0.3);

    CommonDetailPresenter::UseConsumableItem(Own().CharItemInfo.GetUserItem(sandglass));
    Wait(0.5);
    Tap("OK");
    Wait(0.2);
    OnServer([](::User& user) {
        EXPECT_GT(HotTime::Of(user).Left(user.world), 88 * 60'000);
        EXPECT_EQ(WithHotTime(user, 100, BasisType::DEFINE_HOTTIME_GET_EXP_RATE), 150);
    });
    TakePortal(1);
    Wait(0.5);
    EXPECT_GT(Account().hot_left_time, 88 * 60) << "it continues after a map change";

    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_FIELD_HOT_TIME);
    Wait(0.5);
    Account().StartHotTime(2000);
    WaitFor(262311);
    EXPECT_EQ(Read("leftTime"), "0:00");
}

// Dice board

TEST_F(DailyGiftsTest, DiceAreThrownForPlayTimeOrDiamonds) {
    Join({.more = [](::User& user, OwnedCharacter&) {
        Belongings::Of(user).freeDia = 100;
        DiceBoard& board = DiceBoard::Of(user);
        board.connected = 1800 * 1000LL;
        board.pos = 17;
        board.next = 4;
    }});
    Wait(4);
    EXPECT_TRUE(InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::CONNECTREWARD));
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_CONNECT_REWARD);
    WaitFor("Play-time rewards");
    Wait(0.7);
    Picture("dice");
    Tap("DiceStartButton");
    Wait(0.7);
    Picture("dice-rolls");
    const auto& throws = Watch(Protocol::RESULT_GET_CONNECT_REWARD);
    EXPECT_FALSE(CanTap("DiceStartButton"));
    Wait(4);
    const auto& board = *ConnectRewardDataManager::Instance();
    EXPECT_EQ(std::tuple(*board.Connect_Pos, *board.Connect_Cycle_Cnt, board.Free_Dice_Cnt()), std::tuple(1, 1, 1));
    EXPECT_EQ(Letters(), 2u) << "one for a cell, one for a lap";
    EXPECT_TRUE(Sees("Free throw in 30 min"));
    Tap("FinishReward_Small_Button");
    Wait(0.3);
    EXPECT_TRUE(Sees("Lap 5"));
    Picture("dice-laps");
    Tap("FinishReward_Big_Button");
    Wait(0.3);
    EXPECT_FALSE(Sees("Lap 5"));

    const int64_t dia = Account().Dia();
    Tap("DiceStartButton_ByCash");
    WaitFor("Throw for diamonds");
    Wait(0.3);
    Picture("dice-question");
    Tap("OK");
    Wait(5);
    EXPECT_EQ(throws.size(), 1u);
    EXPECT_EQ(Account().Dia(), dia - 10);
    EXPECT_EQ(board.GetPrice(), 15);
    Picture("dice-landed");
}

TEST_F(DailyGiftsTest, NewDayReloadsTheDiceBoardAfterTheCurrentMove) {
    Join({.more = [](::User& user, OwnedCharacter&) {
        DiceBoard::Of(user).connected = 1800 * 1000LL;
        DiceBoard::Of(user).next = 4;
    }});
    Wait(4);
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_CONNECT_REWARD);
    WaitFor("Play-time rewards");
    Wait(0.7);
    const auto& asked = Watch(Protocol::REQUEST_GET_CONNECT_INFO);
    Tap("DiceStartButton");
    Wait(1.5);
    OnServer([](::User& user) { DiceBoard::Of(user).freeUsed = 0; });
    DayResetAction()();
    Wait(0.1);
    EXPECT_TRUE(asked.empty()) << "the piece is still moving";
    Wait(3);
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_EQ(ConnectRewardDataManager::Instance()->Free_Dice_Cnt(), 0);
    EXPECT_EQ(ConnectRewardDataManager::Instance()->Connect_Pos, 4);
}

TEST_F(DailyGiftsTest, DiceBoardOpensWithAWrongNumberOfLaps) {
    Join();
    Wait(4);
    ChangeAnswer(Protocol::REQUEST_GET_CONNECT_INFO, [](auto&, auto&, GSObject& reply) { reply.PutInt("5", -1); });
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_CONNECT_REWARD);
    WaitFor("Play-time rewards");
    Wait(0.7);
}

TEST_F(DailyGiftsTest, EditionCanHideDiamondButtons) {
    Join();
    Wait(4);
    const auto hidden = Json::Parse(R"({"connectRewardUISetting": {"showPremiumButton": false},
        "bingoPopupSetting": {"showDiaButton": false}, "monsterBookSetting": {"showPremiums": false}})");
    FromJson(*CustomConfig::OrvaneUISettings(), hidden, "settings");
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_CONNECT_REWARD);
    Wait(0.7);
    EXPECT_FALSE(CanTap("DiceStartButton_ByCash"));
    Tap("CloseButton");
    Wait(0.2);
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_BINGO);
    Wait(0.5);
    Tap(Target("scrollArea/CommonSlotUI").Nth(0));
    Wait(0.3);
    EXPECT_FALSE(CanTap("forceBtn"));
    OrvaneUIManager::Instance()->CloseAllUIWithoutException();
    Wait(0.1);
    OrvaneUIManager::OpenUIControl(W::GAME_POPUP_MONSTER_BOOK);
    Wait(0.5);
    Tap("Green Slime");
    Wait(0.5);
    EXPECT_FALSE(CanTap("CashButton"));
    EXPECT_TRUE(CanTap("RegistButton"));
}

// Parts of the UI that nothing opens at present must still work.

TEST_F(DailyGiftsTest, HotTimeButtonCountsDown) {
    Join();
    Wait(4);
    const auto button = Instantiate(BundlePatchManager::Instance()->ResourcesLoad<SceneObject>(
                                        AssetBundleSubName::PublicUi::BundleNames(), "HotTimeButtonUI", false),
                                    OrvaneUIManager::Instance()->uiRoot)->Get<HotTimeButtonUI>();
    button->Init();
    Account().StartHotTime(3000);
    button->AwakeHotTimeTimer();
    Wait(1.3);
    EXPECT_THAT(Read("hotTimeRemainTMash"), AnyOf("0:01", "0:02"));
    Wait(4.5);
    EXPECT_FALSE(Sees("00:0")) << "the countdown is over";
}

TEST_F(DailyGiftsTest, FirstVisitToATownGivesGifts) {
    Join({.firstVisits = true});
    Await(W::FIRST_VISIT_REWARD_UI);
    EXPECT_TRUE(Sees("Brookfield gives you"));
    Picture("first-visit");
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(3411), 3);
    EXPECT_EQ(Own().hp_potion, 10) << "5 more than at the start";
    Tap("OK");
    Wait(0.3);
    EXPECT_FALSE(IsOpen(W::FIRST_VISIT_REWARD_UI));
}
