// A frame of a full window with 28 filled slots: at most 25 draw calls, and no text rebuilt while nothing changes.
#include "engine/Engine.h"
#include "engine/Template.h"
#include "engine/draw/DrawStats.h"
#include "engine/draw/Screen.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/framework/windows/OrvaneUIControl.h"
#include "ground/ui/widgets/text/CustomTextMesh.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/files/SampleBundles.h"
#include "sample/files/SampleData.h"
#include "user/items/UserItemData.h"
#include "user/slots/CommonSlot.h"
#include "user/slots/lists/SlotGrid.h"

#include <benchmark/benchmark.h>

static void AWindowFullOfSlots(benchmark::State& state) {
    Engine engine;
    CustomConfig::LoadDefault();
    SampleBundles::Mount();
    SampleData::Load();
    Screen::Open({.width = 214, .height = 120, .visible = false});
    OrvaneUIManager::Instance()->g_bCanLoad = true;

    const Json json = Json::Parse(R"({"like": "Kit/Window", "$title": 260101, "OrvaneUIWindow": {}, "children": {
        "Paper": {"like": "Kit/Panel", "children": {"Slots": {"like": "Kit/Grid"}}}}})");
    const auto window = Instantiate(Ref(BuildTemplate(json, "Sample")))->Get<OrvaneUIControl>();
    window->UIType = UIControlType::WINDOW_ITEM;
    window->Init(nullptr, true);
    constexpr int ids[] = {1001, 1002, 1003, 1004, 2001, 2002, 2101, 2221, 3001, 3002, 3003, 3004, 4001, 4002};
    for (int i = 0; i < 28; i++) {
        const auto item = std::make_shared<UserItemData>(ItemDataManager::Instance()->GetItemData(ids[i / 2]));
        item->m_nItemCount = static_cast<int16_t>(1 + i);
        const auto slot = TakeCommonSlot();
        slot->SetParent(window->Object().GetInChildren<Kit2dUIScrollableArea>()->contentContainer);
        slot->Init(item);
    }
    for (int i = 0; i < 20; i++) engine.Frame();

    const int rebuilds = CustomTextMesh::RebuildCount();
    for (auto _ : state) engine.Frame();
    state.counters["drawCalls"] = drawStats.drawCalls;
    if (drawStats.drawCalls > 25) state.SkipWithError("more than 25 draw calls");
    if (CustomTextMesh::RebuildCount() != rebuilds) state.SkipWithError("a text was rebuilt");
}
BENCHMARK(AWindowFullOfSlots)->Unit(benchmark::kMicrosecond);
