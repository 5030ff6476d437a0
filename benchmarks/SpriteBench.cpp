// A frame with 5,000 visible sprites may take at most twice as long with nine times as many outside the view.
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/SceneObject.h"
#include "engine/draw/Camera.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "engine/sprites/Kit2dSprite.h"

#include <benchmark/benchmark.h>

namespace {

// One screen has 100 * 50 = 5,000 tiles, which take turns among the ten collections.
constexpr int Columns = 100, Rows = 50, Collections = 10;

// A field of tiles, `screens` views wide, with the camera over the leftmost view. The engine is
// declared first, so it exists before the objects and outlives the references to them.
struct TileField {
    Engine engine;
    Ref<SceneObject> camera;
    std::vector<Ref<SceneObject>> tiles;

    explicit TileField(int64_t screens) {
        Screen::Open({.width = 64, .height = 32, .visible = false});
        camera = SceneObject::Create("camera");
        // This is half the height of the view. 25 shows 50 rows and, as the screen is twice as
        // wide as high, 100 columns: exactly one screen of tiles.
        camera->Add<Camera>()->orthographicSize = Rows / 2;
        camera->SetLocalPosition({Columns / 2, Rows / 2, -100});
        std::vector<std::shared_ptr<SpriteCollection>> collections;
        for (int i = 0; i < Collections; i++)
            collections.push_back(SpriteCollection::FromTexture(std::make_shared<Texture>(Picture(1, 1, Color32{})), 1,
                                                                SpriteAnchor::LowerLeft));
        for (int i = 0; i < screens * Columns * Rows; i++) {
            tiles.push_back(SceneObject::Create("tile"));
            // Tiles fill one column after another, so the first 5,000 are the visible ones. Tile
            // 5,003 lies at column 100, row 3, just right of the view. Each collection has a depth
            // of its own.
            tiles.back()->SetLocalPosition({1.f * (i / Rows), 1.f * (i % Rows), 1.f * (i % Collections)});
            tiles.back()->Add<Kit2dSprite>()->SetSprite(collections[i % Collections], 0);
        }
        for (int i = 0; i < 100; i++) engine.Frame(); // run frames until nothing changes any more
    }
};

void ScreensOfTiles(benchmark::State& state) {
    TileField field(state.range(0));
    for (auto _ : state) field.engine.Frame();
    // The statistics are those of the last frame, not a sum.
    state.counters["drawCalls"] = drawStats.drawCalls;
    if (drawStats.drawCalls > 40) state.SkipWithError("more than 40 draw calls");
}
BENCHMARK(ScreensOfTiles)->Arg(1)->Arg(10);
const Limit screens{"ScreensOfTiles/10", 2, "ScreensOfTiles/1"};

void WalkingOverTiles(benchmark::State& state) {
    TileField field(10);
    int frame = 0;
    for (auto _ : state) {
        // The camera moves a quarter of a tile per frame, between x = 50 (frame 1000) and x = 300
        // (frame 2000). The field is 1,000 wide, so the view stays full of tiles.
        field.camera->SetLocalPosition({Columns / 2 + std::abs(++frame % 2000 - 1000) * 0.25f, Rows / 2, -100});
        field.engine.Frame();
    }
}
BENCHMARK(WalkingOverTiles);
const Limit walk{"WalkingOverTiles", 1.5, "ScreensOfTiles/10"};

void HidingATile(benchmark::State& state) {
    TileField field(1);
    for (auto _ : state) {
        // The tile is hidden in one frame and shown in the next, so both changes are measured.
        field.tiles[10]->SetActive(!field.tiles[10]->ActiveSelf());
        field.engine.Frame();
    }
    state.counters["uploadedBytes"] = static_cast<double>(drawStats.uploadedBytes);
    // 1,000 bytes are less than one for each of the 5,000 tiles, so uploading them all again can't
    // go unnoticed.
    if (drawStats.uploadedBytes > 1000) state.SkipWithError("it uploads the other tiles too");
}
BENCHMARK(HidingATile);

} // namespace
