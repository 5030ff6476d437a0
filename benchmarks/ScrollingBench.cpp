// Scrolling a recycling list of 10,000 rows may take at most twice as long as one of 100.
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/Json.h"
#include "engine/Template.h"
#include "ground/ui/widgets/lists/WrapContent.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"

#include <benchmark/benchmark.h>

static void ScrollingARecyclingList(benchmark::State& state) {
    Engine engine;
    const auto list = Instantiate(BuildTemplate(Json::Parse(R"({
        "Kit2dUIScrollableArea": {"size": [300, 400]}, "WrapContent": {"distance": [300, 40]},
        "children": {"contentContainer": {"children": {"row": {"Kit2dUIItem": {}, "BoxCollider": {}}}}}})"), "list"));
    int filled = 0, frame = 0;
    // The handler only counts, so the time is that of the list itself and not of filling rows.
    list->Get<WrapContent>()->onUpdateItem = [&](auto, int) { filled++; };
    list->Get<WrapContent>()->SetMaxCount(static_cast<int>(state.range(0)));
    Kit2dUIScrollableArea& area = *list->Get<Kit2dUIScrollableArea>();
    // The distance the content can move. Dividing by it turns units into the fraction that
    // SetValue takes, so a step stays two units long however many rows there are.
    const float range = area.ContentLength() - area.VisibleAreaLength();
    for (auto _ : state) { // back and forth around the middle, two units per frame
        // The offset swings between 200 units on either side of the middle: frame 1 gives (199 -
        // 100) * 2 = 198, frame 200 gives -200, and frame 400 gives 200 again.
        area.SetValue(0.5f + static_cast<float>(std::abs(++frame % 400 - 200) - 100) * 2 / range);
        engine.Frame();
    }
    state.counters["rowsFilled"] = benchmark::Counter(filled, benchmark::Counter::kAvgIterations);
}
BENCHMARK(ScrollingARecyclingList)->Arg(100)->Arg(10000);
static const Limit rows{"ScrollingARecyclingList/10000", 2, "ScrollingARecyclingList/100"};
