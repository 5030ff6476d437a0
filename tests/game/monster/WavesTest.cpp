#include "game/world/GameSettingsManager.h"
#include "ground/data/tables/dungeons/InfiniteSpawnData.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "tests/game/monster/MonsterTest.h"

using testing::ElementsAre, testing::IsEmpty, testing::Pair;

class WavesTest : public MonsterTest {
protected:
    void Start(std::vector<InfiniteSpawnData> waves, int delay, SpawnType type = SpawnType::LOCAL) {
        Join({.level = 30, .map = meadow});
        Spawner().OnStartInfiniteTowerMobSpawn.Add({}, [this] { events += "start "; });
        Spawner().OnEndInfiniteTowerMobSpawn.Add({}, [this] { events += "end"; });
        rows = std::move(waves);
        std::vector<const InfiniteSpawnData*> list;
        for (const auto& row : rows) list.push_back(&row);
        Spawner().StartSpawn(*GameSettingsManager::Instance()->CurCurMapData(), list,
                             MobArrangeManager::Instance()->GetData_MOBARRANGE(1), type, delay);
    }
    static InfiniteSpawnData Slimes(int id, uint8_t wave, uint8_t initial, int max, uint8_t force = 0) {
        return {.inifinity_id = id, .wave = wave, .mob_id = 5001, .mob_size = 100, .initial_spawn = initial,
                .force_respawn_count = force, .max_spawn = max, .respawn_time = 10, .respawn_count = 3};
    }
    static std::vector<int> Living() {
        std::vector<int> keys = Spawner().GetMonsterKeyList();
        std::erase_if(keys, [](int key) { return StateOf(key) == DEAD; });
        std::ranges::sort(keys);
        return keys;
    }
    static void KillAll() {
        for (int key : Living()) Kill(key);
    }

    std::vector<InfiniteSpawnData> rows;
    std::string events;
};

TEST_F(WavesTest, WavesFollowEachOtherUpToAGap) {
    // the second wave begins with more monsters than its limit
    Start({Slimes(8, 2, 3, 2), Slimes(7, 1, 2, 6), Slimes(9, 4, 1, 1)}, 2);
    Wait(1.9);
    EXPECT_THAT(std::pair(events, Living()), Pair("", IsEmpty()));
    Wait(0.2);
    EXPECT_THAT(Living(), ElementsAre(7001, 7002));
    Wait(10);
    EXPECT_THAT(Living(), ElementsAre(7001, 7002, 7003, 7004, 7005));
    KillAll();
    Wait(10);
    EXPECT_THAT(Spawner().GetMonsterKeyList(), ElementsAre(7006));
    KillAll();
    Wait(2.9);
    EXPECT_THAT(Living(), IsEmpty());
    Wait(0.4);
    EXPECT_THAT(Living(), ElementsAre(8001, 8002, 8003));
    EXPECT_EQ(events, "start ");
    KillAll();
    Wait(0.2);
    EXPECT_EQ(events, "start end");
    EXPECT_EQ(Spawner().GetMonsterKillCount(5001), 9);
}

TEST_F(WavesTest, MissingMonstersAreReplacedAndAClearEndsAllWaves) {
    Start({Slimes(7, 1, 1, 9, 1)}, 0);
    ASSERT_THAT(Living(), ElementsAre(7001));
    StandAt(XOf(7001));
    // monsters that are peaceful in the field attack here, even a much stronger hero
    EXPECT_TRUE(Within(6, [] { return Monster(7001).aggro.isPlayerMine(); }));
    KillAll();
    Wait(0.1);
    EXPECT_THAT(Living(), ElementsAre(7002, 7003, 7004));
    Spawner().ClearMonsters();
    Wait(11);
    EXPECT_THAT(std::pair(events, Living()), Pair("start ", IsEmpty()));
}
