#include "features/dungeon/select/DungeonSelectUI.h"
#include "tests/features/dungeon/solo/SoloTest.h"

using namespace testing;

TEST_F(SoloTest, TheHubLeadsToEachKindOfDungeon) {
    Join(Veteran());
    Open(UIControlType::GAME_POPUP_DUNGEON_TYPE_SELECT);
    Picture("dungeon-kinds");
    Tap(Target("Enter").Nth(1));
    Wait(1);
    Picture("party-dungeons");
    Tap(Target("selectRewardListButton"));
    Wait(1);
    Picture("dungeon-drops");
}
