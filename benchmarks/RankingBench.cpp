// A frame of the resting ranking window with 100 rows may cost 1.5 times one with 20.
#include "engine/Engine.h"
#include "engine/Template.h"
#include "engine/draw/Screen.h"
#include "features/pvp/ranking/BattleRankingUI.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/server/SampleBundles.h"
#include "sample/server/SampleData.h"

#include <benchmark/benchmark.h>

static void ARestingRanking(benchmark::State& state) {
    Engine engine;
    CustomConfig::LoadDefault();
    SampleBundles::Mount();
    SampleData::Load();
    Screen::Open({.width = 214, .height = 120, .visible = false});
    OrvaneUIManager::Instance()->g_bCanLoad = true;

    const Json json = Json::Parse(R"({"like": "Kit/List", "RowsInSight": {}, "$width": 736, "$height": 214, "children": {
        "Row": {"like": "Public/UI/POPUP/ranking/BattleRankingSlot"}}})");
    const auto list = Instantiate(Ref(BuildTemplate(json, "Sample")));
    const auto first = list->GetInChildren<BattleRankingSlot>();
    for (int place = 1; place <= state.range(0); place++) {
        const auto row = place == 1 ? first : Instantiate(first, list->Get<Kit2dUIScrollableArea>()->contentContainer);
        row->Init(1, place, place, JobBaseType{1 + place % 4}, "Player " + std::to_string(place), 100'000 / place, false);
    }
    for (int i = 0; i < 20; i++) engine.Frame();
    for (auto _ : state) engine.Frame();
}
BENCHMARK(ARestingRanking)->Arg(20)->Arg(100)->Unit(benchmark::kMicrosecond);
