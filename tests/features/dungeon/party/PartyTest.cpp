#include "engine/sprites/Kit2dSprite.h"
#include "features/dungeon/party/DungeonRewardCard.h"
#include "game/character/player/AutoPlay.h"
#include "game/chat/ChattingUI.h"
#include "game/friends/FriendManager.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/monster/body/MonsterBuff.h"
#include "game/monster/body/MonsterHealth.h"
#include "game/world/GameSettingsManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/ScreenWrapper.h"
#include "sample/server/dungeon/PartyBot.h"
#include "sample/server/dungeon/PartyTickets.h"
#include "sample/server/field/Channels.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/guild/Guilds.h"
#include "sample/server/social/Friendships.h"
#include "tests/features/dungeon/party/DungeonTest.h"
#include "tests/support/SameDeeds.h"
#include "tests/support/ground/LoggedErrors.h"
#include "tests/support/ground/Popups.h"
#include "tests/support/ground/Sight.h"
#include "user/records/DCharSimpleInfo.h"

namespace {

/// The hero and another player, Isa.
class PartyRoomTest : public PartyDungeonTest {
protected:
    PartyRoomTest() { Join(Veteran()); }
    void Step(double seconds) override {
        PartyDungeonTest::Step(seconds);
        if (!plays) return;
        along.Step();
        isa.heard.clear();
        isa.Settle();
    }
    static std::vector<DungeonMember::eSlotType> Places() {
        std::vector<DungeonMember::eSlotType> types;
        for (int i = 0; i < 4; i++) types.push_back(Scene().dungeonMemberArr[i].SlotType);
        return types;
    }

    static int OpenedCards() {
        const auto cards = Scene::FindAll<DungeonRewardCard>();
        return static_cast<int>(std::ranges::count_if(cards, [](const auto& card) { return card->IsOpened; }));
    }

    /// Starts a dungeon with Isa, who doesn't fight.
    void SetOutWithIsa(int dungeon = 14001) {
        server.Do([this](World& world) { world.Of<Friendships>().Begin(Own().CID, isa.cid); });
        GoInto(dungeon);
        Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", isa.cid}, {"2", 0}, {"4", uint8_t{1}}}));
        plays = true;
        Wait(2);
        Tap("Start");
        UntilState(State::STAGE_PLAYING);
        plays = false;
    }
    void GoOnWithIsa() {
        ClearStage();
        UntilState(State::STAGE_COMPLETE);
        plays = true;
        Scene().Request_MoveToNextStage();
        UntilState(State::STAGE_PLAYING);
        plays = false;
    }
    /// The hero loses the connection during a stage, and comes back as late as possible.
    void BeCalledBack(const std::function<void(World&, Monsters&)>& meanwhile, State into = State::STAGE_PLAYING) {
        const int cid = Own().CID;
        Net().Execute_RestartApp(eNetworkConnectType::RECONNECT);
        ASSERT_TRUE(UntilScene(GameScene::Login));
        server.Do([&](World& world) { meanwhile(world, Monsters::Of(Room::Of(*WhoPlays(world, isa.cid)))); });
        Tap("OK");
        SignIn();
        Wait(40); // signs in within the minute that is allowed for it
        Hub().SendJoinGameMap(Listed(cid));
        UntilPlaying(101);
        WaitFor("Isa invites you to");
        Wait(30); // takes a while to read the invitation
        Tap("OK");
        UntilState(into);
    }

    FieldBot isa{server,
                 {.name = "Isa", .job = 3, .gender = 2, .level = 60, .items = {{1633, 1, ITEM_POS::WEAPON}}}};
    PartyBot along{isa};
    bool plays = false; // whether Isa accepts invitations and fights
};
using enum DungeonMember::eSlotType;
using testing::ElementsAre;

TEST_F(PartyRoomTest, InvitedFriendFightsAndPicksACardFirst) {
    server.Do([&](World& world) { world.Of<Friendships>().Begin(Own().CID, isa.cid); });
    GoInto(14001);
    Tap(Target("Invite").Nth(0));
    WaitFor("Isa");
    Picture("dungeon-friends");
    OnServer([this](::User& user) { PartyTickets::Of(*WhoPlays(user.world, isa.cid)).party = 0; });
    Tap(Target("Invite").Beside("Isa"));
    Wait(0.5);
    EXPECT_TRUE(Sees("That player has no entries left."));
    Picture("dungeon-no-ticket");
    Tap("OK");
    OnServer([this](::User& user) { PartyTickets::Of(*WhoPlays(user.world, isa.cid)).party = 3; });
    Tap(Target("Invite").Nth(0));
    WaitFor("Isa");
    Tap(Target("Invite").Beside("Isa"));
    Wait(0.5);
    EXPECT_THAT(Places(), ElementsAre(LEADER, INVITING, EMPTY, EMPTY));
    EXPECT_TRUE(Sees("Isa")) << "the slot shows who was invited";
    EXPECT_TRUE(Sees("Waiting for all"));
    Picture("dungeon-invited");

    OnServer([](::User& user) { user.Lag(); });
    Tap("Cancel");
    plays = true;
    Wait(2);
    OnServer([](::User& user) { user.CatchUp(); });
    Wait(0.3);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY))
        << "she had joined before the server received the cancellation";
    Picture("dungeon-room-of-two");
    Tap(Target("Invite").Nth(0));
    WaitFor("LV.60 Isa");
    EXPECT_NE(WhyNot("Is here"), "");
    Picture("dungeon-friend-here");
    Tap("Back");
    Wait(0.2);
    const auto colour = [] {
        for (const SceneObject* each : OrvaneUIManager::GetTopUIControlByUIView()->Object().Tree(false))
            if (each->name == "roomSettingButton") return each->Get<Kit2dSprite>()->SpriteName();
        return std::string();
    };
    const std::string ofPrivate = colour();
    Tap("Private");
    WaitFor("Public");
    EXPECT_NE(colour(), ofPrivate);
    Picture("dungeon-public-room");
    Tap("Start");
    for (int stage = 1; stage <= 3; stage++) {
        UntilState(State::STAGE_PLAYING);
        Wait(2);
        if (stage == 2) Picture("dungeon-together");
        ClearStage();
        if (stage < 3) {
            UntilState(State::STAGE_COMPLETE);
            Scene().Request_MoveToNextStage();
        }
    }
    UntilState(State::SHOWING_RESULT);
    // Isa picks before the player's cards are shown
    isa.Send(Protocol::REQUEST_CHOICE_DUNGEON_REWARD, Keys({{"1", uint8_t{0}}}));
    Wait(3);
    WaitFor("Pick a card!");
    Wait(0.7);
    EXPECT_EQ(OpenedCards(), 1);
    Wait(1);
    Picture("dungeon-early-pick");
    Tap(Target("RewardCard").Nth(1));
    WaitFor("Back to the room");
    Picture("dungeon-cards-of-two");
    Wait(6); // the party returns to the room automatically
    UntilState(State::WAITING_ROOM);
    WaitFor("The room is private again.");
    Wait(4);
    Tap("Start"); // starts a second run
    UntilState(State::STAGE_PLAYING);
    OnServer(ExpectSameDeeds);
}

TEST_F(PartyRoomTest, PartyMembersCanBeInvitedWithoutBeingFriends) {
    isa.Ask(Protocol::REQUEST_PARTY_REQUEST, Keys({{"3", Own().Name()}}));
    Settle();
    Wait(1); // the popup ignores taps at first
    Tap("YesButton");
    Wait(0.3);
    Back(); // closes the party window
    GoInto(14001);
    Tap(Target("Invite").Nth(0));
    WaitFor("Nobody is online.");
    Tap("Party");
    WaitFor("LV.60 Isa");
    Picture("dungeon-own-party");
    Tap(Target("Invite").Beside("Isa"));
    Wait(0.5);
    EXPECT_THAT(Places(), ElementsAre(LEADER, INVITING, EMPTY, EMPTY));
    EXPECT_TRUE(Sees("Isa"));
}

TEST_F(PartyRoomTest, CompanionKillsMonstersAndTheBoss) {
    server.Do([&](World& world) { world.Of<Friendships>().Begin(Own().CID, isa.cid); });
    GoInto(14002); // the most difficult dungeon
    Tap(Target("Invite").Nth(0));
    WaitFor("Isa");
    Tap(Target("Invite").Beside("Isa"));
    plays = true;
    Wait(2);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    Wait(6);
    Picture("dungeon-companion");
    for (int stage = 1; stage < 3; stage++) { // the hero doesn't fight
        UntilState(State::STAGE_COMPLETE, 90);
        Scene().Request_MoveToNextStage();
        UntilState(State::STAGE_PLAYING);
    }
    UntilState(State::SHOWING_RESULT, 90);
    Wait(3);
    WaitFor("Pick a card!");
    Wait(2);
    EXPECT_EQ(OpenedCards(), 0) << "companions leave the first choice to the player";
    Tap(Target("RewardCard").Nth(1));
    Wait(2);
    EXPECT_EQ(OpenedCards(), 2);
}

TEST_F(PartyRoomTest, CompanionStaysAsLongAsThePlayer) {
    std::optional<FieldBot> corin(std::in_place, server, Hero{.name = "Corin", .level = 60});
    server.Do([&](World& world) {
        for (const int cid : {isa.cid, corin->cid}) world.Of<Friendships>().Begin(Own().CID, cid);
    });
    GoInto(14001);
    for (const int cid : {isa.cid, corin->cid}) {
        const auto place = static_cast<uint8_t>(cid == isa.cid ? 1 : 2);
        Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", cid}, {"2", 0}, {"4", place}}));
        Wait(0.5);
    }
    plays = true;
    Wait(2);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, INVITING, EMPTY));
    CutOff(corin);
    Wait(1);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY))
        << "the invitation of a player who has gone offline is removed";

    corin.emplace(server, Hero{.name = "Corin", .level = 60});
    Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", corin->cid}, {"2", 0}, {"4", uint8_t{2}}}));
    Wait(0.5);
    const auto invitation = corin->Await(Protocol::RESULT_DUNGEON_REQUEST_FRIEND);
    corin->Ask(Protocol::REQUEST_DUNGEON_ACCEPT_INVITE,
               Keys({{"1", invitation->GetInt("4")}, {"2", invitation->GetInt("2")}, {"5", 14001}}));
    Wait(1);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, PLAYER, EMPTY));
    corin->Ask(Protocol::REQUEST_OUT_MULTI_DUNGEON);
    Wait(3);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY)) << "Isa continues to fight";
    EXPECT_TRUE(along.IsAway());
    Scene().Request_ExitMultiDungeon(true);
    Wait(3);
    EXPECT_FALSE(along.IsAway());
}

/// Corin loses the connection while he is in the room.
struct CutOffInTheRoomTest : PartyRoomTest {
    CutOffInTheRoomTest() {
        std::optional<FieldBot> corin(std::in_place, server, Hero{.name = "Corin", .level = 60});
        GoInto(14001);
        Invite(corin->cid, 1);
        const auto invitation = corin->Await(Protocol::RESULT_DUNGEON_REQUEST_FRIEND);
        corin->Ask(Protocol::REQUEST_DUNGEON_ACCEPT_INVITE,
                   Keys({{"1", invitation->GetInt("4")}, {"2", invitation->GetInt("2")}, {"5", 14001}}));
        Wait(1);
        EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY));
        CutOff(corin);
        Wait(1);
        EXPECT_THAT(Places(), ElementsAre(LEADER, EMPTY, EMPTY, EMPTY));
        plays = true;
    }
    void Invite(int cid, uint8_t place) {
        Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", cid}, {"2", 0}, {"4", place}}));
        Wait(0.5);
    }
    void ExpectStart() {
        EXPECT_TRUE(Scene().IsAllMemberReady());
        Tap("Start");
        UntilState(State::STAGE_PLAYING);
    }
};

TEST_F(CutOffInTheRoomTest, AnotherPlayerCanTakeThePlace) {
    Invite(isa.cid, 1);
    Wait(2);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY));
    ExpectStart();
}

TEST_F(CutOffInTheRoomTest, ThePlaceIsFreedAfterAMinute) {
    Invite(isa.cid, 2);
    Wait(2);
    EXPECT_THAT(Places(), ElementsAre(LEADER, INVITING, PLAYER, EMPTY)) << "he may still come back";
    Wait(60);
    EXPECT_THAT(Places(), ElementsAre(LEADER, EMPTY, PLAYER, EMPTY));
    ExpectStart();
}

TEST_F(PartyRoomTest, InvitationExpiresAfterAMinute) {
    GoInto(14001);
    const auto invite = [this] {
        Protocol::REQUEST_DUNGEON_REQUEST_FRIEND->Send(Keys({{"1", isa.cid}, {"2", 0}, {"4", uint8_t{1}}}));
        Wait(0.5);
    };
    invite();
    Wait(40);
    Tap("Cancel");
    Wait(1);
    invite();
    Wait(40);
    EXPECT_THAT(Places(), ElementsAre(LEADER, INVITING, EMPTY, EMPTY)) << "the second invitation has its own minute";
    Wait(20);
    EXPECT_THAT(Places(), ElementsAre(LEADER, EMPTY, EMPTY, EMPTY));
    EXPECT_TRUE(Scene().IsAllMemberReady());
    plays = true; // Isa accepts too late
    Wait(2);
    EXPECT_THAT(Places(), ElementsAre(LEADER, EMPTY, EMPTY, EMPTY));
    invite();
    Wait(2);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY));
}

TEST_F(PartyRoomTest, MemberWithoutEntriesDoesNotBlockTheNextRun) {
    GoInto(14001, Enter::AUTO_ENTER);
    isa.Ask(Protocol::REQUEST_AUTOENTER_MULTI_DUNGEON, Keys({{"1", 14001}, {"2", uint8_t{0}}}));
    plays = true;
    Wait(2);
    Tap("Start");
    for (int stage = 1; stage <= 3; stage++) {
        UntilState(State::STAGE_PLAYING);
        Wait(2);
        ClearStage();
        if (stage == 3) break;
        UntilState(State::STAGE_COMPLETE);
        Scene().Request_MoveToNextStage();
    }
    UntilState(State::SHOWING_RESULT);
    OnServer([this](::User& user) { PartyTickets::Of(*WhoPlays(user.world, isa.cid)).party = 0; });
    plays = false; // Isa doesn't react to the invitation for a long time
    UntilState(State::WAITING_ROOM);
    EXPECT_FALSE(Scene().IsAllMemberReady());
    Wait(45);
    EXPECT_THAT(Places(), ElementsAre(LEADER, EMPTY, EMPTY, EMPTY));
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    EXPECT_EQ(isa.Ask(Protocol::REQUEST_OUT_MULTI_DUNGEON)->GetInt("3"), 101)
        << "she can still leave the dungeon normally";
    Wait(1);
    EXPECT_EQ(Scene().curState(), State::STAGE_PLAYING);
}

TEST_F(PartyRoomTest, MembersReadyDuringLoadingAreNotWaitedFor) {
    const auto world = GameSettingsManager::Instance();
    const auto enter = [this] {
        Push(Protocol::RESULT_ENTER_DUNGEONMAP, Keys({{"2", std::vector<int>{Own().CID, 77}}}));
    };
    const auto getReady = [this] { Push(Protocol::DUNGEON_READY_CLIENT, Keys({{"1", 77}})); };
    world->OnStartMapChange.Add(nullptr, enter);
    world->OnCompletedMapChange.Add(nullptr, getReady);
    GoInto(14001);
    EXPECT_TRUE(Scene().FindDungeonMemberByCID(77));
    EXPECT_TRUE(Scene().IsAllMemberReady());
}

TEST_F(PartyRoomTest, DisconnectedPlayerCanReturnToTheFight) {
    SetOutWithIsa();
    const double begunAt = Scene().dungeonStartTime;
    GoOnWithIsa();
    OnServer([](::User& user) {
        Monsters& monsters = Monsters::Of(Room::Of(user));
        monsters.Die(monsters.all.begin()->second);
    });
    isa.Walk(HORIZONTALINPUT::RIGHT);
    Wait(0.5);
    isa.Stop();

    constexpr int stun = 12005, itsGroup = 5;
    int hurt = 0, left = 0;
    BeCalledBack([&](World& world, Monsters& monsters) {
        for (auto& [key, monster] : monsters.all) {
            if (monster.hp <= 0) continue;
            hurt = key;
            left = monster.hp /= 2;
            monster.buffs.Add(world.Now(), stun, 600'000);
        }
    });
    Wait(2);
    Picture("dungeon-called-back");
    EXPECT_EQ(Scene().CurDungeonData->stage_count, 2);
    EXPECT_TRUE(Sees("Monsters 4/5")) << "one monster was killed meanwhile";
    const auto monster = MonsterSpawnManager::Instance()->GetMonsterAI(hurt);
    EXPECT_EQ(monster->monsterHealth->HP(), left);
    EXPECT_TRUE(monster->monsterBuff->FindBuff(itsGroup));
    EXPECT_NEAR(PixelOf(*Seen(isa.cid)).x, isa.X(), 1) << "she has moved on";
    EXPECT_NEAR(Scene().dungeonStartTime, begunAt, 1) << "all members see the same total time";
    EXPECT_TRUE(Scene().IsLeader()) << "he is still the leader";
    isa.Settle();
    EXPECT_TRUE(std::ranges::any_of(isa.heard, [](const Bot::Message& each) {
        return each.command == Protocol::RESULT_EXIT_DUNGEONMAP && each.payload->GetInt("1") == 0 &&
               each.payload->GetInt("2") == 0;
    })) << "she is also told that he is the leader";
    ClearStage();
    UntilState(State::STAGE_COMPLETE);
}

TEST_F(PartyRoomTest, DisconnectedPlayerCanReturnToTheBossFight) {
    SetOutWithIsa();
    GoOnWithIsa();
    GoOnWithIsa();
    Wait(6); // until the boss's entrance is over
    BeCalledBack([](World&, Monsters& monsters) {
        for (auto& [key, monster] : monsters.all) monster.hp /= 3;
    });
    Wait(6);
    Picture("dungeon-called-back-to-boss");
    EXPECT_TRUE(Sees("33.33%"));

    const int tickets = Own().GetDungeonTicket(DungeonData::Type::MultiDungeon);
    const auto isaEndsIt = [this](World& world, Monsters& monsters) {
        for (auto& [key, monster] : monsters.all) monsters.Die(monster);
        PartyRun::Of(*WhoPlays(world, isa.cid)).SomethingDied();
    };
    BeCalledBack(isaEndsIt, State::WAITING_ROOM);
    Wait(2);
    Picture("dungeon-called-back-to-room");
    EXPECT_EQ(Own().GetDungeonTicket(DungeonData::Type::MultiDungeon), tickets)
        << "no ticket was used, as there was no reward";
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY));
    Tap("Start");
    plays = true;
    UntilState(State::STAGE_PLAYING);
    plays = false;
    BeCalledBack([](auto&&...) {});
    OnServer(ExpectSameDeeds); // the interrupted run counts as one visit
}

TEST_F(PartyRoomTest, DisconnectedPlayerCanReturnToTheGuildHarvest) {
    server.Do([this](World& world) {
        ServerGuild& guild = Guilds::In(world).Found(world, Own().CID, "Owls", GuildEmblem(1), "");
        Guilds::In(world).Admit(world, guild, isa.cid);
        guild.crop = ServerCrop{.id = 1, .season = 1, .isHarvest = true, .endsAt = world.Now() + 3'600'000};
    });
    SetOutWithIsa(14101);
    int hurt = 0, left = 0;
    BeCalledBack([&](World&, Monsters& monsters) {
        for (auto& [key, monster] : monsters.all) {
            if (monster.kind.monster_grade == Monster::BossGrade) {
                monsters.Die(monster);
                continue;
            }
            hurt = key;
            left = monster.hp /= 2;
        }
    });
    Wait(10); // the player also sees the boss die
    Picture("dungeon-called-back-to-harvest");
    EXPECT_EQ(MonsterSpawnManager::Instance()->GetMonsterAI(hurt)->monsterHealth->HP(), left);
    ClearStage();
    UntilState(State::SHOWING_RESULT);
}

TEST_F(PartyRoomTest, InvitedPlayerLeadsAfterTheLeaderLeaves) {
    server.Do([&](World& world) { world.Of<Friendships>().Begin(Own().CID, isa.cid); });
    isa.Ask(Protocol::REQUEST_ENTER_MULTI_DUNGEON, Keys({{"1", 14001}, {"2", uint8_t{0}}}));
    isa.Send(Protocol::DUNGEON_READY_CLIENT);
    isa.Ask(Protocol::REQUEST_DUNGEON_REQUEST_FRIEND, Keys({{"1", Own().CID}, {"2", Own().UID}, {"4", uint8_t{2}}}));
    WaitFor("Isa invites you to Root Cellar.");
    Wait(0.8);
    Picture("dungeon-invitation");
    Tap("OK");
    UntilState(State::WAITING_ROOM);
    Wait(2);
    EXPECT_THAT(Places(), ElementsAre(LEADER, EMPTY, PLAYER, EMPTY));
    EXPECT_FALSE(Sees("Start"));
    isa.Ask(Protocol::REQUEST_OUT_MULTI_DUNGEON);
    Wait(1);
    EXPECT_THAT(Places(), ElementsAre(EMPTY, EMPTY, LEADER, EMPTY));
    EXPECT_TRUE(CanTap("Start"));
}

TEST_F(PartyRoomTest, FullRoomCannotRecruitByChat) {
    GoInto(14001);
    EXPECT_EQ(WhyNot("Recruit by chat"), "");
    Push(Protocol::RESULT_ENTER_DUNGEONMAP, Keys({{"2", std::vector{Own().CID, 901, 902, 903}}}));
    EXPECT_NE(WhyNot("Recruit by chat"), "");
}

TEST_F(PartyRoomTest, RoomAdvertisedInChatCanBeEntered) {
    const auto says = [this](const std::string& text) {
        isa.Send(Protocol::REQUEST_FIELD_CHAT_MSG, Keys({{"1", text}}));
        isa.Settle();
        Wait(0.5);
    };
    says("In town");
    isa.Ask(Protocol::REQUEST_ENTER_MULTI_DUNGEON, Keys({{"1", 14001}, {"2", uint8_t{0}}}));
    isa.Send(Protocol::DUNGEON_PROMOTION, Keys({{"1", 14001}}));
    isa.Settle();
    Wait(0.5);
    Picture("dungeon-promotion");
    int key = 0;
    server.Do([&](World& world) { key = PartyRun::Find(world, 1)->key; });
    DungeonCommands::SendAcceptDungeonPromotion(key, 14001, false, {}, 0);
    UntilState(State::WAITING_ROOM);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY));
    says("In here");
    OrvaneUIManager::Instance()->g_bCanLoad = true; // as if the downloads at the title were complete
    Tap("LandscapeBFChattingUIView");
    Wait(0.5);
    Tap("Dungeon");
    Wait(0.2);
    Picture("dungeon-room-chat");
    EXPECT_TRUE(Sees("[Around]Isa:In town") && Sees("[Dungeon]Isa:In here"));
}

TEST_F(PartyRoomTest, InvitationIsDeclinedOnceHoweverItsPopupCloses) {
    const auto& declined = Watch(Protocol::RESULT_DUNGEON_INVITE_REJECT);
    const auto invite = [&](int room, int dungeon) {
        Push(Protocol::RESULT_DUNGEON_REQUEST_FRIEND,
             Keys({{"2", 77}, {"3", std::string("Isa")}, {"4", room}, {"5", dungeon}}));
    };
    invite(5, 14001);
    invite(5, 14001); // the second invitation has no effect
    EXPECT_EQ(OpenPopups().size(), 1u);
    Wait(0.8); // the popup ignores taps at first
    Back();
    Wait(0.5);
    EXPECT_EQ(declined.size(), 1u);
    invite(6, 99999); // there is no such dungeon
    EXPECT_EQ(declined.size(), 2u);
    BattleFieldUI::Instance()->m_ChattingUI->AddBlackList({.m_strName = "Isa"});
    Own().SetMultiDungeonTicket(0);
    invite(7, 14001); // declined without an offer to buy tickets
    EXPECT_EQ(declined.size(), 3u);
    EXPECT_TRUE(OpenPopups().empty());
}

TEST_F(PartyRoomTest, AcceptingAnInvitationDeclinesTheOthersFirst) {
    const auto& declined = Watch(Protocol::RESULT_DUNGEON_INVITE_REJECT);
    const auto& accepted = Watch(Protocol::REQUEST_DUNGEON_ACCEPT_INVITE);
    for (const int inviter : {77, 78})
        Push(Protocol::RESULT_DUNGEON_REQUEST_FRIEND,
             Keys({{"2", inviter}, {"3", std::string("Isa")}, {"4", 5}, {"5", 14001}}));
    Wait(0.8);
    Tap("OK");
    Wait(0.5);
    ASSERT_EQ(declined.size(), 1u);
    EXPECT_EQ(declined.front()->GetInt("2"), 77);
    ASSERT_EQ(accepted.size(), 1u);
    EXPECT_EQ(accepted.front()->GetInt("2"), 78);
    EXPECT_TRUE(Sees("The room is gone."));
}

TEST_F(PartyRoomTest, RefusedEntryLeavesThePlayerInTheField) {
    ChangeAnswer(Protocol::REQUEST_ENTER_MULTI_DUNGEON, [](auto&&...) { throw Refused{ResultCode::LEVEL_CUT}; });
    DungeonCommands::Request_EnterMultiDungeon(Enter::ENTER, Row(14001));
    Wait(1);
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    EXPECT_FALSE(GameScene_PlayDungeon::Current());
    Tap("OK");
    GoInto(14201, Enter::AUTO_ENTER); // an event dungeon
    EXPECT_TRUE(Sees("Moonlit Orchard"));
}

TEST_F(PartyRoomTest, DungeonForOnePlayerStartsAutomatically) {
    DungeonCommands::Request_EnterMultiDungeon(Enter::ENTER, Row(14301));
    UntilState(State::STAGE_PLAYING);
    Wait(1);
    ClearStage();
    UntilState(State::SHOWING_RESULT);
    Wait(8);
    WaitFor("Pick a card!");
    Wait(8);
    WaitFor("Once more");
    ChangeAnswer(Protocol::REQUEST_OUT_MULTI_DUNGEON, [](auto&&...) { throw Refused{ResultCode::IMPOSSIBLE}; });
    Tap("Leave");
    Wait(1);
    Tap("OK"); // closes the message with the reason
    Wait(0.5);
    Tap("m_dungeonExitBtn"); // the bar with this button is visible again
    Tap("OK");
    UntilPlaying(101);
}

TEST_F(PartyRoomTest, LoadCompleteIsRepeatedWhileWaitingForOthers) {
    const auto answer = [this](int state) {
        Push(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, Keys({{"0", ResultCode::OTHER_LOAD_WAIT->Key}, {"1", state}}));
    };
    GoInto(14001);
    // the test replies instead, as if the server waited longer for the others
    Unanswered({Protocol::REQUEST_DUNGEON_LOAD_COMPLETE});
    const auto& told = Watch(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE);
    Tap("Start");
    UntilState(State::LOADING_START);
    Wait(10);
    ASSERT_EQ(told.size(), 1u);
    answer(-2);
    EXPECT_TRUE(Sees("Waiting for all"));
    Wait(28);
    EXPECT_EQ(told.size(), 1u);
    Wait(4);
    EXPECT_EQ(told.size(), 2u);
    answer(0);
    UntilState(State::STAGE_PLAYING);
    EXPECT_EQ(Scene().stateQueue.end()[-2], "LOADING_DelayedComplete");
    Wait(1);
    answer(7);
    EXPECT_EQ(Scene().curState(), State::STAGE_PLAYING); // the last reply came too late to have any effect
}

/// Isa's phone may go to sleep in the room: she receives nothing, and the others receive nothing from her.
struct SleeperTest : PartyRoomTest {
    SleeperTest() {
        GoInto(14001, Enter::AUTO_ENTER);
        isa.Ask(Protocol::REQUEST_AUTOENTER_MULTI_DUNGEON, Keys({{"1", 14001}, {"2", uint8_t{0}}}));
        Wait(1);
    }
    void GoOn() {
        ClearStage();
        UntilState(State::STAGE_COMPLETE);
        Scene().Request_MoveToNextStage();
    }
    void ExpectHalfAMinute(const char* picture) {
        UntilState(State::LOADING_WaitingOtherUser);
        Wait(0.5);
        EXPECT_TRUE(Sees("Waiting for Isa"));
        Picture(picture);
        Back();
        Wait(0.5);
        EXPECT_TRUE(CanTap("NoButton")) << "the player can still leave";
        Tap("NoButton");
        Wait(25);
        EXPECT_EQ(Scene().curState(), State::LOADING_WaitingOtherUser);
        Wait(5);
        EXPECT_EQ(Scene().curState(), State::STAGE_PLAYING);
        EXPECT_FALSE(Sees("Waiting for"));
    }
    /// Reports that Isa has loaded the map. True if the server lets her play.
    bool HasLoaded(int map) {
        isa.heard.clear();
        isa.Send(Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, Keys({{"1", map}}));
        isa.Settle();
        return std::ranges::count(isa.heard, Protocol::REQUEST_DUNGEON_LOAD_COMPLETE, &Bot::Message::command) > 0;
    }
};

TEST_F(SleeperTest, OthersWaitHalfAMinuteForASleepingPhone) {
    isa.Send(Protocol::DUNGEON_READY_CLIENT);
    isa.Settle();
    Wait(0.5);
    Tap("Start");
    ExpectHalfAMinute("dungeon-waiting-room");
    GoOn();
    UntilState(State::STAGE_PLAYING, 5);
    EXPECT_FALSE(HasLoaded(Row(14001).map_index)) << "after waking up, she is one stage behind";
    GoOn();
    ExpectHalfAMinute("dungeon-waiting");
    EXPECT_TRUE(HasLoaded(Scene().CurDungeonData->map_index)) << "now she can play again";
}

TEST_F(SleeperTest, OthersCanStartWithoutAMemberWhoIsStillLoading) {
    EXPECT_TRUE(Sees("Waiting for all"));
    Wait(30);
    Tap("Start");
    UntilState(State::STAGE_PLAYING, 5);
}

TEST_F(PartyRoomTest, InvitationSwitchesToTheOtherServer) {
    server.Do([&](World& world) { PutOnChannel(*WhoPlays(world, isa.cid), 2); });
    isa.Ask(Protocol::REQUEST_ENTER_MULTI_DUNGEON, Keys({{"1", 14001}, {"2", uint8_t{0}}}));
    isa.Ask(Protocol::REQUEST_DUNGEON_REQUEST_FRIEND, Keys({{"1", Own().CID}, {"2", Own().UID}, {"4", uint8_t{1}}}));
    WaitFor("Isa invites you");
    Wait(0.8);
    Tap("OK");
    Wait(10);
    UntilState(State::WAITING_ROOM);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY));
}

TEST_F(PartyRoomTest, RecruitingMessageSwitchesToTheOtherServer) {
    int joinsHeard = 0; // counts complete joins: the pets are requested near the end
    const auto count = [&](bool isSuccess, auto&&...) { joinsHeard += isSuccess; };
    Protocol::REQUEST_USER_PET_INVEN_LIST->AddEvent(nullptr, count);
    server.Do([&](World& world) { PutOnChannel(*WhoPlays(world, isa.cid), 2); });
    isa.Ask(Protocol::REQUEST_ENTER_MULTI_DUNGEON, Keys({{"1", 14001}, {"2", uint8_t{0}}}));
    DungeonCommands::SendAcceptDungeonPromotion(1, 14001, true, "isa", 2);
    Wait(10);
    UntilState(State::WAITING_ROOM);
    EXPECT_THAT(Places(), ElementsAre(LEADER, PLAYER, EMPTY, EMPTY));
    EXPECT_EQ(joinsHeard, 1);
}

TEST_F(PartyRoomTest, AcceptingIsForgottenIfTheConnectionIsLost) {
    Unanswered({Protocol::REQUEST_DUNGEON_ENTER_PROMOTION});
    const size_t before = GameSettingsManager::Instance()->OnStartGame.Count();
    DungeonCommands::SendAcceptDungeonPromotion(1, 14001, true, "isa", 2);
    Net().Execute_RestartApp(eNetworkConnectType::DEFAULT);
    EXPECT_TRUE(Net().OnCompleteChangeServer.Empty());
    EXPECT_LE(GameSettingsManager::Instance()->OnStartGame.Count(), before)
        << "otherwise it would be sent in his next game";
}

TEST_F(PartyRoomTest, PlayerWithoutWeaponCannotAcceptInvitations) {
    const auto& declined = Watch(Protocol::RESULT_DUNGEON_INVITE_REJECT);
    Own().SetPrimaryWeapon(0);
    Push(Protocol::RESULT_DUNGEON_REQUEST_FRIEND, Keys({{"2", 77}, {"3", std::string("Isa")}, {"4", 5}, {"5", 14001}}));
    Wait(0.8);
    Tap("OK");
    Wait(0.3);
    EXPECT_EQ(declined.size(), 1u);
    EXPECT_TRUE(Sees(AutoPlay::NoWeaponText));
    Tap("OK");
    DungeonCommands::SendAcceptDungeonPromotion(1, 14001, false, "", 0);
    Wait(0.3);
    EXPECT_TRUE(Sees(AutoPlay::NoWeaponText));
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
}

TEST_F(PartyRoomTest, GuildHarvestRoomHasEightPlaces) {
    GoInto(14101, Enter::AUTO_ENTER);
    Picture("dungeon-harvest");
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Picture("dungeon-harvest-upright");
    UseScreen(1280, 720);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Landscape);
    server.Do([&](World& world) {
        ServerGuild& guild = Guilds::In(world).Found(world, Own().CID, "Owls", GuildEmblem(1), "");
        Guilds::In(world).Admit(world, guild, isa.cid);
    });
    plays = true;
    isa.Ask(Protocol::REQUEST_AUTOENTER_MULTI_DUNGEON, Keys({{"1", 14101}, {"2", uint8_t{0}}}));
    isa.Send(Protocol::DUNGEON_READY_CLIENT);
    Wait(1);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    Wait(2);
    EXPECT_THAT(Read("CropPartySidebar"), testing::HasSubstr("Isa"));
    Picture("dungeon-harvest-fight");
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Picture("dungeon-harvest-fight-upright");
}

/// The hero, Isa and six more members of their guild.
class HarvestTest : public PartyRoomTest {
protected:
    struct Member {
        FieldBot bot;
        PartyBot along{bot};
    };
    HarvestTest() {
        uint8_t job = 0;
        for (const char* name : names)
            guild.emplace_back(new Member{{server, {.name = name, .job = uint8_t(job++ % 4 + 1), .level = 60}}});
        server.Do([&](World& world) {
            ServerGuild& owls = Guilds::In(world).Found(world, Own().CID, "Owls", GuildEmblem(1), "");
            Guilds::In(world).Admit(world, owls, isa.cid);
            for (const auto& each : guild) Guilds::In(world).Admit(world, owls, each->bot.cid);
        });
    }
    void Step(double seconds) override {
        PartyRoomTest::Step(seconds);
        if (!plays) return;
        for (const auto& each : guild) {
            each->along.Step();
            each->bot.heard.clear();
            each->bot.Settle();
        }
    }
    static constexpr const char* names[] = {"Bram", "Cleo", "Dara", "Egon", "Fritha", "Gus"};
    std::vector<std::unique_ptr<Member>> guild;
};

TEST_F(HarvestTest, EightMembersHarvestTogether) {
    GoInto(14101, Enter::AUTO_ENTER);
    const auto come = [](FieldBot& bot) {
        bot.Ask(Protocol::REQUEST_AUTOENTER_MULTI_DUNGEON, Keys({{"1", 14101}, {"2", uint8_t{0}}}));
        bot.Send(Protocol::DUNGEON_READY_CLIENT);
    };
    come(isa);
    for (const auto& each : guild) come(each->bot);
    plays = true;
    Wait(1);
    Picture("dungeon-harvest-full");
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    Wait(2);
    for (const char* name : names) EXPECT_THAT(Read("CropPartySidebar"), testing::HasSubstr(name));
    Picture("dungeon-harvest-eight");
    ClearStage();
    UntilState(State::SHOWING_RESULT);
    WaitFor("Dungeon cleared!");
    Wait(1);
    Picture("dungeon-harvest-ranking");
    WaitFor("Pick a card!");
    Wait(2.5);
    Tap("RewardCard"); // each player sees only their own card
    Wait(3);
    Picture("dungeon-harvest-card");
    UntilPlaying(101);
}

TEST_F(PartyRoomTest, PortraitCountersDoNotCoverThePartyList) {
    GoInto(14001);
    Tap("Start");
    UntilState(State::STAGE_PLAYING);
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(2);
    Tap("Party");
    Wait(1);
    Picture("dungeon-fight-upright");
    const auto placeOf = [](std::string_view start) {
        for (const Sight::Text& each : Sight::SeenTexts())
            if (each.shown.starts_with(start)) return each.rect;
        return Rect{};
    };
    EXPECT_GT(placeOf("Monsters").x, placeOf("Advertise").Right()) << "the counters don't cover the party list";
}

TEST_F(PartyRoomTest, WaitingRoomFitsPortraitScreens) {
    GoInto(14001);
    UseScreen(720, 1280);
    ScreenWrapper::SetMode(ScreenWrapper::ScreenMode::Portrait);
    Wait(1);
    Picture("dungeon-room-upright");
    UseScreen(720, 960); // a tablet
    Picture("dungeon-room-tablet");
}

} // namespace
