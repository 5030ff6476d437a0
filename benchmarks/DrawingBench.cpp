// Frames with 5,000 sprites. If nothing changes, a frame must neither allocate nor upload anything; if all sprites
// move, it may take at most twice as long.
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Screen.h"

#include <benchmark/benchmark.h>
#include <cstdlib>
#include <new>

// Counted per thread, so allocations on other threads don't disturb the comparison.
static thread_local size_t allocations;
// Replaces the global operator for the whole program, so allocations by the engine and the
// standard containers are counted too.
[[gnu::noinline]] void* operator new(size_t size) {
    allocations++;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
// Must match the malloc above. The compiler may call the form with or without a size, so both are
// replaced.
[[gnu::noinline]] void operator delete(void* memory) noexcept { std::free(memory); }
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept { std::free(memory); }

namespace {

constexpr int Count = 5000, Materials = 20;
const std::array<Vector3, 4> corners{{{0, 0, 0}, {1, 0, 0}, {1, 1, 0}, {0, 1, 0}}};

// The engine is declared before the sprites, so it is destroyed after the references to them.
struct Field {
    Engine engine;
    std::vector<Ref<SceneObject>> sprites;

    Field() {
        Screen::Open({.width = 64, .height = 32, .visible = false});
        SceneObject::Create("camera")->Add<Camera>()->Object().SetLocalPosition({0, 0, -10});
        std::vector<std::shared_ptr<Material>> materials;
        for (int i = 0; i < Materials; i++) materials.push_back(std::make_shared<Material>("Sprite"));
        for (int i = 0; i < Count; i++) {
            sprites.push_back(SceneObject::Create("sprite"));
            const auto renderer = sprites.back()->Add<MeshRenderer>();
            // Each sprite has its own mesh, but 250 sprites share each of the 20 materials:
            // sprites 0, 20, 40 and so on use the first.
            renderer->mesh = std::make_shared<Mesh>();
            renderer->mesh->SetVertices(corners);
            renderer->mesh->SetTriangles({{0, 1, 2, 2, 3, 0}});
            renderer->SetSharedMaterial(materials[static_cast<size_t>(i % Materials)]);
            sprites.back()->SetLocalScale({0.01f, 0.01f, 1}); // in the camera's view, but too small to fill pixels
        }
        // Lets first uploads and growing buffers happen before anything is measured.
        for (int i = 0; i < 3; i++) engine.Frame();
    }
};

void SpritesThatRest(benchmark::State& state) {
    Field field;
    const size_t before = allocations;
    size_t uploaded = 0;
    for (auto _ : state) {
        field.engine.Frame();
        // Summed over the whole run, so a single frame with an upload is enough to fail.
        uploaded += drawStats.uploadedBytes;
    }
    if (allocations != before || uploaded) state.SkipWithError("a frame without changes allocated or uploaded");
}
BENCHMARK(SpritesThatRest);

void SpritesThatMove(benchmark::State& state) {
    Field field;
    for (auto _ : state) {
        // Swaps x between 0 and 1: 1 - 0 = 1, then 1 - 1 = 0. So each sprite changes in each frame
        // without ever drifting away.
        for (const auto& each : field.sprites) each->SetLocalPosition(Vector3{1, 0, 0} - each->LocalPosition());
        field.engine.Frame();
    }
}
BENCHMARK(SpritesThatMove);
const Limit motion{"SpritesThatMove", 2, "SpritesThatRest"};

} // namespace
