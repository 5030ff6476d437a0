#include "engine/Clock.h"
#include "engine/device/Preferences.h"
#include "game/character/player/CharacterManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/net/NetworkManager.h"
#include "tests/support/OnlineTest.h"
#include "tests/user/account/Wire.h"
#include "user/account/AccountDataManager.h"
#include "user/account/DServerInfo.h"
#include "user/account/DailyTradeInfo.h"
#include "user/account/GroupPurcaseInfo.h"
#include "user/badges/InducingObject.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/saved/BookMarkData.h"
#include "user/saved/PlayerPrefsManager.h"

using testing::ElementsAre, testing::FieldsAre, testing::HasSubstr, testing::IsEmpty, testing::Not, testing::Pair;
using enum E_SHORTCUT_ORDER_TYPE;

class AccountTest : public SampleWorld {
protected:
    const ::Ref<AccountDataManager> account = AccountDataManager::Instance();
};

TEST_F(AccountTest, CharacterListEntryIsReadByKey) {
    const DCharSimpleInfo c(*Keys(
        {{"1", 11}, {"2", Str("Ann")}, {"3", U8{3}}, {"4", U8{2}}, {"5", I16{5}}, {"6", 6}, {"7", 102}, {"8", U8{8}},
         {"9", U8{9}}, {"a", U8{10}}, {"b", I16{21}}, {"k", U8{22}}, {"c", I16{23}}, {"l", U8{24}}, {"d", 0x10031},
         {"e", 0x20032}, {"f", 0x30033}, {"g", 0x40034}, {"w", 0x50035}, {"h", I16{61}}, {"j", I16{63}},
         {"z", I64{70}}, {"gi", 80}, {"gn", Str("Oak")}, {"je", 1}, {"wd", I64{7'230'000}}}));
    EXPECT_EQ(c.ToString(), " cid:11 name:Ann job:3 gender:2 level:5 exp:6 map_index:102 face:8 hair:9 hair_color:10"
                            " weapon:21 secondary weapon:23 c_helmet:49 c_bag:50 c_armor:51 c_pants:52"
                            " equip_pet_0:61 equip_pet_2:63 insert_dt:70");
    EXPECT_THAT(std::tuple(c.primary_weapon_grind, c.secondary_weapon_grind, c.c_weapon, c.m_nCostume_Weapon_Color,
                           c.m_nCostume_Cape_Color, c.guild_id, c.guild_name, c.job_exp, c.m_nFaceCode()),
                FieldsAre(22, 24, 53, 5, 2, 80, "Oak", 1, 6));
    EXPECT_EQ(c.m_strWaitingTime_Hour() + ":" + c.m_strWaitingTime_Minute(), "2:01");
}

TEST_F(AccountTest, DailyPurchasesResetAtMidnight) {
    DailyTradeInfo& trades = account->DailyTradeCount();
    trades.Init(1'000'000);
    ASSERT_GT(trades.MaxTradeCount, 0);
    EXPECT_EQ(trades.GetLeftTimeString(), "Resets in 12 h");
    Frame(11 * 3600);
    EXPECT_FALSE(trades.CanBuyProduct());
    for (const int hours : {2, 24}) {
        trades.DecreaseCount();
        Frame(hours * 3600);
        EXPECT_EQ(trades.Count, trades.MaxTradeCount);
    }
}

TEST_F(AccountTest, MidnightTimerThatFiresEarlyResetsOnlyOnce) {
    NetworkManager::Instance();
    Frame(); // starting the NetworkManager clears the account
    SetServerDayTime(Clock::UtcMilliseconds(), 0);
    account->DailyTradeCount().Init(1'000'000);
    const DateTime now = ServerTime();
    Frame((now.Date().AddDays(1) - now).TotalSeconds() - 5e-6); // 5 µs before midnight: the timer already fires
    Frame(2);
    EXPECT_TRUE(account->DailyTradeCount().CanBuyProduct());
}

TEST_F(AccountTest, GroupPurchaseBadgeIsShownOnlyDuringASeason) {
    const auto season = [&](bool isValid, int seconds) {
        account->groupPurcaseInfo =
            std::make_shared<GroupPurcaseInfo>(isValid, 1, DateTime::UtcNow().AddSeconds(seconds));
        return InducingObject::IsNowInducing(GROUP_PURCHASE);
    };
    EXPECT_THAT((std::vector{season(true, 5), season(false, 5), season(true, 5), season(true, -5), season(true, 20)}),
                ElementsAre(true, false, true, false, true));
    Frame(10);
    EXPECT_TRUE(InducingObject::IsNowInducing(GROUP_PURCHASE));
    Frame(11);
    EXPECT_FALSE(InducingObject::IsNowInducing(GROUP_PURCHASE));
}

TEST_F(AccountTest, MissionBadgeWaitsForTheLastReward) {
    account->SetDailyMissionDailyCnt(-1);
    account->SetDailyMissionSubCnt(-1);
    account->SetDailyMissionMultCnt(-1);
    EXPECT_FALSE(InducingObject::IsNowInducing(DAILYMISSION));
    account->SetDailyMissionCollectCnt(-1);
    EXPECT_TRUE(InducingObject::IsNowInducing(DAILYMISSION));
    account->SetIsGetAllClearReward(-1);
    EXPECT_FALSE(InducingObject::IsNowInducing(DAILYMISSION));
}

TEST_F(AccountTest, OnlyAPaidHotTimeCostsDiamonds) {
    account->SetFreeDia(50);
    account->SetIsFreeHotTime(true);
    for (const int left : {50, 30}) {
        account->OnReceiveHotTimeRequest(true, Keys({{"1", 90'500}, {"7", 20}}), nullptr);
        EXPECT_EQ(account->Dia(), left);
    }
    EXPECT_EQ(account->hot_pay_cnt, 1);
    EXPECT_FLOAT_EQ(account->hotTimeEndTime - Clock::RealTime(), 90);
}

TEST_F(AccountTest, DataSavedOnTheDevice) {
    account->UserID = 7;
    account->UpdateMegaphoneAvailableTime(0);
    const DateTime next = account->GetMegaphoneAvailableTime(0);
    Preferences::SetText("7_LuxuryMegaphone", "soon");
    account->InitMegaphoneCoolTime();
    EXPECT_GT(next, DateTime::UtcNow());
    EXPECT_EQ(account->GetMegaphoneAvailableTime(0), next);
    EXPECT_FALSE(Preferences::Has("7_LuxuryMegaphone"));
    // the format of older versions
    Preferences::SetText("7_Megaphone", next.ToLocalTime().ToString("yyyy-MM-dd HH:mm:ss"));
    account->InitMegaphoneCoolTime();
    EXPECT_EQ(account->GetMegaphoneAvailableTime(0), next);
    Preferences::SetText("7_Megaphone", "2090-01-01 00:00:00Z"); // saved while the phone's clock was ahead
    account->InitMegaphoneCoolTime();
    EXPECT_EQ(account->GetMegaphoneAvailableTime(0), DateTime::UtcNow().AddSeconds(60));

    Preferences::SetText("__MARKET_INDEX0:7", "12,3@junk");
    for (const BookMarkData mark : {BookMarkData{877, 1}, {12, 3}}) PlayerPrefsManager::AddMarketBookMark(mark);
    EXPECT_EQ(Preferences::GetText("__MARKET_INDEX0:7"), "12,3@junk@877,1");
    PlayerPrefsManager::RemoveMarketBookMark({12, 3});
    EXPECT_THAT(PlayerPrefsManager::GetMyMarketBookMark(), ElementsAre(BookMarkData{877, 1}));

    DServerInfo::setPrefsInt(DServerInfo::E_InfoType::SESSION_KEY, 4711);
    EXPECT_EQ(DServerInfo::getPrefsInt(DServerInfo::E_InfoType::SESSION_KEY), 4711);
    EXPECT_FALSE(Preferences::Has("SESSION_KEY"));
    EXPECT_THAT(DServerInfo{.userSessionKey = 4711}.ToString(), Not(HasSubstr("4711")));
}

class OnlineAccountTest : public OnlineTest {
protected:
    void Create(const std::string& name) {
        account->RequestCharCreate(Keys({{"1", name}, {"2", U8{3}}, {"3", U8{2}}, {"4", U8{0}}, {"5", U8{4}}}));
        Play(0.1);
    }
    const ::Ref<AccountDataManager> account = AccountDataManager::Instance();
};

TEST_F(OnlineAccountTest, CharactersCanBeCreatedUntilTheServerRefuses) {
    SignIn();
    account->OnResultCreateChar.Add(nullptr, [&](bool isMade) { heard.push_back(TextOf(isMade)); });
    for (const auto& [name, refusal] : {std::pair("Ann", 0), {"Ann", 260897}, {"Bo", 0}, {"Cy", 0}, {"Di", 260826}}) {
        Create(name);
        if (refusal) {
            ASSERT_THAT(Popups(), ElementsAre(Text(refusal)));
            EXPECT_THAT(Heard(), IsEmpty());
            Popup().OnClickEvent();
        }
        EXPECT_THAT(Heard(), ElementsAre(TextOf(refusal == 0))) << name;
    }
    ASSERT_EQ(account->OwnCharterList().size(), 3u);
    const DCharSimpleInfo& ann = *account->OwnCharterList()[0];
    EXPECT_THAT(std::tuple(ann.name, ann.primary_weapon, ann.face, ann.hair, ann.m_eWaitingState()),
                FieldsAre("Ann", 1003, 4, 4, E_DELETE_WAITING_STATE::NONE));
}

TEST_F(OnlineAccountTest, CharacterIsDeletedOnlyIfTheServerAgrees) {
    SignIn();
    Create("Ann");
    const int cid = account->OwnCharterList().at(0)->cid;
    account->OnChangedCharState.Add(nullptr, [&](int, CharacterSlotState state) { heard.push_back(TextOf(state)); });
    using A = AccountDataManager;
    for (const auto step : {&A::RequestCharDelete_Pre, &A::RequestCharDelete_Cancel, &A::RequestCharDelete_Pre,
                            &A::RequestCharDelete_Complete}) {
        ((*account).*step)(cid);
        Play(0.1);
    }
    EXPECT_THAT(Heard(), ElementsAre("2", "1", "2"));
    EXPECT_TRUE(account->IsPlayerCharacter("Ann"));
    for (int i = 0; i < 13; i++) {
        Frame(5);
        Settle();
    }
    account->RequestCharDelete_Complete(cid);
    Play(0.1);
    EXPECT_THAT(Heard(), ElementsAre("0"));
    account->RequestCharList();
    Play(0.1);
    EXPECT_THAT(account->OwnCharterList(), IsEmpty());
}

TEST_F(OnlineAccountTest, UnsentRequestBlocksNothingAndReportsItsFailure) {
    account->OnResultCreateChar.Add(nullptr, [&](bool isMade) { heard.push_back(isMade ? "made" : "not made"); });
    account->RequestCharList();
    Create("Ann");
    EXPECT_THAT(Heard(), ElementsAre("not made"));
    const auto asked = account->IsRegistered(5, 24);
    EXPECT_THAT(std::pair(asked.keepWaiting(), asked.IsSuccess()), Pair(false, false));
    SignIn();
    Create("Ann");
    EXPECT_THAT(Heard(), ElementsAre("made"));
}

TEST_F(OnlineAccountTest, LostReplyDoesntBlockLaterRequests) {
    SignIn();
    Unanswered({Protocol::CHARACTER_LIST});
    account->RequestCharList();
    Play(0.1);
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    SignIn();
    account->OnResultCreateChar.Add(nullptr, [&](bool isMade) { heard.push_back(isMade ? "made" : "not made"); });
    Create("Ann");
    EXPECT_THAT(Heard(), ElementsAre("made"));
}

TEST_F(OnlineAccountTest, CostumeBookIsSavedOnceReceivedAndItsRewardsCanBeClaimed) {
    SignIn();
    CharacterManager::Instance()->SetCurrentUserCharacterData(std::make_shared<UserCharacterData>());
    server.Do([](World& world) {
        world.answers[Protocol::REQUEST_COSTUME_BOOK_LIST] = [asked = 0](auto&, auto&, GSObject& reply) mutable {
            if (asked++ == 0) throw Refused{ResultCode::IMPOSSIBLE};
            reply = *Keys({{"1", ArrayOf({Keys({{"2", U8{24}}, {"3", I16{5}}, {"6", I16{9}}})})}, {"2", 30}, {"3", 1}});
        };
        world.answers[Protocol::REQUEST_COSTUME_REWARD] = [](auto&, auto&, GSObject& reply) {
            reply.PutGSArray("1", ArrayOf({Keys({{"1", U8{7}}, {"6", 20}}), Keys({{"1", U8{7}}, {"6", 5}})}));
        };
    });
    for (const bool hasCome : {false, true}) {
        const auto asked = account->IsRegistered(5, 24);
        EXPECT_TRUE(asked.keepWaiting());
        Play(0.1);
        EXPECT_THAT(std::tuple(asked.keepWaiting(), asked.IsSuccess(), asked.Response()),
                    FieldsAre(false, hasCome, hasCome));
    }
    EXPECT_THAT(std::tuple(account->GetLastRewardedLevel().Response(), account->GetBeautyScoreLevel(), account->Dia()),
                FieldsAre(1, 2, 25));
}
