#include "engine/Clock.h"
#include "engine/Format.h"
#include "features/pvp/arena/GameScene_MultiBrawl.h"
#include "features/pvp/arena/PVPCommands.h"
#include "features/pvp/arena/PVPFieldUI.h"
#include "features/pvp/duel/PVPNotificationUI.h"
#include "game/character/model/CharacterAssemblyData.h"
#include "game/character/player/PlayerForce.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/hud/BattleFieldUI.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/notices/NotificationBase.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "game/party/PartyManager.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/constants/BasisType.h"
#include "ground/data/tables/maps/MapInfoType.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "sample/server/events/Titles.h"
#include "sample/server/field/Veteran.h"
#include "sample/server/growth/AccountBoard.h"
#include "sample/server/pvp/ArenaBots.h"
#include "sample/server/pvp/ArenaSeason.h"
#include "sample/server/pvp/Match.h"
#include "tests/support/FieldTest.h"
#include "tests/support/SameDeeds.h"
#include "user/account/AccountDataManager.h"
#include "user/records/DCharSimpleInfo.h"

#include <set>

using testing::HasSubstr;

/// Another player in the arena.
struct Gladiator : FieldBot {
    Gladiator(Server& server, const std::string& name)
        : FieldBot(server, {.name = name, .level = 20, .map = 102, .x = 540}) {}
    void Enter() {
        Ask(Protocol::REQUEST_OPEN_INFO_PVP);
        Ask(Protocol::REQUEST_START_FREEPVP);
        Await(Protocol::RESULT_PVPMAP_ALL_CHARINFO);
        Settle();
    }
};

class ArenaTest : public FieldTest {
protected:
    static GameScene_MultiBrawl& Arena() { return *GameScene_MultiBrawl::Current(); }
    static int ScoreOf(int cid) {
        for (const auto& each : Arena().Players())
            if (each.cid == cid) return each.score;
        return -1;
    }
    void OpenWindow() {
        Tap("Menu");
        Tap("Battle");
        Tap("Arena");
        WaitFor("To the arena!");
        Wait(1.5);
    }
    void Play(BrawlType type) {
        OnServer([type](::User& user) { ArenaSeason::Of(user.world).next = type; });
    }
    void Enter() {
        OpenWindow();
        Tap("To the arena!");
        UntilInArena();
    }
    void UntilInArena() {
        const auto world = GameSettingsManager::Instance();
        const auto fights = [&] {
            return GameSceneManager::Instance()->CurScene() == GameScene::PVP && world->CurCurMapData() &&
                   world->CurCurMapData()->eMapInfoType == MapInfoType::PVP && !world->IsDuringMapProcess() &&
                   !NetworkManager::isGameLoading() && !GameSceneManager::Instance()->SceneChanging;
        };
        for (int frames = 0; frames < 900 && !fights(); frames++) Wait(1.0 / 30);
        ASSERT_TRUE(fights());
    }
    static Color OutlineOf(int cid) {
        return Seen(cid)->charAssemblyData->characterMaterials.front()->GetColor("_OutlineColor");
    }
    bool IsInField() { return GameSceneManager::Instance()->CurScene() == GameScene::Field; }
    /// Kills with one hit.
    void Kill(FieldBot& killer, int victim) {
        OnServer([victim](::User& user) { PlayedBy(*WhoPlays(user.world, victim)).hp = 1; });
        killer.Strike(victim);
        killer.Settle();
        Settle();
        Wait(0.3);
    }
    /// Unlike Wait, this doesn't take longer over a slow connection, because the match doesn't either.
    void Pass(double seconds) {
        for (; seconds > 0.01; seconds -= 0.1) Wait(0.1);
    }
    void SkipTo(double secondsLeft) {
        double left = 0;
        OnServer([&](::User& user) { left = static_cast<double>(Match::Of(user)->endsAt - user.world.Now()) / 1000; });
        Clock::Advance(left - secondsLeft);
        server.AdvanceTo(Clock::UtcMilliseconds());
        Pass(0.2);
    }
};

TEST_F(ArenaTest, DoubleTapEntersTheArenaOnlyOnce) {
    Join(Veteran());
    Gladiator isa(server, "Isa");
    isa.Enter();
    OpenWindow();
    const auto& asked = Watch(Protocol::REQUEST_START_FREEPVP);
    Tap("To the arena!");
    for (int i = 0; i < 20; i++) TryTap("To the arena!");
    UntilInArena();
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_TRUE(Seen(isa.cid));
    EXPECT_FALSE(Sees("Couldn't start the match."));
}

TEST_F(ArenaTest, ClockIsRightAfterSlowLoading) {
    Join(Veteran());
    OpenWindow();
    Tap("To the arena!");
    Settle();
    Frame(0);
    Frame(8); // while the arena is loading
    UntilInArena();
    Wait(1);
    OnServer([&](::User& user) {
        const long long left = (Match::Of(user)->endsAt - user.world.Now() + 999) / 1000;
        EXPECT_EQ(Read("timer"), Format("{0:00}:{1:00}", left / 60, left % 60));
    });
}

TEST_F(ArenaTest, SeasonRankingsAndRewardsAreShown) {
    Join(Veteran());
    OpenWindow();
    Picture("arena_season");
    EXPECT_TRUE(Sees("Oak Season"));
    for (const char* tab : {"Ranking", "Friends", "Guild"}) {
        Tap(tab);
        Wait(0.3);
        Picture("arena_" + std::string(tab));
    }
    Tap("Ranking");
    Wait(0.2);
    Tap(Target("playerInspectButton").Nth(0));
    Wait(0.5);
    Picture("arena_inspect");
    Tap("Stats");
    Wait(0.3);
    Back();
    EXPECT_TRUE(Sees("Equipment")) << "the back key must close only the stats";
    Back();
    Tap("Season");
    Wait(0.2);
    Tap("Rewards");
    Wait(0.3);
    Picture("arena_rewards");
    Tap("By points");
    Wait(0.2);
    Picture("arena_rewards_points");
    EXPECT_TRUE(Sees("300 to 999 points"));
    Back();
    Wait(0.2);
    Tap(Target("PVPSkillItem").Nth(0));
    Wait(0.1);
    Picture("arena_skill");
    TapAt({0, 150});
    Wait(0.2);
    Tap("Help");
    Wait(0.3);
    Picture("arena_help");
    Tap("OK");

    const int honour = AccountDataManager::Instance()->HonorPoint, gold = Own().Gold();
    Tap("Claim reward");
    Wait(2);
    Picture("arena_reward");
    Wait(4);
    Picture("arena_reward_points");
    Wait(4);
    EXPECT_EQ(Own().Gold(), gold + 13'000) << "5000 for the rank and 8000 for the points";
    EXPECT_EQ(AccountDataManager::Instance()->HonorPoint, honour);
    EXPECT_NE(WhyNot("Claim reward"), "");
    Tap("Bag");
    Wait(1);
    Back();
    Wait(0.5);
    EXPECT_TRUE(Sees("Oak Season"));
    Tap("Pets");
    Wait(1);
    Back();
    Wait(0.5);
    EXPECT_TRUE(Sees("Oak Season"));
}

TEST_F(ArenaTest, BestPlayerReceivesAChestAndATitle) {
    Join(Veteran());
    OnServer([](::User& user) {
        PlayedBy(user).Of<ArenaRecord>().rankPoint = 1'000'000;
        PlayedBy(user).Of<Titles>() = {};
    });
    OpenWindow();
    const int chests = Own().CharItemInfo.GetUserItemCount(3002);
    Tap("Claim reward");
    Wait(2);
    EXPECT_TRUE(Sees("For place 1"));
    EXPECT_EQ(Read("rewardPopupView/Gifts"), "100")
        << "100 diamonds and one chest, not the number of chests that the player has";
    Picture("arena_reward_best");
    Wait(8);
    EXPECT_EQ(Own().CharItemInfo.GetUserItemCount(3002), chests + 1);
    OnServer([](::User& user) {
        constexpr int firstOfTheValley = 401;
        EXPECT_FALSE(PlayedBy(user).Of<Titles>().Grant(firstOfTheValley)) << "the player must already have the title";
    });
}

TEST_F(ArenaTest, SecondRewardIsAnnouncedAfterClosingTheWindow) {
    Join(Veteran());
    OpenWindow();
    Tap("Claim reward");
    Wait(1);
    EXPECT_TRUE(Sees("For place 40"));
    Tap("PVPMainUI/CloseButton");
    WaitFor("For 340 points");
    picturesShowNotices = true;
    Picture("arena_reward_outside");
}

TEST_F(ArenaTest, ArenaIsClosedAfterTheSeason) {
    Join(Veteran());
    OpenWindow();
    OnServer([](::User& user) { ArenaSeason::Of(user.world).endsAt = user.world.Now() - 1000; });
    // the season ends while the window is open
    GameScene_MultiBrawl::PVPSeasonInfo().endTime = ServerTime().AddSeconds(-1);
    Tap("To the arena!");
    WaitFor("There is no season now.");
    Picture("arena_closed");
    Tap("OK");
    EXPECT_NE(WhyNot("To the arena!"), "");
    EXPECT_TRUE(IsInField());
    Tap("PVPMainUI/CloseButton");
    Wait(0.5);
    OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PVP_MAIN);
    WaitFor("There is no season now.");
}

TEST_F(ArenaTest, RewardCanBeClaimedAfterTheSeason) {
    Join(Veteran());
    OnServer([](::User& user) {
        PlayedBy(user).Of<ArenaRecord>() = {.rankPoint = 340};
        ArenaSeason::Of(user.world).endsAt = user.world.Now() - 1000;
    });
    const auto look = [this] {
        OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_PVP_MAIN);
        WaitFor("There is no season now.");
        Tap("OK");
        Wait(0.5);
    };
    look();
    Picture("arena_season_over");
    const int gold = Own().Gold();
    Tap("Claim reward");
    Wait(8);
    EXPECT_EQ(Own().Gold(), gold + 13'000);
    EXPECT_FALSE(CanTap("Claim reward"));
    Tap("PVPMainUI/CloseButton");
    Wait(0.5);

    OnServer([](::User& user) { ArenaSeason::Of(user.world).rewardEndsAt = user.world.Now(); });
    OpenWindow();
    EXPECT_TRUE(Sees("Oak Season") && CanTap("To the arena!"));
    EXPECT_FALSE(Sees("340") || CanTap("Claim reward"));
    Tap("Ranking");
    WaitFor("990"); // the other players keep their points
}

TEST_F(ArenaTest, MeleeCanBePlayedFromStartToEnd) {
    Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::MeleePVP);
    Gladiator isa(server, "Isa");
    auto corin = std::make_unique<Gladiator>(server, "[f99]Co");
    isa.Enter();
    const int maxHp = Me().playerHealth->MaxHP(), honour = AccountDataManager::Instance()->HonorPoint;
    const Vector2 before = PixelOf(Me());
    Enter();
    Picture("arena_melee_start");
    EXPECT_EQ(Me().playerHealth->MaxHP(), maxHp * 3);
    corin->Enter();
    Settle();
    Wait(4);
    Picture("arena_melee");
    ASSERT_EQ(Arena().Players().size(), 3u);
    for (const auto& each : Arena().Players()) // including Isa, who was here first
        EXPECT_EQ(OutlineOf(each.cid), IsOwnCharacter(each.cid) ? Color(0, 1, 0, 1) : Color(1, 0, 0, 1)) << each.name;

    for (int i = 0; i < 3; i++) {
        Kill(isa, corin->cid);
        OnServer([&](::User& user) { PlayedBy(*WhoPlays(user.world, corin->cid)).hp = 100; });
    }
    EXPECT_EQ(ScoreOf(isa.cid), 25);
    EXPECT_EQ(ScoreOf(corin->cid), 10);
    Kill(isa, Own().CID);
    Wait(3);
    Picture("arena_melee_dead");
    EXPECT_EQ(ScoreOf(isa.cid), 30);
    EXPECT_EQ(ScoreOf(Own().CID), 10);
    const int dia = AccountDataManager::Instance()->Dia();
    Tap("forceRevivalButton");
    Wait(0.5);
    EXPECT_EQ(AccountDataManager::Instance()->Dia(), dia - 10);
    EXPECT_FALSE(Me().characterState->isDying);
    OnServer([&](::User& user) { // the server must have the same points
        const auto& fighters = Match::Of(user)->fighters;
        for (const auto& each : Arena().Players()) EXPECT_EQ(fighters.at(each.cid).score, each.score) << each.name;
    });

    CutOff(corin);
    Wait(0.3);
    EXPECT_EQ(Arena().Players().size(), 2u);
    SkipTo(25);
    Wait(1.5);
    Picture("arena_melee_last_seconds");
    SkipTo(0.5);
    Wait(2);
    Picture("arena_melee_result");
    EXPECT_GT(AccountDataManager::Instance()->HonorPoint, honour);
    EXPECT_THAT(Read("PVPResultUI"), HasSubstr("[f99]Co"));
    Tap("PVPResultUI/CloseButton");
    UntilPlaying(hero.map);
    Wait(1);
    Picture("arena_back");
    EXPECT_EQ(Me().playerHealth->MaxHP(), maxHp);
    EXPECT_LT((PixelOf(Me()) - before).Length(), 40);
    OnServer(ExpectSameDeeds);
    OnServer(
        [](::User& user) { EXPECT_EQ(AccountBoard::Of(user).honour, AccountDataManager::Instance()->HonorPoint); });
}

TEST_F(ArenaTest, EightFightersStartInDifferentPlaces) {
    server.Do([](World& world) { ArenaSeason::Of(world).next = BrawlType::MeleePVP; });
    std::list<Gladiator> fighters;
    std::set<int> places;
    for (const char* name : {"Ada", "Bo", "Cy", "Dov", "Ed", "Fay", "Gus", "Hal"}) {
        fighters.emplace_back(server, name).Enter();
        server.Do([&](World& world) { places.insert(PlayedBy(*WhoPlays(world, fighters.back().cid)).x); });
    }
    EXPECT_EQ(places.size(), 8u);
}

TEST_F(ArenaTest, NextMatchStartsWithFreshScores) {
    const Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::TeamBrawl);
    Gladiator isa(server, "Isa");
    isa.Enter();
    Enter();
    SkipTo(0.5);
    Wait(2);
    Picture("arena_draw");
    EXPECT_TRUE(Sees("DRAW"));
    Back();
    UntilPlaying(hero.map);
    isa.Ask(Protocol::REQUEST_OUT_FREE_PVP_DUNGEON);
    isa.Settle();

    Play(BrawlType::MeleePVP);
    Enter();
    Wait(4);
    Picture("arena_second");
    EXPECT_EQ(Arena().Players().size(), 1u);
    EXPECT_EQ(ScoreOf(Own().CID), 10);
    EXPECT_FALSE(Sees("blueTeamPoints"));
    EXPECT_THAT(Read("rankHolder"), HasSubstr("Rowan"));
}

TEST_F(ArenaTest, TeamWithMorePointsWins) {
    const Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::TeamBrawl);
    Gladiator isa(server, "Isa"), foe(server, "Corin"), ally(server, "Dov");
    isa.Enter();
    Enter();
    foe.Enter();
    ally.Enter();
    Settle();
    Wait(4.5);
    Picture("arena_teams");
    const auto teamOf = [](int cid) { return Arena().EverHere(cid)->teamNumber; };
    EXPECT_EQ(teamOf(ally.cid), teamOf(Own().CID));
    EXPECT_EQ(teamOf(foe.cid), teamOf(isa.cid));
    EXPECT_EQ(OutlineOf(isa.cid), (Color{1, 0, 0, 1}));
    EXPECT_EQ(OutlineOf(foe.cid), (Color{1, 0, 0, 1})) << "players who join later need an outline too";
    EXPECT_EQ(OutlineOf(ally.cid), (Color{0, 0, 1, 1}));
    EXPECT_TRUE(PlayerForce::isAlly(ally.cid));
    EXPECT_FALSE(PlayerForce::isAlly(foe.cid));
    OnServer([&](::User& user) { PlayedBy(*WhoPlays(user.world, Own().CID)).hp = 50; });
    ally.Strike(Own().CID);
    ally.Settle();
    Settle();
    Wait(0.5);
    OnServer([](::User& user) { EXPECT_EQ(PlayedBy(user).hp, 50) << "an ally's attack must do no damage"; });

    Kill(foe, Own().CID);
    Wait(0.5);
    EXPECT_EQ(ScoreOf(foe.cid), 5);
    Wait(11);
    Picture("arena_teams_revived"); // the player was revived free of charge
    EXPECT_FALSE(Me().characterState->isDying);
    Kill(ally, foe.cid);
    OnServer([&](::User& user) { PlayedBy(*WhoPlays(user.world, foe.cid)).hp = 100; });
    Kill(ally, foe.cid);
    isa.Ask(Protocol::REQUEST_OUT_FREE_PVP_DUNGEON);
    SkipTo(0.5);
    Wait(2);
    Picture("arena_teams_result");
    EXPECT_THAT(Read("PVPResultUI"), HasSubstr("Isa 0 0 0")) << "a player who has left gets no reward";
    EXPECT_THAT(Read("PVPResultUI"), HasSubstr("Corin 1 5 3"));
    EXPECT_TRUE(Sees("WIN"));
    EXPECT_TRUE(Sees("LOSE"));
    Back();
    UntilPlaying(hero.map);
    EXPECT_FALSE(PlayerForce::isAlly(ally.cid));
}

TEST_F(ArenaTest, TeamKeepsThePointsOfAMemberWhoLeft) {
    Join(Veteran());
    Play(BrawlType::TeamBrawl);
    Gladiator isa(server, "Isa"), foe(server, "Corin"), ally(server, "Dov");
    isa.Enter();
    Enter(); // the player is in the red team
    foe.Enter();
    ally.Enter();
    Settle();
    Wait(1);
    Kill(ally, foe.cid);
    ally.Ask(Protocol::REQUEST_OUT_FREE_PVP_DUNGEON);
    Kill(isa, Own().CID);
    Wait(12); // until the player has revived
    EXPECT_EQ(Read("redTeamPoints"), "5");
    EXPECT_EQ(Read("blueTeamPoints"), "5");
    SkipTo(0.5);
    Wait(2);
    EXPECT_TRUE(Sees("DRAW"));
}

TEST_F(ArenaTest, FormerAllyCanReturnAsAnEnemy) {
    Join(Veteran());
    Play(BrawlType::TeamBrawl);
    Gladiator isa(server, "Isa"), dov(server, "Dov"), bo(server, "Bo");
    isa.Enter();
    Enter(); // the player is in the red team
    dov.Enter();
    bo.Enter();
    Settle();
    Wait(1);
    ASSERT_TRUE(PlayerForce::isAlly(bo.cid));
    for (Gladiator* each : {&dov, &bo}) each->Ask(Protocol::REQUEST_OUT_FREE_PVP_DUNGEON);
    bo.Enter();
    Settle();
    Wait(1);
    EXPECT_FALSE(PlayerForce::isAlly(bo.cid));
    EXPECT_EQ(OutlineOf(bo.cid), (Color{1, 0, 0, 1}));
}

TEST_F(ArenaTest, TeamsFightMonstersAndCanLeaveByTheExit) {
    const Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::TeamPVE);
    Gladiator isa(server, "Isa");
    isa.Enter();
    Enter();
    Wait(1);
    Picture("arena_monsters");
    EXPECT_EQ(OutlineOf(isa.cid), (Color{1, 0, 0, 1}));
    EXPECT_FALSE(MonsterSpawnManager::Instance()->GetMonsterAIList().empty());
    Tap("pvpExit");
    Wait(0.2);
    Tap("OK"); // confirms that the player wants to leave
    UntilPlaying(hero.map);
    Wait(0.5);
    EXPECT_TRUE(IsInField());
    Enter();
    Back();
    Wait(0.2);
    Picture("arena_quit");
    Tap("OK");
    UntilPlaying(hero.map);
}

TEST_F(ArenaTest, MatchEndsEarlyForASinglePlayer) {
    const Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::MeleePVP);
    Enter();
    bool refuses = true;
    ChangeAnswer(Protocol::REQUEST_OUT_FREE_PVP_DUNGEON, [&](::User&, const GSObject&, GSObject&) {
        if (std::exchange(refuses, false)) throw Refused{ResultCode::NOT_VALUE};
    });
    Tap("pvpExit");
    Wait(0.2);
    Tap("OK");
    Wait(0.5);
    EXPECT_FALSE(IsInField());
    EXPECT_EQ(Own().HPRate, 3000) << "the match must go on";
    if (Sees("OK")) Tap("OK");
    SkipTo(51);
    Wait(2);
    Picture("arena_alone");
    EXPECT_TRUE(Sees("The match ended early."));
    Tap("PVPResultUI/CloseButton");
    UntilPlaying(hero.map);
}

TEST_F(ArenaTest, MatchResultArrivesEvenIfRequestedTooEarly) {
    const Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::TeamPVE);
    Gladiator isa(server, "Isa");
    isa.Enter();
    Enter();
    const auto& asked = Watch(Protocol::REQUEST_END_FREEPVP);
    Push(Protocol::RESULT_EXIT_PVPMAP, Keys({{"1", isa.cid}})); // only the client believes that the player is alone
    SkipTo(51);
    Wait(15);
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_EQ(Own().HPRate, 3000) << "the match must go on";
    EXPECT_THAT(Popups(), testing::IsEmpty());

    OnServer([](::User& user) { Match::Of(user)->endsAt += 6000; }); // the server's clock is behind
    SkipTo(6.5);
    Pass(3);
    EXPECT_EQ(asked.size(), 2u);
    Wait(5);
    Picture("arena_end_at_last");
    EXPECT_TRUE(Sees("Results"));
    Tap("PVPResultUI/CloseButton");
    UntilPlaying(hero.map);
}

TEST_F(ArenaTest, UnreadableArenaReturnsToTheField) {
    ExpectError("a match's beginning");
    ExpectError("Request, Response match error."); // the answer comes without a request
    const Hero hero = Veteran();
    Join(hero);
    const auto& leaves = Watch(Protocol::REQUEST_OUT_FREE_PVP_DUNGEON);
    // the message can't be read, and the arena has no exit yet
    Push(Protocol::RESULT_PVPMAP_ALL_CHARINFO, Keys({{"3", std::string("?")}}));
    ASSERT_TRUE(Until([&] { return !leaves.empty(); }));
    UntilPlaying(hero.map);
}

TEST_F(ArenaTest, NoticesDoNotCoverRevivalOrResults) {
    Join(Veteran());
    Play(BrawlType::MeleePVP);
    Gladiator isa(server, "Isa");
    isa.Enter();
    Enter();
    picturesShowNotices = true;
    const auto notices = NotificationUI::OfField();
    WaitFor(262204);
    WaitUntilGone(262204);
    Pass(1);
    BattleFieldUI::Instance()->pvpUI->ShowPVPStartNoti(true); // again, to have its full four seconds
    notices->ShowSmallNotification_Force("Isa has won the first fight!");
    WaitFor("first fight");
    Pass(0.5);
    EXPECT_LT(notices->system_notification_Upper->Object().GetInChildren<CustomTextMesh>()->DrawnBounds().Max().y,
              BattleFieldUI::Instance()->pvpUI->Object().Find("Display/startNotification")->Position().y);
    Picture("arena_notice_below_start");
    Wait(5);
    Kill(isa, Own().CID);
    WaitFor("You have fallen");
    Wait(1); // the window ignores taps at first
    notices->ShowSmallNotification_Force("Isa has won 3 fights in a row!");
    WaitFor("in a row");
    Wait(0.1);
    Picture("arena_notice_below_revival");
    EXPECT_LT(notices->system_notification_Upper->Object().LocalPosition().y, -20)
        << "the notice must be below the window";
    Tap("forceRevivalButton");
    Wait(1);

    SkipTo(0.3);
    Kill(isa, Own().CID);
    for (int tenths = 0; tenths < 40; tenths++) {
        Wait(0.1);
        EXPECT_FALSE(Sees("You have fallen") && Sees("Results")) << tenths;
    }
    Picture("arena_results_of_the_fallen");
    EXPECT_TRUE(Sees("Results"));
}

TEST_F(ArenaTest, DeadPlayerRevivesInTheFieldAfterTheMatch) {
    const Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::MeleePVP);
    Gladiator isa(server, "Isa");
    isa.Enter();
    Enter();
    SkipTo(6);
    picturesShowNotices = true;
    Kill(isa, Own().CID);
    WaitFor("You have fallen");
    Pass(1); // the window ignores taps at first
    Picture("arena_notices");
    Wait(5);
    EXPECT_FALSE(Sees("You have fallen"));
    EXPECT_TRUE(Sees("Results"));
    Tap("PVPResultUI/CloseButton");
    UntilPlaying(hero.map);
    Wait(0.5);
    EXPECT_FALSE(Me().characterState->isDying);
    EXPECT_FALSE(Sees("You have fallen"));
}

TEST_F(ArenaTest, LostConnectionReturnsToThePreviousField) {
    const Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::MeleePVP);
    const int cid = Own().CID, maxHp = Me().playerHealth->MaxHP();
    Enter();
    Wait(1);
    Net().Execute_RestartApp(eNetworkConnectType::RECONNECT, "");
    ASSERT_TRUE(UntilScene(GameScene::Login));
    SignIn();
    Hub().SendJoinGameMap(Listed(cid));
    UntilPlaying(hero.map);
    EXPECT_EQ(Me().playerHealth->MaxHP(), maxHp);
    EXPECT_EQ(Me().playerHealth->HP(), maxHp);
}

TEST_F(ArenaTest, RefusedStartCanBeTriedAgain) {
    const Hero hero = Veteran();
    Join(hero);
    bool refuses = true;
    ChangeAnswer(Protocol::REQUEST_START_FREEPVP, [&](::User&, const GSObject&, GSObject&) {
        if (std::exchange(refuses, false)) throw Refused{ResultCode::NOT_VALUE};
    });
    OpenWindow();
    Tap("To the arena!");
    Wait(1);
    if (Sees("OK")) Tap("OK");
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    EXPECT_FALSE(Net().isQueueingProtocol());
    Tap("PVPMainUI/CloseButton");
    Wait(0.5);
    if (Sees("Battle")) {
        Back();
        Wait(0.5);
    }
    Enter();
    EXPECT_TRUE(Arena().EverHere(Own().CID));
}

TEST_F(ArenaTest, ThreeBotsJoinTheMatch) {
    const Hero hero = Veteran();
    Join(hero);
    Play(BrawlType::MeleePVP);
    ArenaBots gladiators(server);
    gladiators.Step();
    Enter();
    std::set<int> scores;
    for (int tenth = 0; tenth < 250; tenth++) {
        gladiators.Step();
        Wait(0.1);
        for (const auto& each : Arena().Players()) scores.insert(each.score);
        if (tenth != 120) continue;
        Picture("arena_gladiators");
        OnServer([](::User& user) {
            for (::User* each : Room::Of(user).Members()) PlayedBy(*each).hp = 50;
        });
    }
    EXPECT_EQ(Arena().Players().size(), 4u);
    EXPECT_GT(scores.size(), 1u) << "somebody must have won a fight";
}

TEST_F(ArenaTest, BotsDoNotOnlyFightEachOther) {
    Join(Veteran());
    Play(BrawlType::MeleePVP);
    ArenaBots gladiators(server);
    Enter();
    const auto& attacks = Watch(Protocol::REQUEST_ATTACK_FIELD_MONSTER);
    constexpr int grace = 140, longest = 110; // in tenths of a second, like the loop
    size_t seen = 0;
    for (int tenth = 0, lastAttack = grace; tenth < 1000; tenth++) {
        OnServer([](::User& user) {
            for (::User* each : Room::Of(user).Members()) PlayedBy(*each).hp = PlayedBy(*each).MaxHp();
        });
        gladiators.Step();
        Wait(0.1);
        for (; seen < attacks.size(); seen++)
            if (attacks[seen]->GetIntArray("7").at(0) == Own().CID) lastAttack = std::max(tenth, grace);
        ASSERT_LT(tenth - lastAttack, longest) << tenth;
    }
}

TEST_F(ArenaTest, OutlinesShowTheTeams) {
    Join(Veteran());
    Play(BrawlType::TeamBrawl);
    ArenaBots gladiators(server);
    Gladiator isa(server, "Isa");
    Enter();
    gladiators.Step();
    isa.Enter();
    Wait(4);
    Picture("arena_friends");
    const int blue = static_cast<int>(GameScene_MultiBrawl::eEventPVPTeam::BLUE);
    EXPECT_EQ(Arena().Players().size(), 5u);
    for (const auto& each : Arena().Players())
        EXPECT_EQ(each.teamNumber == blue, OutlineOf(each.cid) != (Color{1, 0, 0, 1})) << each.name;
    EXPECT_EQ(Arena().EverHere(isa.cid)->teamNumber, blue);
}

TEST_F(ArenaTest, BotsCannotHitAPlayerAboveThem) {
    Join(Veteran());
    Play(BrawlType::MeleePVP);
    ArenaBots gladiators(server);
    gladiators.Step();
    Enter();
    const Vector2 ground = PixelOf(Me());
    Me().playerMovement->SetToPosition(5.6f, ground.y / 100 - 3);
    for (int tenth = 0; tenth < 250; tenth++) {
        gladiators.Step();
        Wait(0.1);
    }
    Picture("arena_ledge");
    EXPECT_LT(PixelOf(Me()).y, ground.y - 120);
    EXPECT_EQ(Me().playerHealth->HP(), Me().playerHealth->MaxHP());
}

TEST_F(ArenaTest, NotificationsRiseAndFade) {
    Join(Veteran());
    Play(BrawlType::MeleePVP);
    Enter();
    Wait(4);
    const auto display = BattleFieldUI::Instance()->pvpUI;
    for (int i = 1; i <= 5; i++) {
        const auto line = display->AddNotification();
        line->text->SetText("Notice " + std::to_string(i));
        line->notiKillGO->SetActive(i == 4);
        line->notiKillTMesh->SetText("4");
        line->Init(5);
        line->Init(1); // ignored, as the line is already fading
        Wait(0.7);
    }
    Picture("arena_notifications");
    EXPECT_TRUE(Sees("Notice 5"));
    Wait(5);
    EXPECT_FALSE(Sees("Notice 5"));
}

TEST_F(ArenaTest, PotionsAreLimitedAndASoloPartyIsLeft) {
    Join(Veteran());
    Play(BrawlType::MeleePVP);
    Gladiator isa(server, "Isa");
    isa.Enter();
    for (int drunk = 0; drunk <= ArenaSeason::PotionLimit; drunk++) {
        OnServer([&](::User& user) {
            PlayedBy(*WhoPlays(user.world, isa.cid)).hp = 1;
            PlayedBy(*WhoPlays(user.world, isa.cid)).potions = 5;
        });
        const auto answer = isa.Ask(Protocol::REQUEST_CONSUME_HP_ITEM, Keys({{"1", uint8_t{1}}}));
        EXPECT_EQ(answer->ContainsKey("4"), drunk < ArenaSeason::PotionLimit) << drunk;
        Wait(BasisType::POTION_COOL_TIME->GetInt() * 0.001 + 0.1);
    }
    PartyManager::Instance()->Request_CreateParty();
    Wait(0.5);
    Back(); // closes the party's window
    Wait(0.3);
    Enter();
    EXPECT_FALSE(PartyManager::Instance()->g_bClientIsOnParty());
}

TEST(ArenaScoreTest, MeleeStealsHalfThePointsAndTeamsCountKills) {
    const struct {
        BrawlType type;
        int killer, victim, killerAfter, victimAfter, victimStreak;
    } cases[] = {{BrawlType::MeleePVP, 10, 10, 15, 10, 0},
                 {BrawlType::MeleePVP, 10, 15, 17, 10, 0},
                 {BrawlType::MeleePVP, 10, 30, 25, 15, 0},
                 {BrawlType::TeamBrawl, 5, 30, 10, 30, 2},
                 {BrawlType::TeamPVE, 0, 0, 5, 0, 2}};
    for (const auto& each : cases) {
        ArenaScore killer{each.killer}, victim{each.victim, 2};
        killer.Kill(victim, each.type, 5);
        EXPECT_EQ(killer.score, each.killerAfter);
        EXPECT_EQ(killer.multiKillCount, 1);
        EXPECT_EQ(victim.score, each.victimAfter);
        EXPECT_EQ(victim.multiKillCount, each.victimStreak);
    }
}
