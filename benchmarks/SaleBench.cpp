// Selling a whole bag, while the bag and the bulk sale window show it, may take at most 12 times as long for 200 items
// as for 20.
#include "benchmarks/ProcessorTime.h"
#include "features/shop/npc/ItemShopServices.h"
#include "tests/support/FieldTest.h"
#include "user/items/UserItemData.h"
#include "user/requests/Window_Item_Inventory.h"

#include <benchmark/benchmark.h>

namespace {

class Sale : public FieldTest {
public:
    explicit Sale(int items) {
        constexpr int oakSword = 1001; // doesn't stack
        Join({.items = std::vector<Hero::Item>(items, {oakSword}),
              .more = [](::User&, OwnedCharacter& own) { own.openedSlots = 160; }});
        Window_Item_Inventory::Open(false, 0);
        Wait(0.5);
        Tap("bulkSellButton");
        Wait(0.5);
    }
    double Seconds() {
        std::vector<ItemShopSellService::Amount> all;
        for (const auto& item : Own().CharItemInfo.UserItemList())
            if (!item->IsEquipped()) all.push_back({item->m_nNo, 1});
        bool isDone = false;
        const double start = ProcessorSeconds();
        ItemShopSellService::SellBulkItem(all, [&](const RequestGuard::Answer& answer) { isDone = bool(answer); });
        while (!isDone) {
            Frame(1.0 / 60);
            Settle();
        }
        Frame(1.0 / 60); // a frame in which the windows show what is left
        return ProcessorSeconds() - start;
    }

private:
    void TestBody() override {}
};

void TwoHundredSoldItemsAgainstTwenty(benchmark::State& state) {
    for (auto _ : state) {
        Sale(20).Seconds(); // loads what only the first sale has to load
        const double few = Sale(20).Seconds(), many = Sale(200).Seconds();
        state.SetIterationTime(many);
        state.counters["times twenty"] = many / few;
        if (many > 12 * few) state.SkipWithError("selling 200 items costs more than 12 times selling 20");
    }
}
BENCHMARK(TwoHundredSoldItemsAgainstTwenty)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
