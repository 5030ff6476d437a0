#include "features/dungeon/party/MultiDungeonUI.h"
#include "features/dungeon/select/DungeonSlotTemplate2.h"
#include "game/character/combat/buffs/BuffIconUIManager.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "tests/support/HudWorld.h"

namespace {

class DungeonHudTest : public HudWorld {
protected:
    DungeonHudTest() { Hud().UpdateSceneDependentUIs(GameScene::MultiDungeon); }
    static MultiDungeonUI& Widget() { return *Hud().multiDungeonUI; }
    void Kill(int key) {
        MonsterSpawnManager::Instance()->OnPlayerMonsterKill_AITYPE(MonsterAIType::DUNGEON_NORMAL, key);
        Wait(0.1);
    }
};

TEST_F(DungeonHudTest, KillingAllMonstersOpensTheNextStage) {
    constexpr int meadow = 102; // a stage with nine monsters, and not the last one of its dungeon
    int moves = 0;
    Widget().MoveToProtal = [&] { moves++; };
    Widget().UsablePotionCount.Init(8, 10);
    Widget().Init(meadow);
    EXPECT_TRUE(Sees("Monsters 9/9"));
    EXPECT_TRUE(Sees("8/10"));
    for (int key = 0; key < 8; key++) Kill(key);
    Kill(7); // the same death is reported twice
    EXPECT_TRUE(Sees("Monsters 1/9"));
    EXPECT_FALSE(Widget().AvailableMoveNext());
    Kill(8);
    Wait(1);
    EXPECT_TRUE(Widget().AvailableMoveNext());
    Picture("dungeon-way-on");
    Tap("notificationBox");
    EXPECT_EQ(moves, 1);
    EXPECT_FALSE(Sees("The way on is open!"));
}

TEST_F(DungeonHudTest, LastStageOffersNoNextStage) {
    Widget().Init(201);
    for (int key = 0; key < 4; key++) Kill(key);
    EXPECT_TRUE(Sees("Monsters 0/4"));
    EXPECT_FALSE(Widget().AvailableMoveNext());
    EXPECT_FALSE(Sees("The way on is open!"));
    Widget().Clear();
    EXPECT_FALSE(Sees("Monsters"));
}

TEST_F(DungeonHudTest, SoloStageShowsFloorClockAndAllMonsters) {
    const auto stages = InfiniteTowerDataManager::Instance();
    Hud().UpdateSceneDependentUIs(GameScene::LocalDungeon);
    Widget().Init(*stages->GetStageData(10003)); // three slimes, then three bees, within 45 seconds
    EXPECT_TRUE(Sees("Monsters 6/6"));
    EXPECT_TRUE(Sees("00:45"));
    const float counters = At("notificationRoot").x - 75; // minus half the width of a counter
    Hud().BuffIconUI->Object().Find("buffList")->SetActive(true);
    EXPECT_GT(counters, At("Buff8").x + 14); // the counters must not cover the buffs
    for (int key = 0; key < 5; key++) Kill(key);
    EXPECT_TRUE(Sees("Monsters 1/6"));
    Picture("dungeon-solo-clock");
    Kill(5);
    EXPECT_FALSE(Sees("Monsters"));

    InfiniteTowerData empty{.floor_seq = 999, .inifinity_name_id = 104511}; // no monsters and no time limit
    Widget().Init(empty);
    EXPECT_FALSE(Sees("Monsters"));
    EXPECT_FALSE(Sees(":00"));
}

TEST_F(DungeonHudTest, ScreenFadesToBlackAndBack) {
    std::string events;
    Widget().StartFadingEffect(2, [&] { events += "dark "; }, [&] { events += "back"; });
    Wait(0.9);
    EXPECT_EQ(events, "");
    Wait(0.4);
    EXPECT_EQ(events, "dark ");
    Wait(1);
    EXPECT_EQ(events, "dark back");
    EXPECT_FALSE(Node("fadeEffectMask"));
}

} // namespace
