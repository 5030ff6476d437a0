// A meadow full of fighting players. Four times the players and monsters may take at most 8 times as long, and a
// frame may have at most 200 draw calls, whatever the players wear.
#include "app/settings/powersaving/PowerSavingManager.h"
#include "benchmarks/ProcessorTime.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "game/monster/MonsterAI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "sample/server/field/fight/DamageList.h"
#include "tests/support/FieldTest.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int mostDrawCalls = 200;

/// Alike: all are knights. Different: they have all jobs, and costumes in all dyes.
enum class Dress { Alike, Different };

Hero Fighter(int i, Dress dress) {
    Hero hero{.name = "Bot" + std::to_string(i), .job = 2, .map = 102};
    if (dress == Dress::Alike) return hero;
    hero.job = static_cast<uint8_t>(1 + i % 4);
    hero.gender = static_cast<uint8_t>(1 + i / 4 % 2);
    const auto dye = [&](int part) { return static_cast<int16_t>(101 + i / part % 8); };
    hero.items = {{2221, dye(1), ITEM_POS::C_HELMET}, {2222, dye(2), ITEM_POS::C_ARMOR},
                  {2224, dye(3), ITEM_POS::C_PANTS}, {2225, dye(5), ITEM_POS::C_CAPE}};
    return hero;
}

class Brawl : public FieldTest {
public:
    explicit Brawl(Dress dress = Dress::Alike) : dress(dress) {
        Join({.level = 10, .map = 102, .x = 880, .y = 784});
        Wait(1);
    }

    /// Adds players up to this number, with two slimes for each.
    void GrowTo(int players) {
        MonsterSpawnManager& monsters = *MonsterSpawnManager::Instance();
        const auto slimes = monsters.GetMonsterAI(1000)->monsterDatas.monsterSpawnData;
        for (int i = static_cast<int>(bots.size()); i < players; i++) {
            const int x = 500 + i * 190 % 760;
            Hero hero = Fighter(i, dress);
            hero.x = x;
            hero.y = 784;
            bots.emplace_back(server, hero);
            for (int key : {KeyOf(i), KeyOf(i) + 1})
                monsters.CreateMonster(slimes, key, slimes->GetSpawnPos(static_cast<float>(x) / 100, -7.8f), seed);
        }
        Wait(3);
    }

    /// Draws nothing unless the screen is open. The attacks don't go through the server.
    double SecondsAFrame() {
        constexpr int frames = 180;
        Fight(60);
        const double start = ProcessorSeconds();
        Fight(frames);
        return (ProcessorSeconds() - start) / frames;
    }

    double SecondsADrawnFrame() {
        Screen::Open({.width = 1280, .height = 720, .visible = false});
        const double seconds = SecondsAFrame();
        Screen::Close();
        return seconds;
    }

    int DrawCalls() {
        Screen::Open({.width = 1280, .height = 720, .visible = false});
        Fight(30); // until the pictures are loaded and the first attacks show
        const int calls = drawStats.drawCalls;
        Screen::Close();
        return calls;
    }

private:
    static int KeyOf(int player) { return 1100 + player * 2; }

    /// Each player attacks twice a second, but not all in the same frame, and too weakly to kill.
    void Fight(int frames) {
        for (int end = frame + frames; frame < end; frame++) {
            for (int i = 0; i < std::ssize(bots); i++)
                if ((frame + i) % 30 == 0) Strike(i);
            Frame(1.0 / 60);
        }
    }

    void Strike(int player) {
        FieldBot& bot = bots[static_cast<size_t>(player)];
        DamageList list;
        for (int key : {KeyOf(player), KeyOf(player) + 1})
            list.Add(AttackPacketType::Damage, {AttackPacketType::Monster, key}, 1, int16_t{0});
        const auto result = Keys({{"0", ResultCode::SUCCESS->Key}, {"1", int16_t{0}}, {"2", int16_t{112}},
                                  {"4", Packed(bot.X(), -bot.y, true)}, {"5", bot.cid}, {"6", uint8_t{1}}, {"7", -1},
                                  {"mmi", Hub().channelInfo.roomID}});
        result->PutGSArray("3", list.entries);
        Net().RecvProtocol(Protocol::REQUEST_ATTACK_FIELD_MONSTER, result);
    }

    void TestBody() override {}
    const Dress dress;
    std::deque<FieldBot> bots;
    int seed = 0, frame = 0;
};

void FortyFightersAgainstTen(benchmark::State& state) {
    for (auto _ : state) {
        Brawl brawl;
        brawl.GrowTo(10);
        const double ten = brawl.SecondsAFrame();
        brawl.GrowTo(40);
        const double forty = brawl.SecondsAFrame();
        state.SetIterationTime(forty);
        state.counters["times ten"] = forty / ten;
        const int calls = brawl.DrawCalls();
        state.counters["draw calls"] = calls;
        if (calls > mostDrawCalls) state.SkipWithError("more than 200 draw calls");
        if (forty > 8 * ten) state.SkipWithError("40 players and 80 monsters cost more than 8 times 10 and 20");
    }
}
BENCHMARK(FortyFightersAgainstTen)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

void FortyFightersInAllDyes(benchmark::State& state) {
    for (auto _ : state) {
        Brawl brawl(Dress::Different);
        brawl.GrowTo(40);
        const int calls = brawl.DrawCalls();
        state.counters["draw calls"] = calls;
        if (calls > mostDrawCalls) state.SkipWithError("more than 200 draw calls");
    }
}
BENCHMARK(FortyFightersInAllDyes)->Iterations(1);

/// In power-saving mode the screen goes dark while the game continues, with at most half the draw calls.
void AFightInTheDark(benchmark::State& state) {
    for (auto _ : state) {
        Brawl brawl;
        brawl.GrowTo(20);
        const int lit = brawl.DrawCalls();
        state.counters["draw calls"] = lit;
        state.counters["ms"] = brawl.SecondsADrawnFrame() * 1e3;
        PowerSavingManager::Instance()->Enter();
        brawl.Wait(1);
        const int dark = brawl.DrawCalls();
        state.counters["draw calls dark"] = dark;
        state.counters["ms dark"] = brawl.SecondsADrawnFrame() * 1e3;
        if (dark * 2 > lit) state.SkipWithError("the dark saves too few draw calls");
    }
}
BENCHMARK(AFightInTheDark)->Iterations(1);

} // namespace
