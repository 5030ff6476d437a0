// An hour of auto play leaves no more behind than its first ten minutes did; and what standing in town takes.
#include "engine/draw/Screen.h"
#include "game/character/player/controls/AutoButtonUI.h"
#include "game/hud/BattleFieldUI.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/core/time/CoroutineManager.h"
#include "ground/core/time/GlobalDispatchTimer.h"
#include "ground/core/time/TimeScheduler.h"
#include "tests/support/FieldTest.h"

#include <benchmark/benchmark.h>
#include <fstream>
#include <malloc.h>

namespace {

// Both count the sample server too, which runs in this process.
double HeapMegabytes() {
    const auto heap = mallinfo2();
    return static_cast<double>(heap.uordblks + heap.hblkhd) / 1e6;
}
double ResidentMegabytes() {
    malloc_trim(0); // what earlier benchmarks have freed
    double all = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> all >> resident;
    return resident * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1e6;
}

struct Measure {
    const char* name;
    double (*read)();
    double slack; // the meadow is never twice the same, and pools grow to the busiest moment
};
const Measure measures[] = {
    {"MB", HeapMegabytes, 0.5},
    {"objects", []() -> double { return Scene::All(true).size(); }, 50},
    {"routines", []() -> double { return Scene::RoutineCount() + CoroutineManager::Instance()->Count(); }, 5},
    {"timer jobs",
     []() -> double { return GlobalDispatchTimer::Instance()->Count() + TimeScheduler::Instance()->Count(); }, 5},
};

class Session : public FieldTest {
public:
    using FieldTest::Join;

    void Hunt(int seconds) {
        for (int i = 0; i < seconds * 10; i++) Step(0.1);
    }
    /// The least of each measure over a minute: what lasts, without the blows and drops of the moment.
    std::vector<double> HuntAMinute() {
        std::vector<double> least(std::size(measures), INFINITY);
        for (int second = 0; second < 60; second++) {
            Hunt(1);
            for (size_t i = 0; i < least.size(); i++) least[i] = std::min(least[i], measures[i].read());
        }
        return least;
    }
    static int Kills() {
        const auto monsters = MonsterSpawnManager::Instance();
        return monsters->GetMonsterKillCount(5001) + monsters->GetMonsterKillCount(5002);
    }

private:
    void TestBody() override {}
};

void AnHourOfAutoPlay(benchmark::State& state) {
    for (auto _ : state) {
        Session session;
        session.Join({.level = 30, .map = 102, .items = {{3001, 99}}});
        session.Tap("autoButton");
        session.Hunt(9 * 60);
        const auto early = session.HuntAMinute();
        session.Hunt(49 * 60);
        const int kills = Session::Kills();
        const auto late = session.HuntAMinute();

        state.counters["kills"] = Session::Kills();
        std::string faults = Session::Kills() > kills ? "" : "the hunt has ended; ";
        for (size_t i = 0; const Measure& each : measures) {
            state.counters[each.name + std::string(" at 10")] = early[i];
            state.counters[each.name + std::string(" at 60")] = late[i];
            if (late[i] > early[i] + each.slack)
                faults += Format("{0} grow from {1} to {2}; ", each.name, early[i], late[i]);
            i++;
        }
        if (!faults.empty()) state.SkipWithError(faults.c_str());
    }
}
BENCHMARK(AnHourOfAutoPlay)->Iterations(1)->Unit(benchmark::kSecond);

void TheMemoryInTown(benchmark::State& state) {
    for (auto _ : state) {
        Session session;
        session.Join({.level = 10});
        Screen::Open({.visible = false});
        session.Wait(2);
        state.counters["heap MB"] = HeapMegabytes();
        state.counters["resident MB"] = ResidentMegabytes(); // with the textures, where the processor draws
        Screen::Close();
    }
}
BENCHMARK(TheMemoryInTown)->Iterations(1)->Unit(benchmark::kSecond);

} // namespace
