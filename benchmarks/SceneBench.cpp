// Compares a frame of each common scene with a frame that shows a single full-screen picture. Both are measured as
// processor time of all threads, so with software rendering the ratio tells whether the game runs smoothly.
#include "benchmarks/ProcessorTime.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/MixedCall.h"
#include "engine/draw/Screen.h"
#include "engine/draw/Texture.h"
#include "game/menu/BFMenuUI.h"
#include "sample/server/field/Veteran.h"
#include "tests/support/FieldTest.h"
#include "tests/support/TitleWorld.h"

#include <benchmark/benchmark.h>

namespace {

/// Returns the time of one drawn frame, in the fastest of several rounds.
double Seconds(const std::function<void()>& frame) {
    constexpr int turns = 6, frames = 10;
    Screen::Open({.width = 1280, .height = 720, .visible = false});
    MixedCall::MixAlways(false); // draw as this machine does
    for (int i = 0; i < frames; i++) frame();
    double least = INFINITY;
    for (int turn = 0; turn < turns; turn++) {
        const double start = SecondsOfAllThreads();
        for (int i = 0; i < frames; i++) frame();
        least = std::min(least, (SecondsOfAllThreads() - start) / frames);
    }
    MixedCall::MixAlways();
    Screen::Close();
    return least;
}

/// Returns the time of a frame with one full-screen picture. Call this while no other Engine exists.
double OfOnePicture() {
    Engine engine;
    const auto camera = SceneObject::Create("camera")->Add<Camera>();
    camera->Object().SetLocalPosition({0, 0, -10});
    camera->orthographicSize = 0.5f;
    const auto picture = SceneObject::Create("picture")->Add<MeshRenderer>();
    picture->mesh = std::make_shared<Mesh>();
    // The picture is slightly slanted and not quite white: otherwise software rendering would use a faster path.
    picture->mesh->SetVertices({{{-1.01f, -1, 0}, {1, -1, 0}, {1, 1, 0}, {-1, 1, 0}}});
    picture->mesh->SetColors(std::vector<Color32>(4, {255, 255, 255, 254}));
    picture->mesh->SetTextureCoordinates({{{0, 0}, {1, 0}, {1, 1}, {0, 1}}});
    picture->mesh->SetTriangles({{0, 1, 2, 2, 3, 0}});
    picture->SetSharedMaterial(std::make_shared<Material>("Sprite", std::make_shared<Texture>(::Picture(1024, 1024))));
    return Seconds([&] { engine.Frame(); });
}

struct Title : TitleWorld {
    Title() { OpenMainScreen(); }
    void Pass() { Frame(1.0 / 60); }
    void TestBody() override {}
};

struct Field : FieldTest {
    explicit Field(const Hero& hero = Veteran()) {
        Join(hero);
        Wait(6);
    }
    void Open(MenuItemType window) {
        BFMenuUI::OpenUI(window);
        Wait(2);
    }
    void Add(int players) {
        for (int i = 0; i < players; i++)
            bots.emplace_back(server, Hero{.name = "Bot" + std::to_string(i), .job = static_cast<uint8_t>(1 + i % 4),
                                           .map = 102, .x = 700 + i * 60, .y = 784});
        Wait(2);
    }
    void Pass() { Frame(1.0 / 60); }
    void TestBody() override {}
    std::deque<FieldBot> bots;
};

void Measure(benchmark::State& state, double mostPictures, const std::function<double()>& ofScene) {
    for (auto _ : state) {
        const double before = OfOnePicture(), scene = ofScene();
        const double picture = std::min(before, OfOnePicture()); // other programs may have slowed one run
        state.SetIterationTime(scene);
        state.counters["ms of one picture"] = picture * 1e3;
        state.counters["pictures"] = scene / picture;
        if (scene > mostPictures * picture)
            state.SkipWithError(Format("a frame costs {0} full-screen pictures", scene / picture).c_str());
    }
}

void TitleAgainstAPicture(benchmark::State& state) {
    Measure(state, 4, [] {
        Title title;
        return Seconds([&] { title.Pass(); });
    });
}
BENCHMARK(TitleAgainstAPicture)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

void TownAgainstAPicture(benchmark::State& state) {
    Measure(state, 6, [] {
        Field town;
        return Seconds([&] { town.Pass(); });
    });
}
BENCHMARK(TownAgainstAPicture)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

void TenPlayersAgainstAPicture(benchmark::State& state) {
    Measure(state, 8, [] {
        Field meadow({.level = 10, .map = 102, .x = 880, .y = 784});
        meadow.Add(9);
        return Seconds([&] { meadow.Pass(); });
    });
}
BENCHMARK(TenPlayersAgainstAPicture)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

void WindowAgainstAPicture(benchmark::State& state) {
    const MenuItemType window{static_cast<int>(state.range(0))};
    state.SetLabel(std::string(EnumName(window)));
    Measure(state, 7, [=] {
        Field town;
        town.Open(window);
        return Seconds([&] { town.Pass(); });
    });
}
BENCHMARK(WindowAgainstAPicture)
    ->Arg(static_cast<int>(MenuItemType::ItemInven))
    ->Arg(static_cast<int>(MenuItemType::GachaShop))
    ->Arg(static_cast<int>(MenuItemType::CostumeBook))
    ->UseManualTime()
    ->Iterations(1)
    ->Unit(benchmark::kMillisecond);

} // namespace
