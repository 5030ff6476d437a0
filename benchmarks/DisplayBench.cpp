// The field's HUD while nothing happens: it may add at most 25 draw calls, and rebuild no text.
#include "tests/support/DisplayCost.h"

#include <benchmark/benchmark.h>

namespace {

struct Town : DisplayCost {
    using DisplayCost::Frame;
    void TestBody() override {}
};

void DisplayAtRest(benchmark::State& state) {
    Town town;
    const int rebuilt = town.TextsRebuiltIn(5), calls = town.AddedDrawCalls();
    for (auto _ : state) town.Frame(1.0 / 60);
    state.counters["draw calls"] = calls;
    state.counters["texts rebuilt"] = rebuilt;
    if (calls > Town::MostDrawCalls) state.SkipWithError("the display adds more than 25 draw calls");
    if (rebuilt > 0) state.SkipWithError("texts are rebuilt while nothing changes");
}
BENCHMARK(DisplayAtRest)->Iterations(600)->Unit(benchmark::kMicrosecond);

} // namespace
