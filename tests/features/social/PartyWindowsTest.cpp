#include "tests/features/social/PartyTest.h"

#include "game/friends/FriendManager.h"
#include "game/friends/NearbyMsgManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/party/PartyMsgBar.h"
#include "game/party/PartySidebar.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/services/SampleNearby.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

class PartyWindowsTest : public PartyTest {
protected:
    void Found() {
        Tap("Party");
        Tap("Create a party");
        WaitFor("Merry band");
    }
    static std::string Wide() { return "[f99]WWWWWWWWWWW"; }
};

TEST_F(PartyWindowsTest, PartyCanBeCreatedRenamedAdvertisedAndLeft) {
    Join(Grown("Arin"));
    const auto& creations = Watch(Protocol::REQUEST_PARTY_CREATE);
    Tap("Party");
    Wait(2);
    Picture("party_none");
    Tap("Create a party");
    WaitFor("Merry band");
    EXPECT_EQ(creations.size(), 1u);
    EXPECT_TRUE(Parties().g_bIsClientPartyLeader());

    Tap("Rename");
    Picture("party_rename");
    Type("inputText", Wide());
    Tap("YesButton");
    Wait(0.2);
    EXPECT_EQ(Read("Title"), Wide());
    Tap("m_btnPromote");
    EXPECT_NE(WhyNot("m_btnPromote"), "");
    Wait(59);
    EXPECT_NE(WhyNot("m_btnPromote"), "");
    Wait(2);
    EXPECT_EQ(WhyNot("m_btnPromote"), "");
    Tap("Leave");
    Wait(0.2);
    EXPECT_FALSE(Sees("Leave"));
    EXPECT_TRUE(Sees("You have left the party."));
    EXPECT_EQ(WhyNot("m_btnPartyMain"), "");
}

TEST_F(PartyWindowsTest, LeaderCanInviteFromTheListAndRemoveMembers) {
    Join(Grown("Arin"));
    Isa();
    FieldBot corin(server, Grown("Corin"));
    Found();
    Tap(Target("Invite to the party").Nth(0));
    Wait(0.2);
    EXPECT_NE(WhyNot("m_MainTap/Guild"), "");
    Picture("party_invite", {"PartyDetailPopup"});
    Tap(Target("m_btnInvite").Beside("Isa"));
    EXPECT_NE(WhyNot(Target("m_btnInvite").Beside("Isa")), "");
    Tap("Friends");
    EXPECT_TRUE(Sees("No other friend of yours is online."));
    FriendManager::Instance()->Request_RequestFriend(0, corin.cid, "Corin", false);
    Settle();
    corin.AcceptFriends();
    corin.Settle();
    Wait(0.5);
    EXPECT_TRUE(Sees("Corin")) << "Corin is a friend now";
    Tap("Around you");
    EXPECT_NE(WhyNot(Target("m_btnInvite").Beside("Isa")), "") << "the new row must remember that Isa has been invited";
    EXPECT_EQ(WhyNot(Target("m_btnInvite").Beside("Corin")), "");
    Wait(11);
    EXPECT_EQ(WhyNot(Target("m_btnInvite").Beside("Isa")), "");

    Accept(Isa());
    Wait(0.1);
    EXPECT_EQ(Read("m_MainScrollArea"), "LV.20  Corin Invite");
    EXPECT_EQ(WhyNot("m_btnInvite"), "") << "this row showed Isa before, so its button must be usable again";
    Tap("PartyInvitePopup/CloseButton");
    Wait(2);
    EXPECT_EQ(Names().size(), 2u);
    Picture("party_window");
    Tap("m_btnKick");
    WaitFor("Remove Isa from the party?");
    EXPECT_EQ(Names().size(), 2u);
    Tap("OK");
    Wait(0.2);
    EXPECT_THAT(Names(), ElementsAre("Arin"));
    Isa().Await(Protocol::RESULT_PARTY_KICK_USER);
}

TEST_F(PartyWindowsTest, FreePlacesCanInviteAgainAfterADungeon) {
    Join(Grown("Arin"));
    Found();
    Tap("PartyDetailPopup/CloseButton");
    Wait(0.5);
    const Target freePlace = Target("Invite").Nth(0);
    const auto sidebar = Scene::FindAll<PartySidebar>().at(0);
    sidebar->SetParty(std::make_shared<Party>(-1, "", E_PARTY_TYPE::DUNGEON));
    EXPECT_NE(WhyNot(freePlace), "");
    sidebar->SetParty(Parties().g_ClientParty);
    Tap(freePlace);
    WaitFor("Around you");
}

TEST_F(PartyWindowsTest, InvitationsMustWaitLongerAfterTheFifth) {
    Join(Grown("Arin"));
    Isa();
    Wait(0.1);
    const auto& sent = Watch(Protocol::REQUEST_PARTY_REQUEST);
    const auto invite = [&] {
        Parties().Request_InviteParty(std::make_shared<PartyInviteMember>(*Seen(Isa().cid)->userCharacterData));
    };
    for (int i = 0; i < 6; i++) {
        invite();
        invite();
        Wait(10.1);
    }
    EXPECT_EQ(sent.size(), 6u);
    invite();
    Settle();
    EXPECT_EQ(sent.size(), 6u) << "after the fifth invitation, the next one must wait for a minute";
    Accept(Isa());
    EXPECT_EQ(Parties().GetReSendWaitingTime(Isa().cid), 10);
    invite();
    Wait(0.1);
    EXPECT_TRUE(Sees("That player is in a party already."));
}

TEST_F(PartyWindowsTest, OnlyTheLeaderCanRenameAndRemove) {
    Join(Grown("Arin"));
    JoinPartyOf(Isa());
    EXPECT_NE(WhyNot("Rename"), "");
    EXPECT_FALSE(Sees("m_btnKick"));
    FieldBot corin(server, Grown("Corin"));
    Isa().Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", std::string("Corin")}}));
    Accept(corin);
    Isa().Ask(Protocol::REQUEST_PARTY_AWAY);
    Wait(0.2);
    EXPECT_EQ(Leader(), "Arin");
    EXPECT_EQ(WhyNot("Rename"), "");
    EXPECT_EQ(WhyNot("m_btnKick"), "");
    EXPECT_EQ(WhyNot("m_btnFollow"), "") << "Corin's map is known, so the player can follow him";
}

TEST_F(PartyWindowsTest, MessageBarShowsOneMessageAtATime) {
    Join(Grown("Arin"));
    JoinPartyOf(Isa());
    Tap("CloseButton");
    Wait(3);
    PartyMsgBar::Show(4, 262392);
    Wait(1);
    PartyMsgBar::Show(3, 262395);
    Wait(0.1);
    EXPECT_FALSE(Sees("while you are in a party"));
    Wait(2.5);
    EXPECT_TRUE(Sees("That player has an invitation already."));
    Wait(0.6);
    EXPECT_FALSE(Sees("That player has an invitation already."));

    Tap("Party");
    Tap("Turn");
    Wait(1);
    PartyMsgBar::Show(3, 262392);
    Parties().g_OnStartFollowing(Own().m_PartyMemberList[0]);
    Wait(0.1);
    Picture("party_bar_portrait");
    UseScreen(720, 960); // the shape of a tablet's screen
    EXPECT_GT(PlaceOf("m_btnStopFollowing").y, PlaceOf("Skill1").y + 60) << "the bar must not cover the skill buttons";
    Tap("m_btnStopFollowing");
}

TEST_F(PartyWindowsTest, RefusalIsVisibleOverAWindow) {
    Join(Veteran());
    JoinPartyOf(Isa());
    Tap("CloseButton");
    Tap("Menu");
    Tap("Battle");
    Tap("Arena");
    Tap("To the arena!");
    WaitFor("You can't do that while you are in a party.");
    Picture("party_refusal");
}

TEST_F(PartyWindowsTest, MembersAreShownOnTheWorldMap) {
    Join(Grown("Arin"));
    JoinPartyOf(Isa());
    Tap("CloseButton");
    Tap("worldMap");
    Wait(0.2);
    Tap("Brookfield");
    Tap("m_btnPartyInfo");
    Wait(0.2);
    EXPECT_THAT(Read("m_trSlotContainer"), HasSubstr("LV.20 Isa"));
    Picture("party_worldmap", {"WorldMapUI"});
    const Vector2 details = PlaceOf(Target("m_btnDetail").Nth(0));
    Press(details); // meanwhile the list of members is updated
    Parties().LookForMembers();
    Wait(0.2);
    Lift();
    Wait(0.5);
    EXPECT_TRUE(OrvaneUIManager::FindUIControlByUIView(UIControlType::GAME_POPUP_FRIEND_DETAIL));
    Back();
    Wait(0.5);
    Isa().Ask(Protocol::REQUEST_PARTY_AWAY);
    Wait(0.2);
    EXPECT_EQ(Read("m_trSlotContainer"), "LV.20 Arin In Brookfield");
}

TEST_F(PartyWindowsTest, NearbyButtonWorksAgainAfterAnyFailure) {
    Join(Grown("Arin"));
    FromJson(*CustomConfig::ContentsActivationSetting(), Json::Map{{"openBlutooth", true}}, "test");
    BattleFieldUI::Instance()->m_PartySidebar->Init();
    Found();
    Wait(1);
    Picture("party_window_nearby");
    Tap("CloseButton");
    const auto nearby = NearbyMsgManager::Instance();
    const auto phones = std::make_shared<SampleNearby>();
    NearbyMessagesService::Install(phones);
    phones->mood = StandIn::Mood::Hangs;
    const auto promote = [&] {
        Tap("Advertise");
        WaitFor("looks for players");
        Tap("OK");
        Wait(0.1);
    };
    const auto& sidebar = *BattleFieldUI::Instance()->m_PartySidebar;
    for (const auto& end : std::vector<std::function<void()>>{[&] { nearby->g_OnNearbyFail(); },
                                                              [&] {
                                                                  nearby->g_OnNearbySuccess();
                                                                  nearby->g_OnChangedPartyPromoting(false);
                                                              },
                                                              [&] { Tap("Advertise"); }}) {
        promote();
        EXPECT_TRUE(sidebar.m_bPromoting);
        end();
        Wait(0.1);
        EXPECT_FALSE(sidebar.m_bPromoting);
    }
    // When the game comes back to the foreground, the service may report that it has stopped.
    phones->mood = StandIn::Mood::Works;
    promote();
    Wait(1.2);
    EXPECT_TRUE(sidebar.m_bPromoting);
    Engine::SetPaused(true);
    Engine::SetPaused(false);
    nearby->ReceiveApiConnectionResult("2");
    WaitFor("couldn't be started");
    Tap("OK");
    Wait(0.1);
    EXPECT_FALSE(sidebar.m_bPromoting);
    phones->mood = StandIn::Mood::Hangs;
    promote();
    nearby->g_OnChangedPartyPromoting(true);
    Wait(0.5);
    EXPECT_TRUE(Sees("Advertising"));
    Picture("party_sidebar");
    Parties().DestroyAllPartys();
    Wait(0.1);
    EXPECT_FALSE(sidebar.m_bPromoting);
    EXPECT_TRUE(Sees("Join"));
}
