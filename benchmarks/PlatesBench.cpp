// Name plates are arranged again in each frame. With forty players close together this may take 1 ms (usually it takes
// less than 0.2 ms).
#include "benchmarks/ProcessorTime.h"
#include "engine/Scene.h"
#include "game/gauges/PlateRoom.h"
#include "tests/support/FieldTest.h"

#include <benchmark/benchmark.h>

namespace {

struct Gathering : FieldTest {
    explicit Gathering(int width) {
        Join({.level = 10, .x = 1400, .y = 784});
        for (int i = 0; i < 39; i++)
            bots.emplace_back(server, Hero{.name = "Player" + std::to_string(i), .x = 1400 + i * 37 % width, .y = 784});
        Wait(6);
        plates = Scene::FindAll<PlateRoom>();
    }

    /// Returns the time of the fastest frame. All do the same work, but a busy machine slows some down.
    double SecondsAFrame() {
        double least = INFINITY;
        for (int i = 0; i < 120; i++) {
            Frame(1.0 / 60);
            const double start = ProcessorSeconds();
            for (const auto& each : plates) each->OnLateFrame();
            least = std::min(least, ProcessorSeconds() - start);
        }
        return least;
    }

    void TestBody() override {}
    std::deque<FieldBot> bots;
    std::vector<Ref<PlateRoom>> plates;
};

void NamesOfForty(benchmark::State& state) {
    constexpr double most = 1e-3;
    for (auto _ : state) {
        Gathering gathering(static_cast<int>(state.range(0)));
        const double seconds = gathering.SecondsAFrame();
        state.SetIterationTime(seconds);
        state.counters["names"] = static_cast<double>(gathering.plates.size());
        if (seconds > most) state.SkipWithError("40 names take more than 1 ms to find their room");
    }
}
BENCHMARK(NamesOfForty)
    ->ArgName("pixels wide")
    ->Arg(200)
    ->Arg(600)
    ->Arg(1200)
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

} // namespace
