#include "engine/Scene.h"
#include "features/dungeon/local/tower/InfiniteTowerRanking.h"
#include "game/character/player/AutoPlay.h"
#include "game/character/player/health/PlayerHealth.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/server/account/Mailbox.h"
#include "sample/server/dungeon/TowerSeason.h"
#include "tests/features/dungeon/solo/SoloTest.h"

using enum eLocalGameType;

class TowerTest : public SoloTest {
protected:
    void WaitForEnd() {
        ASSERT_TRUE(Within(60, [] { return SoloTest::Scene().isDungeonFinished; }));
        ASSERT_TRUE(Within(20, [] {
            return OrvaneUIManager::FindUIControlByUIView(UIControlType::INFINITE_TOWER_RESULT_UI).Get() != nullptr;
        }));
        Wait(1);
    }
    void Climb(const char* button) {
        Tap(button);
        WaitFor("Enter all the same?"); // few potions
        Tap("OK");
        ASSERT_TRUE(IsInside());
    }
};

TEST_F(TowerTest, FloorsAreClimbedOneByOne) {
    Join(Veteran());
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    Picture("tower");
    Climb("Enter");
    Wait(4);
    Picture("tower-floor");
    EXPECT_TRUE(Within(60, [] { return Scene().isDungeonFinished; }));
    WaitFor("Floor 1 cleared!");
    Wait(1);
    Picture("tower-first-clear");
    Tap("Next floor");
    ASSERT_TRUE(Within(20, [] { return !Scene().isDungeonFinished && !MapLoads(); }));
    EXPECT_EQ(Scene().sceneData.floorSeq(), 10002);
    Wait(2); // before the last monster falls
    Me().playerHealth->StartPlayDeath();
    WaitFor("Floor 2 not cleared");
    Wait(1);
    Picture("tower-failed");
    Tap("Leave");
    UntilPlaying(101);

    Open(UIControlType::WINDOW_INFINITE_TOWER);
    EXPECT_EQ(OwnLocalGames->tower.floor, 1);
    Picture("tower-second-floor");
    Tap(Target("FloorDescButton").Nth(1));
    Wait(1);
    Picture("tower-stats");
    Tap("CloseButton");
    Tap("Rewards");
    Wait(1);
    Picture("tower-rewards");
}

TEST_F(TowerTest, BetweenSeasonsItIsClosed) {
    Join(Veteran());
    server.Do([](World& world) { TowerSeason::Of(world).endsAt = world.Now() - 60'000; });
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    WaitFor("The next season begins in 23:5");
    Picture("tower-closed");
    server.Do([](World& world) { TowerSeason::Of(world).isLast = true; });
    Tap("CloseButton");
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    WaitFor("No new season has been announced");
}

TEST_F(TowerTest, TheListRestsOnAFloor) {
    Join(Veteran());
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    Drag("floorScrollArea", {0, -260});
    Wait(2);
    Picture("tower-higher");
    EXPECT_FALSE(Sees("Enter")); // nobody can skip floors
    EXPECT_FALSE(Sees("Floor 1"));
    EXPECT_TRUE(Sees("Floor "));

    for (int page = 1; page < 4; page++) {
        ::Scene::FindAll<InfiniteTowerRanking>().at(0)->Object().GetInChildren<Kit2dUIScrollableArea>()->SetValue(1);
        Wait(0.2);
        Drag("rankScrollArea", {0, 40});
        Wait(0.5);
    }
    EXPECT_TRUE(Sees("Juno")); // the last of 25
    Picture("tower-last-ranks");
}

TEST_F(TowerTest, AReplayBeatsTheRecordAndCostsAnEntry) {
    Join(Veteran());
    Wait(8);
    Enter(10001, INFINITE_TOWER);
    WaitForEnd();
    EXPECT_EQ(OwnLocalGames->tower.floor, 1);
    Tap("Leave");
    UntilPlaying(101);
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    const int entries = OwnLocalGames->tower.curPoint;
    Tap(Target("1").Nth(1)); // the plate of the floor
    Wait(0.5);
    Picture("tower-again");
    Climb("Enter again");
    WaitForEnd();
    Picture("tower-again-result");
    EXPECT_EQ(OwnLocalGames->tower.floor, 1);
    EXPECT_EQ(OwnLocalGames->tower.curPoint, entries - 1);
}

TEST_F(TowerTest, TheNextSeasonBringsALetterForThePlaceInTheLast) {
    Join(Veteran());
    Wait(8);
    Enter(10001, INFINITE_TOWER);
    WaitForEnd();
    Tap("Leave");
    UntilPlaying(101);
    const auto letters = [this] {
        int count = 0;
        OnServer([&](::User& user) {
            for (const auto& letter : user.account->Of<Mailbox>().letters) count += letter.gift.contents_id == 925190;
        });
        return count;
    };
    EXPECT_EQ(letters(), 0);
    server.Do([](World& world) { TowerSeason::Of(world).endsAt = world.Now() - TowerSeason::rest; });
    Open(UIControlType::WINDOW_INFINITE_TOWER);
    EXPECT_EQ(OwnLocalGames->tower.floor, 0);
    EXPECT_EQ(letters(), 1);
    Tap("CloseButton");
    Wait(0.5);
    Tap("Mail");
    WaitFor("The season of the tower has ended.");
    Picture("tower-letter");
}

TEST_F(TowerTest, ASeasonMayEndWhileOneClimbs) {
    Join(Veteran());
    Wait(8);
    ChangeAnswer(Protocol::REQUEST_MONSTER_TOWER_START,
                 [](::User& user, auto&, auto&) { TowerSeason::Of(user.world).endsAt = user.world.Now(); });
    Enter(10001, INFINITE_TOWER);
    WaitForEnd();
    Tap("OK"); // the server's message
    WaitFor("The season has ended");
    Picture("tower-season-over");
    EXPECT_EQ(OwnLocalGames->tower.floor, 0);
}

TEST_F(TowerTest, TimeRunsOut) {
    Join(Veteran());
    Wait(8);
    Enter(10001, INFINITE_TOWER);
    Wait(5);
    Me().playerAI->StopAuto();
    Frame(130); // more than it has
    Wait(0.2);
    EXPECT_TRUE(Scene().isDungeonFinished);
    EXPECT_FALSE(Scene().isCleared);
}
