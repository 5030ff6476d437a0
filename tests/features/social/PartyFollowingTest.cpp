#include "tests/features/social/PartyTest.h"

#include "game/character/player/AutoPlay.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/maps/MAPEVENT.h"
#include "sample/server/housing/House.h"

using enum E_PARTY_FOLLOWING_STEP;

class PartyFollowingTest : public PartyTest {
protected:
    void Enter(const Hero& hero, int map, int x) {
        Join(hero);
        isa = std::make_unique<FieldBot>(server, Hero{.name = "Isa", .level = 20, .map = map, .x = x});
        JoinPartyOf(*isa);
        Wait(0.2);
        Parties().g_OnStopFollowing.Add(nullptr, [this](const auto&) { ends++; });
    }
    static bool Follows() { return Parties().g_CurrFollowingMember != nullptr; }
    bool EndsWithin(double seconds) {
        for (; seconds > 0 && Follows(); seconds -= 0.1) Step(0.1);
        return !Follows();
    }
    static int Map() { return GameSettingsManager::Instance()->CurCurMapData()->MapIndex; }
    int Distance() { return std::abs(static_cast<int>(PixelOf(Me()).x) - isa->X()); }

    void ExpectInterruptionsEndIt(E_PARTY_FOLLOWING_STEP step) {
        Tap("CloseButton");
        const auto member = Parties().g_ClientParty->m_PartyMemberList[0];
        std::vector<std::function<void()>> endings{
            [&] { Tap("m_btnStopFollowing"); },
            [&] { Me().playerHealth->OnDeath(); },
            [&] { Me().playerAI->OnErrorAutoMove("lost"); },
            [&] {
                Parties().g_ClientParty->m_OnLeavePartyMember(Parties().g_ClientPartyMember, E_PARTY_LEAVE_TYPE::LEAVE);
            },
        };
        if (step != NONE) endings.push_back([&] { Tap("autoButton"); });
        for (const auto& end : endings) {
            ends = 0;
            Parties().StartFollowing(member);
            Parties().StartFollowing(Parties().g_ClientPartyMember);
            Wait(0.1);
            EXPECT_EQ(Parties().g_CurrFollowingMember, member);
            EXPECT_EQ(Parties().g_eFollowingStep, step);
            end();
            Wait(0.1);
            EXPECT_EQ(ends, 1);
            EXPECT_EQ(Parties().g_eFollowingStep, NONE);
            EXPECT_FALSE(BattleFieldUI::Instance()->autoButtonUI->IsAutoMode());
        }
    }

    std::unique_ptr<FieldBot> isa;
    int ends = 0;
};

TEST_F(PartyFollowingTest, PlayerWalksThroughAPortalToTheMember) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 1500}, Meadow, 1200);
    Tap("m_btnFollow");
    Wait(0.3);
    EXPECT_TRUE(Sees("Following Isa"));
    EXPECT_EQ(Parties().g_eFollowingStep, MAP);
    EXPECT_TRUE(EndsWithin(90));
    EXPECT_EQ(Map(), Meadow);
    EXPECT_LE(Distance(), 600);
    EXPECT_FALSE(Sees("Following Isa"));
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(BattleFieldUI::Instance()->autoButtonUI->IsAutoMode());
}

TEST_F(PartyFollowingTest, FollowingFromTheWorldMapClosesIt) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 1500}, Meadow, 1200);
    Tap("CloseButton");
    Tap("worldMap");
    Wait(0.3);
    isa->TakePortal(21);
    Tap("Whispering Woods");
    Wait(0.3);
    Tap("Party info");
    Tap("m_btnFollow");
    Wait(0.3);
    EXPECT_TRUE(Sees("Following Isa"));
    EXPECT_FALSE(OrvaneUIManager::CheckUIControl(UIControlType::WINDOW_WORLDMAP));
}

TEST_F(PartyFollowingTest, MemberWhoChangedTheMapIsFollowed) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 1500}, Town, 1600);
    EXPECT_TRUE(Sees("Brookfield"));
    isa->TakePortal(1);
    Wait(0.5);
    EXPECT_TRUE(Sees("Willow Meadow")) << "the open window must show Isa's new map";
    Tap("m_btnFollow");
    Wait(0.3);
    EXPECT_TRUE(Sees("Following Isa"));
    EXPECT_EQ(Parties().g_eFollowingStep, MAP);
    EXPECT_TRUE(EndsWithin(90));
    EXPECT_EQ(Map(), Meadow);
}

TEST_F(PartyFollowingTest, FollowingEndsWhenInterrupted) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 500}, Town, 1600);
    ExpectInterruptionsEndIt(TARGET);
}

TEST_F(PartyFollowingTest, FollowingEndsWhenInterruptedBeforeTheWayIsKnown) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 500}, Meadow, 1200);
    Unanswered({Protocol::REQUEST_PARTY_GOTO_PLAYER});
    ExpectInterruptionsEndIt(NONE);
}

TEST_F(PartyFollowingTest, PlayerCanGoAheadBeforeTheWayIsKnown) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 1500}, Meadow, 1200);
    Tap("CloseButton");
    OnServer([](::User& user) { user.Lag(); });
    Parties().StartFollowing(Parties().g_ClientParty->m_PartyMemberList[0]);
    MAPEVENT toTheMeadow{};
    toTheMeadow.No = 1;
    Hub().Request_Move_FieldMap(toTheMeadow);
    OnServer([](::User& user) { user.CatchUp(); });
    UntilPlaying(Meadow);
    EXPECT_TRUE(EndsWithin(90));
    EXPECT_LE(Distance(), 600);
}

TEST_F(PartyFollowingTest, FollowingContinuesIfAnotherMemberLeaves) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 1500}, Meadow, 1200);
    FieldBot corin(server, Grown("Corin"));
    isa->Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", std::string("Corin")}}));
    Accept(corin);
    Tap("CloseButton");
    Parties().StartFollowing(Parties().g_ClientParty->m_PartyMemberList[0]);
    for (FieldBot* each : {&corin, isa.get()}) {
        each->Ask(Protocol::REQUEST_PARTY_AWAY);
        Settle();
        EXPECT_EQ(Follows(), each == &corin);
    }
}

TEST_F(PartyFollowingTest, DisconnectedMemberStaysForAMinuteButIsNotFollowed) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 1500}, Meadow, 1200);
    Tap("CloseButton");
    const auto member = Parties().g_ClientParty->m_PartyMemberList[0];
    CutOff(isa);
    Parties().StartFollowing(member);
    Wait(0.5);
    EXPECT_FALSE(Follows());
    EXPECT_THAT(Names(), testing::ElementsAre("Isa", "Arin"));
    EXPECT_TRUE(member->isAway);
    Wait(61);
    EXPECT_THAT(Names(), testing::ElementsAre("Arin"));
}

TEST_F(PartyFollowingTest, MemberInAHouseIsFollowedOnlyToTheDoor) {
    Enter({.name = "Arin", .level = 20, .map = Town, .x = 1500}, Town, 1600);
    Tap("CloseButton");
    int uid = 0;
    server.Do([&](World& world) {
        ::User& user = *WhoPlays(world, isa->cid);
        House::Of(user).Buy(50001);
        uid = Belongings::Of(user).uid;
    });
    isa->Ask(Protocol::REQUEST_ENTER_HOUSE, Keys({{"1", uid}, {"2", false}}));
    Wait(0.3);
    Tap("Party");
    Tap("m_btnPartyMain");
    Wait(0.5);
    Picture("party_member_at_home");
    EXPECT_TRUE(Sees("In a house")) << "Isa is in her own house, not in the player's";
    Tap("m_btnFollow");
    WaitFor("You can't enter a house while you are following someone.");
    EXPECT_TRUE(EndsWithin(5));
}

TEST_F(PartyFollowingTest, FollowingDoesNotStartWithoutAWay) {
    Enter({.name = "Arin", .level = 20, .map = Town}, Meadow, 1200);
    Tap("CloseButton");
    const auto member = Parties().g_ClientParty->m_PartyMemberList[0];
    ChangeAnswer(Protocol::REQUEST_PARTY_GOTO_PLAYER,
                 [](auto&, auto&, auto&) { throw Refused{ResultCode::NOT_VALUE}; });
    Parties().StartFollowing(member);
    Wait(0.3);
    EXPECT_FALSE(Follows());
    EXPECT_FALSE(Sees("Following Isa"));

    Unanswered({Protocol::REQUEST_PARTY_GOTO_PLAYER});
    Parties().StartFollowing(member);
    Wait(0.1);
    Tap("m_btnStopFollowing");
    EXPECT_FALSE(Follows());
    const auto late = Reply();
    late->PutInt("2", Meadow);
    Net().RecvProtocol(Protocol::REQUEST_PARTY_GOTO_PLAYER, late);
    EXPECT_EQ(Parties().g_eFollowingStep, NONE) << "the answer came after the player had stopped following";
}
