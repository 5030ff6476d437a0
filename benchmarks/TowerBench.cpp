// A frame of the idle tower window may take at most 1.5 times as long with 100 floors and climbers as with 10.
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/Resources.h"
#include "engine/Template.h"
#include "engine/draw/Screen.h"
#include "features/dungeon/local/tower/InfiniteTowerFloors.h"
#include "features/dungeon/local/tower/InfiniteTowerRanking.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/dungeons/InfiniteTowerDataManager.h"
#include "ground/net/wire/RecordReader.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "sample/files/SampleBundles.h"
#include "sample/files/SampleData.h"

#include <benchmark/benchmark.h>

static void ARestingTower(benchmark::State& state) {
    Engine engine;
    CustomConfig::LoadDefault();
    SampleBundles::Mount();
    SampleData::Load();
    Screen::Open({.width = 214, .height = 120, .visible = false});
    OrvaneUIManager::Instance()->g_bCanLoad = true;

    const auto window = Instantiate(Resources::Load<SceneObject>("Public/UI/WINDOW/InfiniteTowerUI"));
    window->Find("Body/SeasonOnObject")->SetActive(true);
    InfiniteTowerDataManager::Instance()->SetMonsterTowerList(10);
    const std::vector floors(state.range(0), InfiniteTowerDataManager::Instance()->GetStageData(10001));
    window->GetInChildren<InfiniteTowerFloors>()->Show(floors, 3);
    const auto climbers = std::make_shared<GSArray>();
    for (int rank = 1; rank <= state.range(0); rank++)
        climbers->AddGSObject(
            Keys({{"4", int16_t{1}}, {"r", rank}, {"6", 1}, {"3", std::string("Isolde")}, {"2", rank}, {"1", rank}}));
    const Record page = Keys({{"a", climbers}});
    window->GetInChildren<InfiniteTowerRanking>()->setRankList({"climbers", *page});
    for (int i = 0; i < 20; i++) engine.Frame();
    for (auto _ : state) engine.Frame();
}
BENCHMARK(ARestingTower)->Arg(10)->Arg(100)->Unit(benchmark::kMicrosecond);
static const Limit tower{"ARestingTower/100", 1.5, "ARestingTower/10"};
