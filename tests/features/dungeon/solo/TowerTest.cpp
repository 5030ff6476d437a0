#include "game/character/player/health/PlayerHealth.h"
#include "sample/server/dungeon/TowerSeason.h"
#include "tests/features/dungeon/solo/SoloTest.h"

using namespace testing;

class TowerTest : public SoloTest {
protected:
    void Climb(const char* button) {
        Tap(button);
        WaitFor("Enter all the same?"); // few potions
        Tap("OK");
        ASSERT_TRUE(Within(20, [] { return GameSceneManager::Instance()->CurScene() == GameScene::LocalDungeon && !MapLoads(); }));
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
    Wait(8);
    Me().playerHealth->StartPlayDeath();
    WaitFor("Stage failed");
    Wait(1);
    Picture("tower-failed");
    Tap("Leave");
    UntilPlaying(101);

    Open(UIControlType::WINDOW_INFINITE_TOWER);
    EXPECT_EQ(OwnLocalGames->tower.floor, 1);
    Picture("tower-second-floor");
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
