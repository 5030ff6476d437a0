// The market's list of all weapons, from the server's reply to the visible rows: 4,000 weapons in 2,000 groups may take
// at most 15 times as long as 400 in 200.
#include "benchmarks/ProcessorTime.h"
#include "features/market/ui/ExchangeItemSlot.h"
#include "features/market/ui/ExchangeUI.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "tests/support/FieldTest.h"
#include "tests/support/ground/ChangedWorld.h"

#include <benchmark/benchmark.h>

namespace {

// Fills the item table with made-up weapons, enters the field and opens the market, then times
// searches that list them. A search has two timed parts: the call that handles the server's reply,
// and the next frame. The benchmark below runs this with 400 and with 4,000 weapons, and compares
// both the times and the number of row views.
class Bazaar : public FieldTest {
public:
    explicit Bazaar(int weapons) {
        std::string rows;
        // Two neighbours share a group: weapons 0 and 1 get group 1000, weapons 2 and 3 get 1001.
        // So 4,000 weapons make the groups 1000 to 2999.
        for (int i = 0; i < weapons; i++)
            rows += (i ? ", " : "") + Format("({0}, 101001, 101501, {1}, 1, {2}, 1, 1, {3})", 500'000 + i, 1 + i % 12,
                                             1 + i % 60, 1000 + i / 2);
        // The using declaration makes Insert public here, so that it can be called from outside
        // the class.
        struct Tables : ChangedWorld {
            using ChangedWorld::Insert;
        };
        OrvaneDB::Instance().GameDB()->ExecQuery(Tables::Insert(
            "ItemData",
            "item_id, name_id, description_id, item_type, item_grade, level, item_tier, max_count, m_group_id", rows));
        // Must follow the insertion, as it reads the items from the database.
        ItemDataManager::Instance()->ReadData(OrvaneDB::Instance());
        Join({.level = 10, .map = 102});
        Wait(1);
        market = As<ExchangeUI>(OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_EXCHANGE));
        Wait(1);
    }

    double SecondsASearch() {
        double least = 1e9; // the shortest time, as other processes may interrupt
        for (int turn = 0; turn < 20; turn++) {
            market->GotoPurchase1(market->Categories().front(), CategoryHandle::EverySubType, false, "");
            // Takes the longest call instead of the sum, so that the many calls that find no reply
            // don't add to the result.
            double answered = 0; // one of these calls handles the reply
            const auto end = std::chrono::steady_clock::now() + std::chrono::milliseconds(30);
            while (std::chrono::steady_clock::now() < end)
                answered = std::max(answered, Seconds([] { Net().socketInfoDatas.UpdateFunction(); }));
            // Stays outside both timed parts.
            Settle();
            least = std::min(least, answered + Seconds([this] { Frame(1.0 / 60); }));
        }
        return least;
    }
    size_t Rows() const { return Scene::FindAll<ExchangeRowView>().size(); }

private:
    static double Seconds(const std::function<void()>& work) {
        const double start = ProcessorSeconds();
        work();
        return ProcessorSeconds() - start;
    }
    void TestBody() override {}
    Ref<ExchangeUI> market;
};

void AllWeaponsOnTheMarket(benchmark::State& state) {
    for (auto _ : state) {
        double few = 0;
        size_t rows = 0;
        {
            // The block ends this market before the larger one is built; only its time and its
            // number of rows are kept.
            Bazaar bazaar(400);
            few = bazaar.SecondsASearch();
            rows = bazaar.Rows();
        }
        Bazaar bazaar(4000);
        const double many = bazaar.SecondsASearch();
        state.SetIterationTime(many);
        state.counters["times 400"] = many / few;
        if (many > 15 * few) state.SkipWithError("4,000 weapons cost more than 15 times 400");
        // Without the check for zero, two empty lists would count as equal and pass.
        if (rows == 0 || bazaar.Rows() != rows) state.SkipWithError("the row views grew with the list");
    }
}
BENCHMARK(AllWeaponsOnTheMarket)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
