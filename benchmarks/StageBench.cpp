// A frame of an empty meadow ten times as wide as usual may take at most 1.2 times as long, and at most 20 draw calls.
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "game/world/GameSettingsManager.h"
#include "game/world/stage/OrvaneOnline_StageBatcher.h"
#include "game/world/stage/StageMapCamera.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "sample/files/SampleBundles.h"
#include "sample/files/SampleData.h"

#include <benchmark/benchmark.h>

static void EmptyMap(benchmark::State& state) {
    Engine engine;
    CustomConfig::LoadDefault();
    SampleBundles::Mount();
    SampleData::Load();
    Screen::Open({.width = 214, .height = 120, .visible = false});

    MAPDATA map = *MapDataManager::Instance()->GetMAPDataByMapIndex(102);
    map.Map_Count = static_cast<int>(state.range(0));
    for (int segment = 1; segment < map.Map_Count; segment++)
        OrvaneDB::Instance().TileDB()->ExecQuery(
            Format("INSERT INTO 'StageFOM_1-2' SELECT {0}, LayerIndex, TileID, 0, XPos, YPos, XScale, YScale, Type "
                   "FROM 'StageFOM_1-2' WHERE StageNumber = 0", segment));
    const auto walker = SceneObject::Create("Walker");
    walker->SetPosition({9, -8, 0});
    StageMapCamera::Main()->SetFollowCharacter(walker);
    GameSettingsManager::Instance()->mapGen->CreateStageMap(map);
    for (int i = 0; i < 200; i++) engine.Frame(); // run frames until the map is built and nothing changes

    for (auto _ : state) engine.Frame();
    state.counters["drawCalls"] = drawStats.drawCalls;
    if (drawStats.drawCalls > 20) state.SkipWithError("more than 20 draw calls");
}
BENCHMARK(EmptyMap)->Arg(1)->Arg(10)->Unit(benchmark::kMicrosecond);
static const Limit width{"EmptyMap/10", 1.2, "EmptyMap/1"};
