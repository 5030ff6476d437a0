#include "game/world/GameSettingsManager.h"
#include "game/world/PlacesOnMap.h"
#include "ground/data/tables/maps/MapNodeTree.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "ground/data/tables/monsters/RandomDataManager.h"
#include "tests/game/monster/MonsterTest.h"

using testing::AllOf, testing::AnyOf, testing::ElementsAre, testing::FieldsAre, testing::Ge, testing::Le, testing::_;

class PatrolTest : public MonsterTest {};
class SharedDrawsTest : public SampleWorld {};

TEST_F(SharedDrawsTest, DrawsByIndexIncludeTheirUpperLimitSeededOnesDont) {
    RandomDataManager& table = *RandomDataManager::Instance(); // the table begins with 21222, 9886, 25875, 3164
    table.Seed = 0;
    EXPECT_EQ(table._GetRandom(3, 5, 7), 7);
    EXPECT_EQ(table._GetRandom(3, 9, 2), 9);
    EXPECT_EQ(table.GetRandom(5, 2), 5);
    EXPECT_EQ(table.GetRandom(10, 20), 16);
    EXPECT_EQ(table.getRandom(), 25875);
}

TEST_F(PatrolTest, MeadowMonstersFollowTheirPatternsOnTheirGround) {
    Join({.level = 30, .map = meadow}); // level 30, so the bees don't attack
    ASSERT_THAT(Spawner().GetMonsterKeyList(), ElementsAre(1000, 1001, 1002, 1003, 2000, 3000, 3001, 3002, 3003));
    StandAt(11.5f);

    std::map<int, float> walked;
    for (int step = 0; step < 80; step++) {
        std::map<int, float> before;
        for (int key : Spawner().GetMonsterKeyList()) before[key] = XOf(key);
        Wait(0.25);
        for (const auto& [key, x] : before) {
            SCOPED_TRACE(key);
            const MonsterMovement& movement = *Monster(key).monsterMovement;
            walked[key] += std::fabs(XOf(key) - x);
            ASSERT_NEAR(Monster(key).Object().Position().y, key == 2000 ? -6.4f : ground, 0.3f);
            ASSERT_THAT(XOf(key), AllOf(Ge(movement.MSpawnArea.x - 0.2f), Le(movement.MSpawnArea.Right() + 0.2f)));
            // At first the monster moves faster, to catch up with the room's clock.
            if (step < 60 || !movement.nPatternDatas.isReady) continue;
            const float canWalk = 2 * movement.MBaseSpeed * movement.nPatternDatas.StateTime();
            ASSERT_LE(std::fabs(XOf(key) - movement.nPatternDatas.NextPos().x), canWalk + 1);
        }
    }
    EXPECT_GE(std::ranges::count_if(walked, [](const auto& each) { return each.second > 2; }), 5);
    EXPECT_TRUE(Spawner().playerAggroList.empty());
    Picture("monsters_meadow");
}

TEST_F(PatrolTest, PatternIsChosenFromTheSharedTableInAFixedOrder) {
    Join({.map = meadow});
    // Random numbers from index 0 on: 21222, 9886, 25875, 3164, 4747, 6168.
    MonsterAIGameData ai({.move_speed = 100, .idle_prob = 800, .idle_time_min = 1000, .idle_time_max = 1999,
                          .move_prob = 750, .move_time_min = 1000, .move_time_max = 1999, .pattern_count = 1});
    const auto steps = [](const PatternDataValues& pattern) {
        std::vector<std::array<int, 3>> all;
        for (const auto& step : pattern.patternList) all.push_back({step.x, step.y, step.time});
        return all;
    };
    using Step = std::array<int, 3>;

    int seed = 0;
    const PatternDataValues free(seed, ai, {9, ground}, {5, -7.92f, 8, 0.72f}, 0);
    EXPECT_THAT(steps(free), ElementsAre(Step{900, -800, 1222}, Step{713, -800, 1875}, Step{900, -800, 1878}));
    EXPECT_EQ(seed, 5);

    seed = 0;
    const PatternDataValues atTheEdge(seed, ai, {9, ground}, {8.5f, -7.92f, 4, 0.72f}, 0);
    EXPECT_THAT(steps(atTheEdge), ElementsAre(_, Step{850, -800, 1875}, Step{900, -800, 502}));

    seed = 0;
    ai.baseData.move_prob = 700; // now the monster rests where it would have turned around
    const PatternDataValues lost(seed, ai, {9, ground}, {5, -7.92f, 8, 0.72f}, 0);
    EXPECT_THAT(std::tuple(lost.isReady, seed, lost.StateTime(), lost.NextPos().x), FieldsAre(false, 0, 1, 9));

    PatternDataValues played = free;
    Hub().channelInfo.startedTime = 3 * 4.975 + 1.5 - Hub().channelInfo.realTimeSinceEnter();
    played.SetCurPatternCount();
    EXPECT_FLOAT_EQ(played.NextPos().x, 7.13f);
    EXPECT_NEAR(played.StateTime(), 1.597f, 0.001f);
}

TEST_F(PatrolTest, SeedIsPassedFromMonsterToMonster) {
    Join({.map = meadow});
    const auto placesFrom = [&](int seed) {
        RandomDataManager::Instance()->Seed = seed;
        Spawner().PartyMonsterRelocation();
        std::vector<float> places;
        for (int key : Spawner().GetMonsterKeyList()) places.push_back(XOf(key));
        return places;
    };
    const auto first = placesFrom(0);
    EXPECT_FLOAT_EQ(first[0], (480 + 21222 % 801) / 100.f);
    EXPECT_FLOAT_EQ(first[1], RandomDataManager::Instance()->_GetRandom(Monster(1000).endRandSeed, 480, 1280) / 100.f);
    EXPECT_NE(placesFrom(7), first);
    EXPECT_EQ(placesFrom(0), first);
}

TEST_F(PatrolTest, SearchPrefersTheSamePlatformAndAttackers) {
    Join({.level = 30, .map = meadow});
    FieldBot isa(server, {.name = "Isa", .map = meadow});
    Wait(4);
    const int upperLine = Monster(2000).CharacterState().currentATRLine();
    const int lowerLine = Monster(1000).CharacterState().currentATRLine();
    for (int key : {1000, 1001, 1002, 2000}) Monster(key).playerDis.SqrD = key == 2000 ? 40 : key == 1000 ? 20 : 10;
    const auto nearest = [&](int line) {
        const auto found = Spawner().GetNearestMonsterAI({77, 1000, 1001, 1002, 2000}, line, true, true, true, true);
        return found ? found->monsterKey() : 0;
    };
    EXPECT_EQ(nearest(-1), 1001); // if two monsters are equally near, the first one
    EXPECT_EQ(nearest(upperLine), 2000);
    Hit(1000, Own().CID, 1);
    EXPECT_EQ(nearest(lowerLine), 1000);
    Hit(1001, isa.cid, 1);
    EXPECT_EQ(nearest(-1), 1002);
    Kill(1002);
    EXPECT_EQ(nearest(-1), 1000);

    const auto [x, y] = GetMapXY(MapNodeMobLeap(meadow, 5002));
    const auto column = [](int bee) { return Monster(bee).CharacterState().currentX; };
    EXPECT_THAT(x, AnyOf(column(3000), column(3001), column(3002), column(3003)));

    // New monsters reuse the place of the last one that was removed.
    Spawner().ClearMonster(&Monster(1001));
    Spawner().ClearMonster(&Monster(1003));
    Spawner().StartSpawn(99, 0, 1, 5001, 77, {}, SpawnType::AI_FIELD_SPAWN);
    EXPECT_THAT(Spawner().GetMonsterKeyList(5001, MonsterAIType::NONE), ElementsAre(1000, 1002, 77, 2000));
    EXPECT_FLOAT_EQ(XOf(77), 12.8f);
}

TEST_F(PatrolTest, MonsterThatFallsOffIsMovedBack) {
    Join({.level = 30, .map = meadow});
    Wait(4);
    Monster(2000).monsterMovement->SetToPosition(XOf(2000), ground); // the monster is now below its platform
    EXPECT_TRUE(Within(8, [&] { return std::fabs(Monster(2000).Object().Position().y + 6.4f) < 0.02f; }));

    Monster(slime).monsterMovement->SetToPosition(5, 7);
    Wait(0.1);
    EXPECT_EQ(Monster(slime).CharacterState().movementState, MovementStates::Air);
    Wait(1);
    EXPECT_NEAR(Monster(slime).Object().Position().y, ground, 0.02f);
}
