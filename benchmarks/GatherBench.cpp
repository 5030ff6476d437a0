// Fishing for a long time must not slow the game down: a frame after 500 casts may take at most 1.2 times as long as
// after 5.
#include "benchmarks/ProcessorTime.h"
#include "game/character/player/movement/PlayerBaseMovement.h"
#include "game/gathering/GatheringManager.h"
#include "tests/support/FieldTest.h"

#include <benchmark/benchmark.h>

namespace {

class Angler : public FieldTest {
public:
    Angler() {
        constexpr int jelly = 4001; // the bait
        Join({.level = 60, .map = 104, .items = {{jelly, 600}}});
        const auto gathering = GatheringManager::Instance();
        gathering->gatherStart.Add(nullptr, [this](int) { casts++; });
        Me().playerMovement->SetToPosition(10, -12);
        Wait(3);
        bool isFishing = false;
        gathering->ExeGathering(gathering->GetCollisionCollectKey({9.9f, -12, 0.2f, 0.5f}, isFishing));
    }
    /// Returns the time of a frame right after this many casts.
    double SecondsAFrame(int wanted) {
        while (casts <= wanted) {
            Frame(0.25);
            Settle();
        }
        constexpr int frames = 60, legs = 10;
        double least = 1e9;
        for (int leg = 0; leg < legs; leg++) {
            const double start = ProcessorSeconds();
            for (int i = 0; i < frames; i++) Frame(1.0 / 600);
            least = std::min(least, ProcessorSeconds() - start);
        }
        return least / frames;
    }

private:
    void TestBody() override {}
    int casts = 0;
};

void FiveHundredCastsAgainstFive(benchmark::State& state) {
    for (auto _ : state) {
        Angler angler;
        const double few = angler.SecondsAFrame(5), many = angler.SecondsAFrame(500);
        state.SetIterationTime(many);
        state.counters["times five"] = many / few;
        if (many > 1.2 * few) state.SkipWithError("a frame after 500 casts costs more than 1.2 times one after 5");
    }
}
BENCHMARK(FiveHundredCastsAgainstFive)->UseManualTime()->Iterations(1)->Unit(benchmark::kMicrosecond);

} // namespace
