#include "tests/features/social/PartyTest.h"

#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/gathering/GatheringManager.h"
#include "game/hud/NotificationUI.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/server/field/Channels.h"
#include "tests/support/ground/Mutated.h"
#include "user/records/DCharSimpleInfo.h"

using testing::ElementsAre;
using testing::IsEmpty;

TEST_F(PartyTest, InvitationPopupLeadsIntoTheParty) {
    Join(Grown("Arin"));
    FieldBot corin(server, Grown("Corin"));
    Isa().Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", std::string("Corin")}}));
    Accept(corin);
    Isa().Ask(Protocol::REQUEST_PARTY_CHANGE_NAME, Keys({{"1", std::string("[f99]Larks")}}));
    InvitedBy(Isa());
    Wait(1);
    Tap("NoButton");
    Wait(0.5);
    EXPECT_FALSE(Parties().g_bClientIsOnParty());
    JoinPartyOf(Isa());
    EXPECT_THAT(Names(), ElementsAre("Isa", "Corin", "Arin"));
    EXPECT_EQ(Leader(), "Isa");
    EXPECT_EQ(Read("Title"), "[f99]Larks");
    EXPECT_TRUE(Sees("You have joined a party."))
        << "the message is at the bottom of the screen, below the window that has opened";
    EXPECT_TRUE(PlayerForce::isAlly(corin.cid));
    EXPECT_TRUE(IsIdle());

    Isa().Ask(Protocol::REQUEST_PARTY_KICK_USER, Keys({{"1", corin.cid}}));
    Settle();
    EXPECT_THAT(Names(), ElementsAre("Isa", "Arin"));
    EXPECT_EQ(Own().m_PartyMemberList[1]->m_nPartyPos, 2);
    Isa().Ask(Protocol::REQUEST_PARTY_AWAY);
    Settle();
    EXPECT_THAT(Names(), ElementsAre("Arin"));
    EXPECT_TRUE(Parties().g_bIsClientPartyLeader());
    EXPECT_FALSE(PlayerForce::isAlly(Isa().cid));
}

TEST_F(PartyTest, AnotherCharacterOfTheAccountIsInNoParty) {
    const auto other = MakeCharacter(Grown("Rowa"));
    Join(Grown("Arin"));
    JoinPartyOf(Isa());
    ASSERT_THAT(Names(), testing::ElementsAre("Isa", "Arin"));
    PlayInstead(other);
    EXPECT_FALSE(Parties().g_bClientIsOnParty());
    JoinPartyOf(Isa());
    EXPECT_THAT(Names(), testing::ElementsAre("Isa", "Rowa"));
}

TEST_F(PartyTest, InvitationIsShownBeforeNewsUntilItExpires) {
    Join(Grown("Arin"));
    Tap("Menu");
    NotificationUI::OfField()->ShowSystemMessageNotify("The festival begins at noon.");
    InvitedBy(Isa());
    Wait(0.5);
    EXPECT_TRUE(Sees("Isa invites you to a party. Close this window")) << "the message is below the open window";
    picturesShowNotices = true;
    Picture("party_invited_while_reading");
    Wait(50);
    EXPECT_FALSE(Sees("invites you"));
    Back();
    Wait(1);
    EXPECT_TRUE(Sees("invites you") && !Sees("festival"));
    Tap("Menu");
    Wait(12);
    Back();
    Wait(1);
    EXPECT_FALSE(Sees("invites you")) << "the invitation has expired on the server";
    WaitFor("festival");
    WaitFor("Isa invited you to a party"); // as the player had only a moment to read the invitation
    Wait(0.5);
    Picture("party_invitation_cut_short");
}

TEST_F(PartyTest, BothPlayersAreToldOfAnExpiredInvitation) {
    Join(Grown("Arin"));
    Tap("Menu");
    InvitedBy(Isa());
    Wait(61);
    Back();
    WaitFor("Isa invited you to a party");
    Wait(0.5);
    EXPECT_NE(WhyNot("YesButton"), "");
    Picture("party_invitation_over");

    const auto invite = [&] {
        Parties().Request_InviteParty(std::make_shared<PartyInviteMember>(*Seen(Isa().cid)->userCharacterData));
        Settle();
    };
    invite();
    Wait(59);
    EXPECT_FALSE(Sees("hasn't accepted"));
    WaitFor("Isa hasn't accepted your invitation.");
    Wait(5);
    invite();
    Parties().Request_LeaveParty();
    Settle();
    Parties().Request_CreateParty();
    Wait(65);
    EXPECT_FALSE(Sees("hasn't accepted")) << "the invitation was for the previous party";
    invite();
    Accept(Isa());
    Wait(65);
    EXPECT_FALSE(Sees("hasn't accepted"));
}

TEST_F(PartyTest, JoiningAnotherPartyForgetsOwnInvitations) {
    Join(Grown("Arin"));
    FieldBot corin(server, Grown("Corin"));
    Wait(0.5);
    Parties().Request_InviteParty(std::make_shared<PartyInviteMember>(*Seen(corin.cid)->userCharacterData));
    Wait(0.5);
    Back(); // closes the window of the new party, which the invitation has created
    JoinPartyOf(Isa());
    for (int seconds = 0; seconds < 65; seconds++) {
        Wait(1);
        ASSERT_FALSE(Sees("hasn't accepted"));
    }
}

TEST_F(PartyTest, AcceptedInvitationCancelsTheOneInReturn) {
    Join(Grown("Arin"));
    Isa();
    Wait(0.5);
    Parties().Request_InviteParty(std::make_shared<PartyInviteMember>(*Seen(Isa().cid)->userCharacterData));
    Wait(0.5);
    Back(); // closes the window of the new party, which the invitation has created
    InvitedBy(Isa());
    WaitFor("Isa invites you to a party");
    Accept(Isa());
    EXPECT_THAT(Names(), ElementsAre("Arin", "Isa"));
    Wait(1);
    EXPECT_FALSE(Sees("invites you"));

    Isa().Ask(Protocol::REQUEST_PARTY_AWAY);
    Settle();
    Tap("Menu");
    InvitedBy(Isa());
    Parties().Request_InviteParty(std::make_shared<PartyInviteMember>(*Seen(Isa().cid)->userCharacterData));
    Accept(Isa());
    Back();
    for (int seconds = 0; seconds < 5; seconds++) {
        Wait(1);
        EXPECT_FALSE(Sees("Isa invited")) << "the invitation hasn't expired, as Isa has joined";
    }
}

TEST_F(PartyTest, AdvertisedPartyRejectsOnlyRemovedPlayers) {
    FieldBot corin(server, Grown("Corin"));
    const int party =
        Isa().Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", std::string("Corin")}}))->GetInt("1");
    server.AdvanceTo(Clock::UtcMilliseconds() + 61'000);
    std::string account;
    server.Do([&](World& world) { account = WhoPlays(world, Isa().cid)->account->id; });
    const auto joins = [&](const std::string& heardOf) {
        const auto yes = Keys({{"1", Isa().cid}, {"2", 0}, {"3", party}, {"4", heardOf}, {"5", uint8_t{1}}});
        return !corin.Ask(Protocol::REQUEST_PARTY_REQUEST_ACCEPT, yes)->ContainsKey("0");
    };
    EXPECT_FALSE(joins("")) << "the invitation has expired";
    EXPECT_TRUE(joins(account)) << "Corin's phone has found the party nearby";
    Isa().Ask(Protocol::REQUEST_PARTY_KICK_USER, Keys({{"1", corin.cid}}));
    EXPECT_FALSE(joins(account));
    Isa().Ask(Protocol::REQUEST_PARTY_PROMOTE_CHAT);
    EXPECT_FALSE(joins(account));
    Isa().Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", std::string("Corin")}}));
    EXPECT_TRUE(joins("")) << "Corin is invited again";
}

TEST_F(PartyTest, NextConnectedMemberLeadsAndAFifthIsRefused) {
    Join(Grown("Arin"));
    std::list<FieldBot> others;
    for (const char* name : {"Corin", "Dov", "Ed"}) {
        others.emplace_back(server, Grown(name));
        if (others.size() == 3) break;
        Isa().Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", std::string(name)}}));
        Accept(others.back());
    }
    JoinPartyOf(Isa());
    Back(); // closes the party's window
    Wait(0.5);
    Parties().Request_InviteParty(std::make_shared<PartyInviteMember>(*Seen(others.back().cid)->userCharacterData));
    WaitFor("Your party is full.");

    others.pop_front(); // Corin loses the connection
    Wait(0.5);
    Isa().Ask(Protocol::REQUEST_PARTY_AWAY);
    Settle();
    EXPECT_EQ(Leader(), "Dov");
}

TEST_F(PartyTest, DisconnectedPlayerKeepsHisPlaceForAMinute) {
    Join(Grown("Arin"));
    FieldBot corin(server, Grown("Corin"));
    Isa().Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", std::string("Corin")}}));
    Accept(corin);
    JoinPartyOf(Isa());
    Back(); // closes the party's window
    const int number = Own().m_nPartyId;
    LoseConnection();
    UntilPlaying(Town);
    Wait(1);
    Picture("party_after_reconnect");
    EXPECT_THAT(Names(), ElementsAre("Isa", "Corin", "Arin"));
    EXPECT_EQ(Leader(), "Isa");
    EXPECT_EQ(Own().m_nPartyId, number) << "others join with this id";
    EXPECT_FALSE(Sees("You have left the party.") || Sees("You have joined a party."));
    Isa().Settle();
    EXPECT_EQ(std::ranges::count(Isa().heard, Protocol::RESULT_PARTY_AWAY, &Bot::Message::command), 0);

    LoseConnection();
    server.AdvanceTo(Clock::UtcMilliseconds() + 61'000);
    UntilPlaying(Town);
    WaitFor("You have left the party.");
    EXPECT_THAT(Names(), IsEmpty());
    EXPECT_EQ(Isa().Await(Protocol::RESULT_PARTY_AWAY)->GetInt("1"), FieldTest::Own().CID);
}

TEST_F(PartyTest, DisconnectedMemberIsShownAsAway) {
    Join(Grown("Arin"));
    std::optional<FieldBot> corin(std::in_place, server, Grown("Corin"));
    const int cid = corin->cid;
    JoinPartyOf(*corin);
    Wait(0.5);
    EXPECT_THAT(Read("m_trSlotContainer"), HasSubstr("LV.20 Corin In Brookfield"));
    EXPECT_EQ(WhyNot("m_btnFollow"), "");
    CutOff(corin);
    Wait(1);
    EXPECT_THAT(Read("m_trSlotContainer"), HasSubstr("LV.20 Corin Away"));
    EXPECT_NE(WhyNot("m_btnFollow"), "");
    Picture("party_member_away");
    Tap("CloseButton");
    Tap("Party");
    Wait(0.3);
    Picture("party_member_away_sidebar");
    ChangeAnswer(Protocol::REQUEST_PARTY_GET_MAP, [cid](auto&, auto&, GSObject& reply) { // as if Corin were back
        const auto maps = std::make_shared<GSArray>();
        maps->AddGSObject(Keys({{"1", cid}, {"2", int{Meadow}}}));
        reply.PutGSArray("1", maps);
    });
    Wait(6);
    EXPECT_EQ(Own().FindPartyMember(cid)->m_strLastMapName, "Willow Meadow");
    EXPECT_FALSE(Own().FindPartyMember(cid)->isAway);
}

TEST_F(PartyTest, MembersHealthLevelAndMapAreUpdated) {
    Join(Grown("Arin"));
    JoinPartyOf(Isa(Meadow));
    const auto& isa = *Own().m_PartyMemberList[0];
    EXPECT_GT(isa.m_nMaxHp, 1);
    EXPECT_EQ(isa.m_fHpPercent(), 1);
    const auto change = [&](const std::function<void(OwnedCharacter&)>& work) {
        server.Do([&](World& world) { work(PlayedBy(*WhoPlays(world, Isa().cid))); });
        Wait(1);
    };
    change([](OwnedCharacter& c) {
        c.hp /= 2;
        c.level = 30;
        c.name = "Isabel";
        c.job = 7;
    });
    EXPECT_NEAR(isa.m_fHpPercent(), 0.5, 0.01);
    EXPECT_EQ(isa.GetInfoString(), "LV.30 Isabel");
    EXPECT_EQ(isa.m_eJobBaseType, JobBaseType{7});
    change([](OwnedCharacter& c) { c.hp = 0; });
    EXPECT_TRUE(isa.m_bDead);
    change([](OwnedCharacter& c) { c.hp = 5; });
    EXPECT_FALSE(isa.m_bDead);
    EXPECT_EQ(isa.m_nHp, 5);

    Tap("CloseButton");
    TakePortal(1); // to Isa's map, so the player sees her from now on
    EXPECT_EQ(isa.m_PlayerCharInit, Seen(Isa().cid));
    EXPECT_EQ(isa.m_strLastMapName, "Willow Meadow");
    EXPECT_EQ(Parties().g_ClientPartyMember->m_nLastMapIndex, Meadow);
    Seen(isa.m_nCid)->playerHealth->SetHP(3);
    EXPECT_EQ(isa.m_nHp, 3);
}

TEST_F(PartyTest, PartyOnAnotherServerCanBeJoined) {
    Join(Grown("Arin"));
    Isa();
    server.Do([&](World& world) { PutOnChannel(*WhoPlays(world, Isa().cid), 2); });
    const auto& accepts = Watch(Protocol::REQUEST_PARTY_REQUEST_ACCEPT);
    const int party = InvitedBy(Isa());
    EXPECT_FALSE(Seen(Isa().cid));
    Wait(1);
    Tap("YesButton");
    EXPECT_TRUE(Until([] { return Parties().g_bClientIsOnParty(); }));
    EXPECT_THAT(Names(), ElementsAre("Isa", "Arin"));
    EXPECT_EQ(Own().m_nPartyId, party);
    ASSERT_EQ(accepts.size(), 2u);
    EXPECT_EQ(accepts[0]->GetByte("5"), 0);
    EXPECT_EQ(accepts[1]->GetByte("5"), 2);
    EXPECT_TRUE(IsIdle());
    UntilPlaying(Town);
    EXPECT_TRUE(Seen(Isa().cid)) << "both are on the same map now";
}

TEST_F(PartyTest, LeaderWhoChangesTheServerLeavesTheParty) {
    Join(Grown("Arin"));
    JoinPartyOf(Isa());
    Back(); // closes the party's window
    OnServer([](::User& user) {
        ::Parties::Of(user)->leader = PlayedBy(user).cid;
        user.Send(Protocol::DEBUG_MOVE_SERVER_INFO, OrderToChannel(user, 2));
    });
    Wait(5);
    UntilPlaying(Town);
    EXPECT_EQ(Isa().Await(Protocol::RESULT_PARTY_AWAY)->GetInt("2"), Isa().cid) << "Isa must be the new leader";
    EXPECT_THAT(Names(), IsEmpty());
}

TEST_F(PartyTest, AcceptingEndsHoweverTheReplyFails) {
    Join(Grown("Arin"));
    const int party = InvitedBy(Isa());
    const auto invite = [&] { return std::make_shared<PartyInviteMember>(1, Isa().cid, "Isa", 1, party, "isa", -1); };
    Unanswered({Protocol::REQUEST_PARTY_REQUEST_ACCEPT});

    EXPECT_TRUE(Parties().Request_AcceptParty(invite()));
    EXPECT_FALSE(Parties().Request_AcceptParty(invite()));
    Wait(0.1);
    EXPECT_TRUE(Sees("Your answer is on its way."));
    EXPECT_FALSE(IsIdle()) << "a second acceptance changes nothing";
    Wait(31);
    EXPECT_TRUE(IsIdle());

    EXPECT_TRUE(Parties().Request_AcceptParty(invite()));
    Push(Protocol::REQUEST_PARTY_CHANGE_SERVER, Keys({{"1", std::string()}, {"2", 0}}));
    EXPECT_TRUE(IsIdle());

    EXPECT_TRUE(Parties().Request_AcceptParty(invite()));
    OnServer([](::User& user) { user.Send(Protocol::REQUEST_PARTY_CHANGE_SERVER, OrderToChannel(user, 2)); });
    EXPECT_FALSE(IsIdle());
    Parties().g_bIsSingleMode = true; // so that the second acceptance is refused
    EXPECT_TRUE(Until([] { return IsIdle(); }));
    Parties().g_bIsSingleMode = false;
    UntilPlaying(Town);

    EXPECT_TRUE(Parties().Request_AcceptParty(invite()));
    LoseConnection();
    EXPECT_TRUE(IsIdle());
}

TEST_F(PartyTest, PartyMoveWithinTheMapKeepsItsContents) {
    Join(Grown("Arin", Meadow));
    int moves = 0;
    Parties().g_OnFinishPartyMapMove.Add(nullptr, [&] { moves++; });
    Parties().g_CurrAcceptRequestMember = std::make_shared<PartyInviteMember>(1, 2);
    Parties().g_CurrAcceptRequestMember->RecordMapIndex();
    Hub().channelInfo.OnRequest();
    OnServer([](::User& user) {
        const OwnedCharacter& own = PlayedBy(user);
        Room::Enter(user, own.map, own.x, own.y, Keys({{"9", true}}));
    });
    EXPECT_EQ(moves, 1);
    EXPECT_TRUE(CharacterManager::Instance()->PlayerCharacter());
    constexpr int mining = 2;
    EXPECT_TRUE(GatheringManager::Instance()->PointOfKind(mining));
}

TEST_F(PartyTest, RepeatedOrExtraMembersAreHandled) {
    Join(Grown("Arin"));
    Tap("Party");
    Tap("Create a party");
    Wait(0.2);
    for (const int cid : {901, 902, 902, 903, 904, 905})
        Push(Protocol::RESULT_PARTY_REQUEST_ACCEPT,
             Keys({{"1", cid}, {"2", int16_t{9}}, {"3", uint8_t{2}}, {"4", uint8_t{1}},
                   {"5", "M" + std::to_string(cid)}, {"6", 5}, {"7", 10}}));
    EXPECT_EQ(Names().size(), 6u);
    const auto rows = [this] { return Read("m_trSlotContainer"); };
    EXPECT_EQ(rows(), "LV.20 Arin In Brookfield LV.9 M901 LV.9 M902 LV.9 M903");
    Push(Protocol::RESULT_PARTY_AWAY, Keys({{"1", 902}}));
    EXPECT_EQ(rows(), "LV.20 Arin In Brookfield LV.9 M901 LV.9 M903 LV.9 M904");
    Push(Protocol::RESULT_PARTY_KICK_USER, Keys({{"1", FieldTest::Own().CID}}));
    Wait(0.2);
    EXPECT_THAT(Names(), IsEmpty());
    EXPECT_TRUE(Sees("You were removed from the party."));
    EXPECT_TRUE(Sees("Create a party"));
}

TEST_F(PartyTest, DamagedMessagesBreakNothing) {
    AllowUnreadable();
    Join(Grown("Arin"));
    const std::string name = "Isa";
    const auto member = Keys({{"1", 901}, {"2", int16_t{9}}, {"3", uint8_t{2}}, {"4", uint8_t{1}}, {"5", name},
                              {"6", 5}, {"7", 10}, {"8", 3}});
    const auto members = std::make_shared<GSArray>();
    members->AddGSObject(member);
    const std::pair<const Protocol*, Record> pushes[] = {
        {Protocol::REQUEST_PARTY_REQUEST_ACCEPT, Keys({{"1", members}, {"2", name}, {"3", 901}})},
        {Protocol::RESULT_PARTY_REQUEST_ACCEPT, member},
        {Protocol::RESULT_PARTY_REQUEST,
         Keys({{"1", 1}, {"2", 901}, {"3", name}, {"4", 1}, {"5", 7}, {"6", name}, {"7", 2}})},
        {Protocol::RESULT_PARTY_UPDATE_CHAR, Keys({{"1", 901}, {"2", uint8_t{2}}, {"3", int16_t{10}}})},
        {Protocol::REQUEST_PARTY_CHANGE_NAME, Keys({{"1", name}})},
        {Protocol::RESULT_PARTY_AWAY, Keys({{"1", 901}, {"2", 901}})},
        {Protocol::RESULT_PARTY_KICK_USER, Keys({{"1", 901}})},
        {Protocol::REQUEST_PARTY_PROMOTE_CHAT,
         Keys({{"1", 1}, {"2", 1}, {"3", 7}, {"5", name}, {"6", name}, {"7", 2}})},
    };
    std::mt19937 random(7);
    for (int i = 0; i < 400; i++) {
        const auto& [command, message] = pushes[random() % std::size(pushes)];
        Net().RecvProtocol(command, random() % 3 ? Mutated(*message, random) : std::make_shared<GSObject>(*message));
        if (i % 20 == 0) Frame(0.1);
    }
    Parties().DestroyAllPartys();
    Push(Protocol::RESULT_PARTY_REQUEST_ACCEPT, member);
    EXPECT_THAT(Names(), ElementsAre("Arin", "Isa"));
}
