// 10,000 particles may take at most 3 times as long as a plain loop that moves as many points and fills their quads.
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/Json.h"
#include "engine/Template.h"
#include "engine/particles/ParticleSystem.h"

#include <benchmark/benchmark.h>

namespace {

// Times one step of the engine's particle system against a hand-written loop that does similar
// work on the same number of points. The loop is the yardstick, so the limit at the end holds on
// slow and fast machines alike. This count must agree with the burst and the maximum in the
// system's JSON below, which repeat it as plain numbers.
constexpr int Count = 10000;
constexpr float Step = 1.f / 60;

void ParticlesInASystem(benchmark::State& state) {
    Engine engine;
    const auto system = Instantiate(BuildTemplate(Json::Parse(R"({"ParticleSystem": {
        "sprite": "glow", "bursts": [10000], "maxParticles": 10000, "lifetime": 1e9, "speed": [1, 2], "gravity": 1,
        "sizes": [1, 0], "alphas": [1, 0]}})"), "bench"))->Get<ParticleSystem>();
    for (auto _ : state) system->Simulate(Step);
    // If some had died or never started, the time would cover less work than the loop does.
    if (system->Living() != Count) state.SkipWithError("not all particles live");
}
BENCHMARK(ParticlesInASystem);

void ParticlesInAPlainLoop(benchmark::State& state) {
    struct Point {
        Vector2 position, velocity{1, 2};
        float life = 0;
    };
    std::vector<Point> points(Count);
    std::vector<Vector3> vertices(Count * 4);
    std::vector<Color32> colors(Count * 4);
    for (auto _ : state) {
        Vector3* vertex = vertices.data();
        Color32* color = colors.data();
        for (Point& each : points) {
            each.life += Step * 1e-9f;
            each.velocity.y -= Step;
            const auto [x, y] = each.position = each.position + each.velocity * Step;
            // Life grows so slowly that it stays near 0. Half is then 0.5, which makes a quad one
            // unit wide, and the alpha below is 510 * 0.5 = 255.
            const float half = (1 - each.life) / 2;
            *vertex++ = {x - half, y - half};
            *vertex++ = {x - half, y + half};
            *vertex++ = {x + half, y + half};
            *vertex++ = {x + half, y - half};
            // fill_n returns the place after the last colour written, which moves on to the next
            // quad.
            color = std::fill_n(color, 4, Color32{255, 255, 255, static_cast<unsigned char>(510 * half)});
        }
        benchmark::DoNotOptimize(vertex);
        // Makes the compiler treat the written vertices and colours as used, so it can't drop the
        // loop's work.
        benchmark::ClobberMemory();
    }
}
BENCHMARK(ParticlesInAPlainLoop);
const Limit particles{"ParticlesInASystem", 3, "ParticlesInAPlainLoop"};

} // namespace
