// What a hundred pieces of furniture cost: each step of a drag, and each frame in which nothing happens.
#include "benchmarks/ProcessorTime.h"
#include "features/housing/placement/FurnitureArranger.h"
#include "ground/data/tables/housing/FurnitureATR.h"
#include "tests/features/housing/HouseWorld.h"

#include <benchmark/benchmark.h>

namespace {

using enum HousingLayerType;

/// A floor of 96 cells with this many pieces of furniture, spread evenly over its three rows and the wall.
struct Crowd {
    // Each run of four pieces shares a column: three stand on the floor rows and the fourth hangs
    // on the wall. Piece 5, for example, gets column 20 + 1 * 3 = 23 and the middle row. A hundred
    // pieces reach column 92, but 25 only reach column 38.
    explicit Crowd(int pieces) {
        for (int i = 0; i < pieces; i++) {
            const bool onWall = i % 4 == 3;
            auto node = Make(onWall ? eFurnitureLayer::Wall : eFurnitureLayer::Floor);
            const std::pair<HousingLayerType, int> lines[] = {{BackFloor, 19}, {MidFloor, 21}, {FrontFloor, 25}};
            const auto [layer, row] = onWall ? std::pair{Wall, 2} : lines[i % 4];
            node->MoveTo({20 + i / 4 * 3, row}, layer);
            if (node->IsPlaceable(layer)) {
                // A piece that doesn't fit is destroyed at the end of its turn, so `placed` may
                // hold fewer pieces than were asked for.
                node->PutInNode();
                placed.push_back(std::move(node));
            }
        }
    }
    std::unique_ptr<PlacingPhysics2D> Make(eFurnitureLayer layer) {
        std::vector<ATRRefinery> footprint{{FurnitureATR::MakeATR(1, 2, 0, {0, 32}), layer}};
        if (layer == eFurnitureLayer::Wall) footprint = {{FurnitureATR::MakeATR(1, 1, 0, {32}), layer}};
        auto node = std::make_unique<PlacingPhysics2D>(std::move(footprint), layer, eFurnitureType::Decoration);
        node->SetArranger(&floor, &pets);
        return node;
    }
    /// Drags a piece along the middle row. Each step checks whether the piece fits, and which cells are free.
    double SecondsAStep() {
        constexpr int steps = 2000;
        // Higher than a round can take, so the first round replaces it. The shortest round counts,
        // as interruptions can only lengthen one.
        double least = 1e9;
        for (int round = 0; round < 5; round++) {
            const double start = ProcessorSeconds();
            for (int i = 0; i < steps; i++) {
                // The column runs from 18 to 87 and then starts again, along the row in which the
                // crowd's middle pieces stand.
                dragged->MoveTo({18 + i % 70, 21}, MidFloor);
                benchmark::DoNotOptimize(dragged->IsPlaceable(MidFloor));
                benchmark::DoNotOptimize(floor.GetUnusedPlaceableList(MidFloor));
            }
            least = std::min(least, ProcessorSeconds() - start);
        }
        return least / steps;
    }
    // The order of these members matters. Make() hands out pointers to `floor` and `pets`, and
    // already runs to initialize `dragged`, so both must come first. They are also destroyed last,
    // after the pieces that were given the pointers.
    FurnitureArranger floor{96};
    PetArranger pets;
    std::vector<std::unique_ptr<PlacingPhysics2D>> placed;
    // Is moved and asked but never put in, so the crowd stays the same from step to step.
    std::unique_ptr<PlacingPhysics2D> dragged = Make(eFurnitureLayer::Floor);
};

void ADragAmongAHundredAgainstTwentyFive(benchmark::State& state) {
    for (auto _ : state) {
        const double few = Crowd(25).SecondsAStep(), many = Crowd(100).SecondsAStep();
        state.counters["us_a_step"] = many * 1e6;
        state.counters["ratio"] = many / few;
        // Four times as many pieces may cost about four times as much. Quadratic growth would give
        // a ratio near 16.
        if (many > 4.5 * few) state.SkipWithError("a step costs more than 4.5 times as much");
    }
}
BENCHMARK(ADragAmongAHundredAgainstTwentyFive)->Iterations(1);

/// A house in which nothing happens.
struct QuietHouse : HouseWorld {
    // Takes at most 100 pieces, as `places` has four rows for 25 pieces each. Piece 30 gets column
    // 18 + 5 * 3 = 33 and, as 30 / 25 is 1, the back row.
    explicit QuietHouse(int pieces) {
        std::vector<Placed> all;
        for (int i = 0; i < pieces; i++) {
            const int column = 18 + i % 25 * 3;
            const Placed places[] = {{Vase, column, 20, MidFloor},
                                     {Vase, column, 18, BackFloor},
                                     {Vase, column, 24, FrontFloor},
                                     {Clock, column, 4, Wall}};
            all.push_back(places[i / 25]);
        }
        EnterFurnished(all, {96, 0, 0}, 3);
    }
    /// Measures frames without drawing.
    double SecondsAFrame() {
        constexpr int frames = 300;
        double least = 1e9;
        for (int round = 0; round < 5; round++) {
            const double start = ProcessorSeconds();
            for (int i = 0; i < frames; i++) Frame(1.0 / 60);
            least = std::min(least, ProcessorSeconds() - start);
        }
        return least / frames;
    }
    size_t Pieces() const { return Home().GetPlacedFurniNodeList().size(); }
    // GoogleTest leaves this pure virtual, so without a body the fixture couldn't be created
    // outside a test.
    void TestBody() override {}
};

void AFurnishedHouseAgainstAnEmptyOne(benchmark::State& state) {
    for (auto _ : state) {
        // The empty house is gone at the end of this statement, before the furnished one is built.
        const double empty = QuietHouse(0).SecondsAFrame();
        QuietHouse house(100);
        const double full = house.SecondsAFrame();
        state.counters["pieces"] = static_cast<double>(house.Pieces());
        state.counters["us"] = full * 1e6;
        state.counters["ratio"] = full / empty;
        if (full > 2 * empty) state.SkipWithError("100 pieces cost more than the empty house again");
    }
}
BENCHMARK(AFurnishedHouseAgainstAnEmptyOne)->Iterations(1);

} // namespace
