#include "features/marriage/ui/UserInvitePopupUI.h"
#include "game/friends/FriendManager.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/NoticeTurn.h"
#include "game/party/PartyManager.h"
#include "ground/ui/framework/manager/Reading.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/server/events/LoginRewards.h"
#include "sample/server/field/Channels.h"
#include "sample/server/social/Friendships.h"
#include "tests/features/marriage/WeddingTest.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

using enum WeddingStep;

class GuestsTest : public WeddingTest {};

TEST_F(GuestsTest, CoupleCanInviteFriendsToTheHall) {
    JoinAs(RoleType::Bride);
    OnServer([cid = corin->cid](::User& user) {
        user.world.Of<Friendships>().Begin(PlayedBy(user).cid, cid);
        PlayedBy(*WhoPlays(user.world, cid)).name = "[f99]Corin";
    });
    OpenHall();
    Tap("Invite");
    Wait(1);
    Picture("wedding-guest-list");
    EXPECT_TRUE(Sees("[f99]Corin"));
    Tap("inviteButton");
    Wait(0.5);
    EXPECT_TRUE(Sees("The invitation is on its way."));
    Tap("OK");
    Clock::Hold(Clock::UtcMilliseconds(), -3600); // as at the end of daylight saving time
    Tap("inviteButton");
    Wait(0.5);
    EXPECT_TRUE(Sees("Try again in 30 s."));
    Picture("wedding-invited-just-now");
    Tap("OK");
    const auto card = corin->Await(Protocol::RESULT_WEDDING_HALL_INVITE);
    EXPECT_EQ(card->GetString("4"), "Arin");
    EnterHall(*corin);
    Wait(1);
    EXPECT_TRUE(Seen(corin->cid));
    Picture("wedding-guest-is-here", {"playerCountText"});
    EXPECT_TRUE(Sees("Nobody else can be invited now.")) << "Corin is already in the hall";
    EXPECT_EQ(corin->Ask(Protocol::MARRY_WEDDING_HALL_READY, Keys({{"1", true}}))->GetByte("0"),
              ResultCode::IMPOSSIBLE->Key);
    EXPECT_EQ(corin->Ask(Protocol::RESULT_WEDDING_HALL_BOUQUET)->GetByte("0"), ResultCode::IMPOSSIBLE->Key);
    corin->Send(Protocol::MARRY_WEDDING_HALL_EXIT);
    corin->Settle();
    Wait(1);
    EXPECT_TRUE(Sees("[f99]Corin")) << "Corin can be invited again";

    constexpr int dungeon = 203, hollow = 202;
    for (const int map : {dungeon, hollow}) {
        SCOPED_TRACE(map);
        server.Do([&](World& world) {
            const auto room = map == hollow ? Room::OfMap(world, map).shared_from_this() : Room::Open(world, map);
            Room::Enter(*WhoPlays(world, corin->cid), room, 300, 800);
        });
        Wait(30);
        Tap("inviteButton");
        Wait(0.5);
        EXPECT_TRUE(Sees("That didn't work.")) << "invitations aren't shown in this place";
        Tap("OK");
    }
}

TEST_F(GuestsTest, AbsentPartnerIsInvitedAfterReturning) {
    JoinAs(RoleType::Groom);
    constexpr int hollow = 202, town = 101;
    server.Do([this](World& world) { Room::Enter(*WhoPlays(world, isa->cid), hollow, 300, 800); });
    OpenHall();
    const auto invitations = [this] {
        Wait(6);
        isa->Settle();
        return std::ranges::count(std::exchange(isa->heard, {}), Protocol::RESULT_WEDDING_HALL_INVITE,
                                  &Bot::Message::command);
    };
    EXPECT_EQ(invitations(), 0);
    const auto goTo = [this](int map) {
        server.Do([&](World& world) { Room::Enter(*WhoPlays(world, isa->cid), map, 500, 800); });
    };
    goTo(town);
    EXPECT_EQ(invitations(), 1);
    goTo(town);
    EXPECT_EQ(invitations(), 0) << "once";
}

TEST_F(GuestsTest, TwoGuestsCanBeInvitedAtTheSameTime) {
    JoinAs(RoleType::Bride);
    FieldBot mira(server, {.name = "Mira", .level = 40, .x = 700, .y = 800});
    OnServer([&](::User& user) {
        for (const int cid : {corin->cid, mira.cid}) user.world.Of<Friendships>().Begin(PlayedBy(user).cid, cid);
    });
    OpenHall();
    Tap("Invite");
    Wait(1);
    OnServer([](::User& user) { user.Lag(); });
    Tap(Target("inviteButton").Nth(0));
    Tap(Target("inviteButton").Nth(1));
    Wait(0.5);
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.5);
    Picture("wedding-two-invited");
    corin->Await(Protocol::RESULT_WEDDING_HALL_INVITE);
    mira.Await(Protocol::RESULT_WEDDING_HALL_INVITE);
}

TEST_F(GuestsTest, GuestsStandInDifferentPlaces) {
    JoinAs(RoleType::Bride);
    std::list<FieldBot> guests;
    OpenHall([&] {
        for (const char* name : {"Ada", "Bo", "Cy", "Dov", "Ed", "Fay", "Gus"}) {
            FieldBot& guest = guests.emplace_back(server, Hero{.name = name});
            server.Do([&](World& world) {
                WeddingHall::Find(world, Marriages::In(world).Of(isa->cid)->id)->invited.insert(guest.cid);
            });
            EnterHall(guest);
        }
    });
    std::set<int> places{static_cast<int>(PixelOf(Me()).x)};
    for (const FieldBot& each : guests) places.insert(static_cast<int>(PixelOf(*Seen(each.cid)).x));
    EXPECT_EQ(places.size(), 8u);
    Picture("wedding-eight");
}

TEST_F(GuestsTest, PartnerArrivingDuringAnExitDoesNotAppearOutside) {
    JoinAs(RoleType::Bride);
    OpenHall();
    OnServer([](::User& user) { user.Lag(); });
    WeddingManager::Instance()->RequestExitWeddingHall();
    EnterHall(Partner());
    Wait(0.2);
    OnServer([](::User& user) { user.CatchUp(); });
    UntilPlaying(101);
    Wait(1);
    EXPECT_TRUE(Seen(corin->cid));
    EXPECT_FALSE(Seen(Partner().cid));
}

TEST_F(GuestsTest, MissingPartnerIsCalledBackForTheBouquet) {
    JoinAs(RoleType::Bride);
    OpenHall();
    OnServer([](::User& user) { WeddingHall::Of(user).step = ReadyBouquet; });
    Push(Protocol::RESULT_WEDDING_HALL_PROGRESS, Keys({{"1", uint8_t{11}}}));
    Wait(6);
    Picture("wedding-partner-gone");
    Tap("OK");
    Wait(1);
    Picture("wedding-call-partner");
    EXPECT_FALSE(Sees("Battle power")) << "it is unknown while the partner is away";
    EnterHall(Partner());
    Wait(1);
    Picture("wedding-toss");
    Tap("tossBouquetButton");
    Wait(1);
    EXPECT_EQ(Now(), TossBouquet);
}

TEST_F(GuestsTest, PlayerCanReturnToTheHallAfterALostConnection) {
    JoinAs(RoleType::Groom);
    corin->Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", Own().Name()}}));
    Wait(1);
    Tap("YesButton"); // accepts the invitation to Corin's party
    Wait(0.5);
    Back();
    // today's login rewards are ready
    OnServer([](::User& user) { user.account->Of<LoginRewards>().isPaused = false; });
    OpenHall();
    const int cid = Own().CID;
    // in a wedding hall, a restart of the connection leads to the title screen
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    ASSERT_TRUE(UntilScene(GameScene::Login));
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(101);
    Wait(3);
    Picture("wedding-way-back");
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Picture("wedding-way-back-upright");
    UseScreen(1280, 720);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Landscape);
    Wait(1);
    EXPECT_FALSE(IsReading()) << "the login rewards must wait";
    EXPECT_TRUE(PartyManager::Instance()->g_ClientParty);
    NotificationUI::OfField()->ShowSystemMessageNotify("The festival begins at noon.");
    WaitFor("festival");
    Tap("WeddingReenterButton/button");
    Wait(0.5);
    Tap("OK");
    UntilInHall();
    ASSERT_TRUE(Hall());
    EXPECT_EQ(Now(), WaitWeddingStart);
}

class WayBackTest : public GuestsTest {
protected:
    void LoseTheHall(double secondsAway = 0) {
        const int cid = Own().CID;
        Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
        ASSERT_TRUE(UntilScene(GameScene::Login));
        Step(secondsAway);
        SignIn();
        Hub().SendJoinGameMap(Listed(cid));
        UntilPlaying(101);
        Wait(3);
    }
    void ReadAll() {
        for (int i = 0; i < 20 && IsReading(); i++) {
            OrvaneUIManager::Instance()->CloseAllUI();
            Wait(1);
        }
    }
    static bool IsRemembered() {
        int server, marriage;
        return WeddingManager::Instance()->GetInvitationInfo(server, marriage);
    }
    const char* const button = "WeddingReenterButton/button";
};

TEST_F(WayBackTest, DeclinedReturnIsNotOfferedAgain) {
    JoinAs(RoleType::Groom);
    // today's login rewards are ready
    OnServer([](::User& user) { user.account->Of<LoginRewards>().isPaused = false; });
    OpenHall();
    LoseTheHall();
    Tap(button);
    Wait(0.5);
    Tap("Cancel");
    Wait(1);
    EXPECT_FALSE(CanTap(button) || IsRemembered());
    EXPECT_TRUE(IsReading()) << "the login rewards were waiting";
}

TEST_F(WayBackTest, ButtonDisappearsWhenTheHallHasClosed) {
    JoinAs(RoleType::Groom);
    OnServer([](::User& user) { user.account->Of<LoginRewards>().isPaused = false; });
    OpenHall();
    LoseTheHall();
    EXPECT_TRUE(CanTap(button));
    Wait(60);
    ReadAll();
    Step(3 * 3600);
    Wait(61);
    EXPECT_FALSE(Sees(button)) << "the button must disappear during play";
    EXPECT_FALSE(IsRemembered());
}

TEST_F(WayBackTest, LoginRewardsOfTheNextDayAreNotDelayed) {
    JoinAs(RoleType::Groom);
    OnServer([](::User& user) { user.account->Of<LoginRewards>().isPaused = false; });
    OpenHall();
    LoseTheHall(24 * 3600);
    Wait(2);
    EXPECT_TRUE(IsReading());
    ReadAll();
    EXPECT_FALSE(Sees(button));
}

TEST_F(WayBackTest, ButtonStaysUntilThePlayerHasReturned) {
    JoinAs(RoleType::Groom);
    OnServer([](::User& user) { user.account->Of<LoginRewards>().isPaused = false; });
    OpenHall();
    LoseTheHall();
    Wait(60);
    EXPECT_TRUE(IsReading()) << "the login rewards don't wait any longer";
    ReadAll();
    Tap(button);
    Wait(0.5);
    Tap("OK");
    UntilInHall();
    ASSERT_TRUE(Hall());
    Wait(60);
    EXPECT_TRUE(IsRemembered()) << "the connection may be lost again";
    LoseTheHall();
    ASSERT_TRUE(CanTap(button));

    OnServer([](::User& user) { WeddingHall::Open(user).Invite(user); }); // this time with an invitation card
    Wait(1);
    Tap("OK");
    UntilInHall();
    ASSERT_TRUE(Hall());
    WeddingManager::Instance()->RequestExitWeddingHall();
    UntilPlaying(101);
    Wait(1);
    EXPECT_FALSE(CanTap(button) || IsRemembered());
}

TEST_F(GuestsTest, HallOnAnotherServerCanBeEntered) {
    JoinAs(RoleType::Attendant);
    OnServer([&](::User& user) {
        ::User& groom = *WhoPlays(user.world, corin->cid);
        PutOnChannel(groom, 2);
        WeddingHall::Open(groom).Invite(user);
    });
    Wait(1);
    Tap("I'm coming!");
    while (!Sees("You are on the hall's server now.")) Wait(0.1);
    EXPECT_FALSE(IsOnTheWay()) << "the client must wait with entering, or nobody could read the message";
    Wait(1);
    Picture("wedding-other-server");
    Tap("OK");
    UntilInHall();
    ASSERT_TRUE(Hall());
    EXPECT_EQ(Hall()->CurrentWeddingInfo().ToCharacterName, "Isa");
}

TEST_F(GuestsTest, AcceptingIsForgottenIfTheConnectionIsLost) {
    JoinAs(RoleType::Attendant);
    Unanswered({Protocol::MARRY_WEDDING_HALL_ENTER});
    WeddingManager::Instance()->RequestWeddingHallEnter(2, 1);
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    EXPECT_TRUE(Net().OnCompleteChangeServer.Empty())
        << "otherwise the next character to change the server would be sent to the hall";
}

TEST_F(GuestsTest, RefusalsLeaveNothingPending) {
    JoinAs(RoleType::Attendant);
    OnServer([&](::User& user) { WeddingHall::Open(*WhoPlays(user.world, corin->cid)); });
    const struct {
        int marriage;
        const char* said;
    } refusals[] = {{1, "You can't go to the wedding now."}, {77, "That wedding is over."}};
    for (const auto& each : refusals) {
        const int room = Hub().channelInfo.roomID;
        WeddingManager::Instance()->RequestWeddingHallEnter(1, each.marriage);
        Wait(0.5);
        EXPECT_TRUE(Sees(each.said));
        Tap("OK");
        EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
        EXPECT_EQ(Hub().channelInfo.roomID, room);
        int server, marriage;
        EXPECT_FALSE(WeddingManager::Instance()->GetInvitationInfo(server, marriage));
    }
    const int room = Hub().channelInfo.roomID;
    WeddingManager::Instance()->RequestOpenWeddinHall();
    Wait(0.5);
    Picture("wedding-no-engagement");
    Tap("OK");
    EXPECT_EQ(Hub().channelInfo.roomID, room) << "otherwise players who arrive would no longer appear";
}

} // namespace
