/*
 * Times 10,000 counter increments done in three ways: by plain virtual calls, by components the
 * engine updates, and by routines that resume after each pass. The plain calls run without an
 * engine and are the baseline for both limits. The routines are also spread over different numbers
 * of owners, to show what an owner costs.
 */
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/Scene.h"
#include "ground/core/time/CoroutineManager.h"

#include <benchmark/benchmark.h>

// Compares a frame with 10,000 components or routines with the same number of virtual calls.

namespace {

constexpr int Count = 10'000;

struct Mover : Component {
    int frames = 0;
    void OnFrame() override { frames++; }
    Routine Move() {
        for (;; co_yield CoroutineManager::Pass()) frames++;
    }
};

void VirtualCalls(benchmark::State& state) {
    std::vector<std::unique_ptr<Component>> movers;
    for (int i = 0; i < Count; i++) movers.push_back(std::make_unique<Mover>());
    for (auto _ : state)
        for (const auto& each : movers) each->OnFrame();
}
BENCHMARK(VirtualCalls);

void ComponentsThatUpdate(benchmark::State& state) {
    Engine engine;
    for (int i = 0; i < Count; i++) SceneObject::Create("mover")->Add<Mover>();
    for (auto _ : state) engine.Frame();
}
BENCHMARK(ComponentsThatUpdate);
const Limit components{"ComponentsThatUpdate", 3, "VirtualCalls"};

void RoutinesThatPass(benchmark::State& state) {
    Engine engine;
    const int owners = static_cast<int>(state.range(0));
    for (int i = 0; i < owners; i++) {
        // has no OnFrame of its own
        struct Owner : Component {
            int frames = 0;
            Routine Move() {
                for (;; co_yield CoroutineManager::Pass()) frames++;
            }
        };
        auto owner = SceneObject::Create("owner")->Add<Owner>();
        // With 1,000 owners each gets 10 routines, with one owner all 10,000. The number of owners
        // must divide Count, or fewer routines would run.
        for (int j = 0; j < Count / owners; j++) CoroutineManager::Instance()->AddCoroutine(owner, owner->Move());
    }
    for (auto _ : state) engine.Frame();
}
BENCHMARK(RoutinesThatPass)->ArgName("owners")->Arg(Count)->Arg(1000)->Arg(1);
// The name must include "owners:", which ArgName adds.
const Limit routines{"RoutinesThatPass/owners:1000", 5, "VirtualCalls"};

} // namespace
