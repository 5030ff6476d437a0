// Once the object pools are filled, 1,000 hits with sparks, number and sound may create no scene object.
#include <gmock/gmock.h> // must come before the fixture, which needs it

#include "tests/game/director/HitRain.h"

#include <benchmark/benchmark.h>

namespace {

struct Hits : HitRain {
    using HitRain::Rain, HitRain::WarmUp;
    void TestBody() override {}
};

void AThousandHitsOnceWarm(benchmark::State& state) {
    Hits hits;
    hits.WarmUp();
    for (auto _ : state) {
        const auto [sparks, numbers, sounds, made] = hits.Rain(1000);
        state.counters["objects made"] = static_cast<double>(made.size());
        if (std::min({sparks, numbers, sounds}) < 1000) state.SkipWithError("some hits went unseen or unheard");
        else if (!made.empty()) state.SkipWithError(("the hits made a " + made.front()).c_str());
    }
}
BENCHMARK(AThousandHitsOnceWarm)->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
