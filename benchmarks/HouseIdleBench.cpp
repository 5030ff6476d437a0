// A house at rest. The game's own work for a frame with 100 pieces is at most twice that for an empty house.
#include "tests/features/housing/HouseWorld.h"

#include <benchmark/benchmark.h>

namespace {

// Furnishes a house through the test fixture, then times rounds of 300 frames and keeps the
// shortest round. The benchmark below does this for an empty house and for one with 100 pieces,
// and compares the two times per frame. The constructor must finish first, so that entering the
// house isn't measured. It takes at most 100 pieces, 25 for each entry of `places`.
struct QuietHouse : HouseWorld {
    explicit QuietHouse(int pieces) {
        std::vector<Placed> all;
        for (int i = 0; i < pieces; i++) {
            const int column = 18 + i % 25 * 3;
            const Placed places[] = {{Vase, column, 20, MidFloor}, {Vase, column, 18, BackFloor}, {Vase, column, 24, FrontFloor},
                                     {Clock, column, 4, Wall}};
            all.push_back(places[i / 25]);
        }
        EnterFurnished(all, {96, 0, 0}, 3);
    }
    /// Nothing is drawn meanwhile.
    double SecondsAFrame() {
        constexpr int frames = 300;
        double least = 1e9;
        for (int round = 0; round < 5; round++) {
            // This clock also counts time in which the thread waits or is interrupted, which makes
            // the shortest of the five rounds the one to trust.
            const auto start = std::chrono::steady_clock::now();
            for (int i = 0; i < frames; i++) Frame(1.0 / 60);
            least = std::min(least, std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
        }
        return least / frames;
    }
    size_t Pieces() const { return Home().GetPlacedFurniNodeList().size(); }
    void TestBody() override {}
};

void AFurnishedHouseAgainstAnEmptyOne(benchmark::State& state) {
    for (auto _ : state) {
        const double empty = QuietHouse(0).SecondsAFrame();
        QuietHouse house(100);
        const double full = house.SecondsAFrame();
        state.counters["pieces"] = static_cast<double>(house.Pieces());
        state.counters["us"] = full * 1e6;
        state.counters["ratio"] = full / empty;
        // Compares two times from the same run, so the limit doesn't depend on how fast the
        // machine is.
        if (full > 2 * empty) state.SkipWithError("100 pieces cost more than the empty house again");
    }
}
BENCHMARK(AFurnishedHouseAgainstAnEmptyOne)->Iterations(1);

} // namespace
