// Scrolling a gacha's list of prizes may take at most 1.5 times as long with 5,000 prizes as with 50.
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/Template.h"
#include "features/gacha/info/ProbabilityDetailPopup.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/manager/CreateData.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/files/SampleBundles.h"
#include "sample/files/SampleData.h"

#include <benchmark/benchmark.h>

// Starts the engine with the sample data, opens the popup with as many prizes as the benchmark's
// argument says, and times one scroll step plus one frame per iteration. The set-up happens before
// the loop and isn't timed. The limit at the end compares the two arguments.
static void ScrollingTheOdds(benchmark::State& state) {
    Engine engine;
    CustomConfig::LoadDefault();
    SampleData::Load();
    SampleBundles::Mount();
    OrvaneUIManager::Instance()->g_bCanLoad = true;
    engine.Frame();
    const auto info = std::make_shared<GachaProbabilityInfo>();
    info->TotalWeight = state.range(0);
    for (int i = 0; i < state.range(0); i++) info->WeightInfos.push_back({{E_GIFT_TYPE::ITEM, 1601 + i % 4, 1}, 1});
    const auto request = std::make_shared<CreateData>(UIControlType::GAME_POPUP_PROBABILITY_DETAIL_POPUP);
    request->Put("GACHA_PROBABILITY_INFO", std::shared_ptr<const GachaProbabilityInfo>(info));
    const auto popup = As<ProbabilityDetailPopup>(OrvaneUIManager::OpenUIControl(request));
    Kit2dUIScrollableArea& area = *popup->_wrapContent->scrollableArea;
    engine.Frame();
    // Read after a frame with the open popup. It is a divisor below, so the content must be longer
    // than the visible area.
    const float range = area.ContentLength() - area.VisibleAreaLength();
    int frame = 0;
    for (auto _ : state) { // back and forth around the middle, two units per frame
        // SetValue gets a fraction of the range, so dividing by it moves both lists equally far.
        // Frame 1 gives 99 * 2 = 198 units past the middle, frame 200 gives 200 units before it.
        // The value stays between 0 and 1 if the range is at least 400.
        area.SetValue(0.5f + static_cast<float>(std::abs(++frame % 400 - 200) - 100) * 2 / range);
        engine.Frame();
    }
}
BENCHMARK(ScrollingTheOdds)->Arg(50)->Arg(5000)->Unit(benchmark::kMicrosecond);
// Both names must match the registered ones with their arguments, or the limit counts as missed.
static const Limit odds{"ScrollingTheOdds/5000", 1.5, "ScrollingTheOdds/50"};
