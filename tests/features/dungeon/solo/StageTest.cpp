#include "game/monster/MonsterSpawnManager.h"
#include "tests/features/dungeon/solo/SoloTest.h"

using enum eLocalGameType;

TEST_F(SoloTest, AStageIsPlayedToItsEndAndLeft) {
    Join(Veteran());
    const int gold = Own().Gold(), map = Own().MapIndex;
    Enter(4001, ELLY_DUNGEON);
    Wait(5);
    Picture("solo-stage");
    EXPECT_TRUE(Within(60, [] { return Scene().isDungeonFinished; }));
    EXPECT_TRUE(Scene().isCleared);
    WaitFor("Stage cleared!");
    Wait(1);
    Picture("solo-result");
    EXPECT_GE(Own().Gold(), gold + 500);
    Tap("Leave");
    UntilPlaying(map);
}
