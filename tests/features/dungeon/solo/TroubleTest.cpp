#include "features/dungeon/DungeonCommands.h"
#include "features/dungeon/party/DungeonUI.h"
#include "game/character/player/health/PlayerHealth.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/data/tables/dungeons/DungeonDataManager.h"
#include "ground/ui/scenes/MapLoadingScreen.h"
#include "tests/features/dungeon/solo/SoloTest.h"

using enum eLocalGameType;

/// Whatever the server replies, the player must get back to the field.
class TroubleTest : public SoloTest {
protected:
    void Refuse(const Protocol* command, const ResultCode* code) {
        ChangeAnswer(command, [code](auto&, auto&, auto&) { throw Refused{code}; });
    }
    void EndStage() {
        MonsterSpawnManager::Instance()->OnEndInfiniteTowerMobSpawn();
        Wait(1);
    }
    int Today() { return 1001 + (OwnLocalGames->day.dayType - 1) * 10; }
    static bool BarShows() { return BattleFieldUI::Instance()->m_dungeonUI->Object().ActiveSelf(); }
};

TEST_F(TroubleTest, RefusedStartLeavesThePlayerInTheField) {
    Join(Veteran());
    Wait(8);
    Refuse(Protocol::REQUEST_DAY_DUNGEON_START, ResultCode::DAY_DUNGEON_DIFF);
    LocalGameCommands::StartLocalGame(Stage(Today()), DAY_DUNGEON);
    Wait(1);
    EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::Field);
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    EXPECT_GE(Hub().channelInfo.roomID, 0);
    EXPECT_TRUE(OwnLocalGames->day.needUpdate());
    EXPECT_FALSE(GameSceneManager::Instance()->mapLoadingPageScreen->Object().ActiveSelf());

    Refuse(Protocol::REQUEST_MONSTER_TOWER_START, ResultCode::IMPOSSIBLE); // refused only after the tower was entered
    LocalGameCommands::StartLocalGame(Stage(10001), INFINITE_TOWER);
    ASSERT_TRUE(Within(20, [] { return GameSceneManager::Instance()->CurScene() == GameScene::LocalDungeon; }));
    UntilPlaying(101);
}

TEST_F(TroubleTest, WeaponIsNeededToEnter) {
    Join(Veteran());
    Wait(8);
    Own().SetPrimaryWeapon(0);
    const std::function<void()> ways[] = {
        [this] { LocalGameCommands::StartLocalGame(Stage(Today()), DAY_DUNGEON); },
        [] {
            const DungeonData& dungeon = *DungeonDataManager::Instance()->GetDungeonInfoDataByID(14001);
            DungeonCommands::Request_EnterMultiDungeon(DungeonCommands::eMultiDungeonEnterType::ENTER, dungeon);
        },
    };
    for (const auto& enter : ways) {
        enter();
        WaitFor("Equip a weapon");
        Tap("OK");
        Wait(1);
        EXPECT_EQ(GameSceneManager::Instance()->CurScene(), GameScene::Field);
        EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    }
}

TEST_F(TroubleTest, StageRefusedByTheServerCountsAsFailed) {
    Join(Veteran());
    Wait(8);
    const ResultCode* code = ResultCode::DUNGEON_TIME_OVER;
    ChangeAnswer(Protocol::REQUEST_DAY_DUNGEON_END, [&code](auto&, auto&, auto&) { throw Refused{code}; });
    const int tickets = OwnLocalGames->day.curPoint;
    Enter(Today(), DAY_DUNGEON);
    Wait(4);
    EndStage();
    Tap("OK"); // closes the server's message
    WaitFor("Stage failed");
    Wait(1);
    Picture("trial-failed");
    EXPECT_EQ(OwnLocalGames->day.curPoint, tickets);

    bool refuses = true; // whether the server refuses, for example because midnight has passed
    ChangeAnswer(Protocol::REQUEST_DAY_DUNGEON_RESTART, [&refuses](auto&, auto&, auto&) {
        if (refuses) throw Refused{ResultCode::DAY_DUNGEON_DIFF};
    });
    Tap("Try again");
    Wait(1);
    Tap("OK");
    Wait(1);
    EXPECT_TRUE(Sees("Stage failed")) << "the result stays open, as there is no other way to continue";
    refuses = false;
    Tap("Try again");
    ASSERT_TRUE(Within(20, [] { return !Scene().isDungeonFinished && !MapLoads(); }));
    Wait(4);
    code = ResultCode::IMPOSSIBLE; // now the server refuses for an unexpected reason
    EndStage();
    UntilPlaying(101);
}

TEST_F(TroubleTest, RefusedExitCanBeTriedAgain) {
    Join(Veteran());
    Enter(4001, ELLY_DUNGEON);
    Wait(4);
    bool refuses = true;
    ChangeAnswer(Protocol::REQUEST_OUT_LOCAL_DUNGEON, [&refuses](auto&, auto&, auto&) {
        if (refuses) throw Refused{ResultCode::IMPOSSIBLE};
    });
    Tap("Leave");
    Tap("OK");
    WaitFor("Couldn't leave");
    Tap("OK");
    Wait(1);
    EXPECT_TRUE(BarShows());
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    Me().playerHealth->StartPlayDeath(); // the stage continues, so the player can still lose it
    WaitFor("Stage failed");
    Wait(1);
    refuses = false;
    Tap("Leave");
    UntilPlaying(101);

    refuses = true;
    Enter(4001, ELLY_DUNGEON);
    Wait(4);
    for (int tries = 0; tries < 2; tries++) {
        Back();
        Tap("OK");
        if (tries == 0) WaitFor("Couldn't leave"), Tap("OK");
    }
    UntilPlaying(101); // after a second refusal, the player leaves without the server's permission
}

TEST_F(TroubleTest, LostConnectionReturnsToTheTitle) {
    Join(Veteran());
    Enter(4001, ELLY_DUNGEON);
    Wait(4);
    Net().Execute_RestartApp(eNetworkConnectType::RECONNECT);
    EXPECT_TRUE(UntilScene(GameScene::Login));
    EXPECT_FALSE(Hub().channelInfo.isWaitingResponse);
    WaitFor("The connection is gone.");
    Picture("title_after_a_lost_connection");
}
