#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/gathering/GatheringManager.h"
#include "game/gathering/GatheringResource.h"
#include "game/gathering/PointPlacement.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/quests/DailyMissions.h"
#include "tests/features/dungeon/party/DungeonTest.h"
#include "tests/game/quest/QuestWorld.h"
#include "tests/support/Pad.h"
#include "user/badges/InducingObject.h"

using testing::ElementsAre;

class DailyMissionTest : public QuestWorld {
protected:
    static AccountDataManager& Account() { return *AccountDataManager::Instance(); }
    static std::vector<int> Counts() {
        return {Account().IsGetAllClearReward(), Account().DailyMissionDailyCnt(), Account().DailyMissionSubCnt(),
                Account().DailyMissionMultCnt(), Account().DailyMissionCollectCnt()};
    }
    static bool IsBadgeLit() { return InducingObject::IsNowInducing(E_SHORTCUT_ORDER_TYPE::DAILYMISSION); }
    void Open() {
        OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_DAILYMISSION);
        WaitFor("Daily missions");
        Wait(0.5);
    }
    /// Sets today's counts on the server and in the client.
    void SetCounts(std::array<int, 5> counts) {
        OnServer([=](::User& user) { DailyMissions::Of(user).counts = counts; });
        Account().SetIsGetAllClearReward(static_cast<int8_t>(counts[0]));
        Account().SetDailyMissionDailyCnt(static_cast<int8_t>(counts[1]));
        Account().SetDailyMissionSubCnt(static_cast<int8_t>(counts[2]));
        Account().SetDailyMissionMultCnt(static_cast<int8_t>(counts[3]));
        Account().SetDailyMissionCollectCnt(static_cast<int8_t>(counts[4]));
    }
};

TEST_F(DailyMissionTest, SideQuestCountsAndItsMissionIsClaimedOncePerDay) {
    Join({.level = 5, .more = With({{SUB_1, 8051, {4, 0}}})});
    Wait(5);
    Account().SetDailyMissionSubCnt(2);
    EXPECT_TRUE(IsBadgeLit()); // the badge also appears if more was done than required
    Account().SetDailyMissionSubCnt(0);
    EXPECT_FALSE(IsBadgeLit());
    HandIn(SUB_1);
    Wait(3);
    EXPECT_TRUE(IsBadgeLit());
    Tap("Menu");
    Tap("Goals");
    Tap("DailyMission");
    Wait(0.5);
    EXPECT_TRUE(Sees("1/1") && Sees("0/3") && Sees("0/4"));
    Picture("missions");

    const auto& claims = Watch(Protocol::REQUEST_MISSION_REWARD);
    const int gold = Own().Gold();
    const Vector2 claim = PlaceOf("SideQuests/button");
    TapAt(claim);
    TapAt(claim);
    Wait(1);
    EXPECT_EQ(claims.size(), 1u);
    EXPECT_EQ(Own().Gold(), gold + 100);
    EXPECT_TRUE(Sees("1/4"));
    EXPECT_FALSE(CanTap("SideQuests/button") || IsBadgeLit());

    OnServer([](::User& user) { PlayedBy(user).Of<QuestLog>().Take(SUB_1, 8051).counts = {4, 0}; });
    Quests().AcceptQuest(std::make_shared<DCharQuest>(SUB_1, Row(8051), eQuestState::FULFILL_CONDITION, 4, 0));
    HandIn(SUB_1);
    EXPECT_THAT(Counts(), ElementsAre(0, 0, -1, 0, 0));
}

TEST_F(DailyMissionTest, FinalRewardNeedsAllFourMissions) {
    Join({.level = 5});
    Wait(5);
    SetCounts({0, 3, -1, 1, 5});
    Open();
    EXPECT_FALSE(CanTap("AllClear/button"));
    const int64_t dia = Account().Dia();
    Tap("DailyQuests/button");
    Wait(0.5);
    Tap("Dungeons/button");
    Wait(0.5);
    EXPECT_FALSE(CanTap("AllClear/button"));
    Tap("Gathering/button");
    Wait(0.5);
    Picture("missions-all");
    EXPECT_TRUE(IsBadgeLit());
    Tap("AllClear/button");
    Wait(0.5);
    EXPECT_EQ(Account().Dia(), dia + 10);
    EXPECT_FALSE(CanTap("AllClear/button") || IsBadgeLit());
    Picture("missions-done");
    EXPECT_THAT(Counts(), ElementsAre(-1, -1, -1, -1, -1));
}

TEST_F(DailyMissionTest, RejoinKeepsClaimedMissionsUntilTheNextDay) {
    const auto counts = [&](::User& user) { return DailyMissions::Of(user).counts; };
    Join({.level = 5});
    Wait(5);
    SetCounts({0, 2, -1, 0, 0});
    Account().SetDailyMissionSubCnt(1);
    LoseConnection();
    UntilPlaying(101);
    EXPECT_THAT(Counts(), ElementsAre(0, 2, -1, 0, 0));

    std::array<int, 5> tomorrow{1};
    Clock::Advance(24 * 3600);
    server.AdvanceTo(Clock::UtcMilliseconds());
    OnServer([&](::User& user) { tomorrow = counts(user); });
    EXPECT_THAT(tomorrow, ElementsAre(0, 0, 0, 0, 0));
}

TEST_F(DailyMissionTest, MissionsResetEachDay) {
    Join({.level = 5, .more = With({{SUB_1, 8051, {4, 0}}})});
    Wait(5);
    SetCounts({-1, -1, -1, -1, -1});
    Frame(24 * 3600);
    Wait(70);
    EXPECT_THAT(Counts(), ElementsAre(0, 0, 0, 0, 0));
    HandIn(SUB_1);
    Open();
    Tap("SideQuests/button");
    Wait(0.5);
    EXPECT_THAT(Counts(), ElementsAre(0, 0, -1, 0, 0));
}

TEST_F(DailyMissionTest, NextClaimWorksAfterAnyOutcome) {
    Join({.level = 5});
    Wait(5);
    SetCounts({0, 3, 1, 0, 0});
    // only the client still counts this mission as done
    OnServer([](::User& user) { DailyMissions::Of(user).counts[1] = 0; });
    Open();
    Tap("DailyQuests/button");
    Wait(1);
    EXPECT_EQ(Account().DailyMissionDailyCnt(), 3);
    while (Sees("OK")) {
        Tap("OK");
        Wait(0.3);
    }
    OnServer([](::User& user) { user.Lag(); });
    Tap("SideQuests/button");
    Wait(0.2);
    OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_DAILYMISSION)->Close();
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(1);
    EXPECT_THAT(Counts(), ElementsAre(0, 3, -1, 0, 0)); // the account was updated although the window was closed
}

// Missions that are completed by real actions.

class PlayedMissionsTest : public PartyDungeonTest {
protected:
    /// Claims the reward through the menu, and returns the text of the mission's row.
    std::string Claim(const std::string& mission) {
        Tap("Menu");
        Tap("Goals");
        Tap("DailyMission");
        Wait(0.5);
        Tap(mission + "/button");
        Wait(1);
        const std::string line = Read(mission);
        Tap("DailyMissionUI/CloseButton");
        Wait(0.5);
        return line;
    }
};

TEST_F(PlayedMissionsTest, GatheringCounts) {
    Join({.map = 102, .more = [](::User& user, OwnedCharacter&) { DailyMissions::Of(user).counts[4] = 1; }});
    Wait(6);
    const auto account = AccountDataManager::Instance();
    int count = 1;
    for (const int kind : {2, 3, 4, 5}) { // the map has ore, wood, herbs and earth
        ASSERT_TRUE(GatherFrom(*this, kind));
        Wait(4);
        EXPECT_EQ(account->DailyMissionCollectCnt(), ++count);
    }
    Wait(4);
    EXPECT_THAT(Claim("Gathering"), testing::HasSubstr("5/5"));
    EXPECT_EQ(account->DailyMissionCollectCnt(), -1);
}

TEST_F(PlayedMissionsTest, PartyDungeonCounts) {
    Join(Veteran());
    Wait(6);
    const auto account = AccountDataManager::Instance();
    OnServer([](::User& user) { DailyMissions::Of(user).counts = {}; });
    account->SetDailyMissionMultCnt(0);
    GoInto(14001);
    Tap("Auto play: off");
    Tap("Start");
    UntilState(State::SHOWING_RESULT, 400);
    EXPECT_EQ(account->DailyMissionMultCnt(), 1);
    Wait(8);
    WaitFor("Pick a card!");
    Wait(2.5);
    Tap("RewardCard");
    WaitFor("Back to the room");
    Tap("Back to the room");
    UntilState(State::WAITING_ROOM);
    Wait(1);
    Tap("CloseButton");
    Tap("OK");
    UntilPlaying(101);
    Wait(6);
    Claim("Dungeons");
    EXPECT_EQ(account->DailyMissionMultCnt(), -1);
}
