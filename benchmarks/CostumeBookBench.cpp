// Opening the costume book with 2,000 costumes may take at most 25 times as long as with 200.
#include "benchmarks/ProcessorTime.h"
#include "features/costume/book/CostumeBookPages.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "user/account/CostumeBookService.h"

#include <benchmark/benchmark.h>

namespace {

// Fills the item table with made-up costumes and times how long the book's pages take to build
// from them.
class Wardrobe : public ChangedWorld {
public:
    Wardrobe() {
        OrvaneDB::Instance().GameDB()->ExecQuery("DELETE FROM ItemData WHERE item_type IN (23, 24, 25, 26, 32)");
        std::string names;
        // Two costumes share a set, so 1,000 names are enough for 2,000 costumes. More costumes
        // would need more names here.
        for (int set = 0; set < 1000; set++)
            names += (set ? ", " : "") + Format("({0}, 'Set {1}')", FirstSet + set, set);
        Change(OrvaneDataManager::languageDataManager, Insert("LanguageData", "id, language", names));
    }

    /// The costumes come in sets of two, ten categories and three grades; every fourth one is registered.
    double SecondsToOpen(int costumes) {
        std::string rows;
        for (int i = 0; i < costumes; i++) {
            const int set = i / 2;
            // For example, i = 5 belongs to set 2 and gives item 500005 with type 24, appearance
            // 6, group 3, category 101203 and set id 5000002.
            rows += (i ? ", " : "") + Format("({0}, 101001, 101501, {1}, {2}, 1, {3}, {4}, {5})", 500'000 + i,
                                             23 + i % 2, i + 1, 1 + set % 3, 101201 + set % 10, FirstSet + set);
        }
        // Removes the costumes of an earlier call, whose ids would otherwise clash with the new
        // ones.
        OrvaneDB::Instance().GameDB()->ExecQuery("DELETE FROM ItemData WHERE item_id >= 500000");
        Change(OrvaneDataManager::itemDataManager,
               Insert("ItemData", "item_id, name_id, description_id, item_type, item_appear, item_grade, group_id, "
                                  "book_category, book_set_id", rows));
        CostumeBookPages::Looks looks;
        for (int i = 0; i < costumes; i += 4) {
            // The type and appearance must follow the same formulas as the rows above, or the look
            // would match no costume. 200 costumes give 50 looks, 2,000 give 500.
            const CostumeData look{static_cast<uint8_t>(23 + i % 2), static_cast<int16_t>(i + 1), 0};
            looks[CostumeBookService::AppearKey(look.appearId, look.itemType)] = look;
        }
        double least = 1e9; // the shortest time, as other processes may interrupt
        for (int turn = 0; turn < 10; turn++) {
            const double start = ProcessorSeconds();
            // The time includes destroying the pages, as the temporary ends with this statement.
            benchmark::DoNotOptimize(CostumeBookPages(looks));
            least = std::min(least, ProcessorSeconds() - start);
        }
        return least;
    }

private:
    static constexpr int FirstSet = 5'000'000; // a set's id is also the id of its name's text
    void TestBody() override {}
};

void CostumeBook(benchmark::State& state) {
    for (auto _ : state) {
        Wardrobe wardrobe;
        const double few = wardrobe.SecondsToOpen(200), many = wardrobe.SecondsToOpen(2000);
        state.SetIterationTime(many);
        state.counters["times 200"] = many / few;
        // If 200 costumes take 1 ms, 2,000 may take 25 ms: room above the 10 ms of proportional
        // growth, but far below the 100 ms of quadratic growth.
        if (many > 25 * few) state.SkipWithError("2,000 costumes cost more than 25 times 200");
    }
}
BENCHMARK(CostumeBook)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
