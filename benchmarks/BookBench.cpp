// A book's tab with 300 entries may take at most 20 times as long as one with 30; going back may create no new slots.
#include "benchmarks/ProcessorTime.h"
#include "features/events/books/MonsterBookUI.h"
#include "features/travel/VilleageSlot.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/monsters/MonsterBookDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/widgets/toolkit/Kit2dUIItem.h"
#include "ground/ui/widgets/toolkit/Kit2dUIToggleButtonGroup.h"
#include "tests/support/FieldTest.h"

#include <benchmark/benchmark.h>

namespace {

constexpr int Few = 30, Many = 300;

// Starts a game at level 10 in map 102 for the two book benchmarks, which differ only in the data
// they prepare and in how they open a tab.
class Library : public FieldTest {
public:
    Library() {
        Join({.level = 10, .map = 102});
        Wait(1);
    }

    /// Opens each tab from the empty one, as leaving a full tab also takes time.
    void Measure(benchmark::State& state, const std::function<void(int tab)>& open) {
        // FewTab and ManyTab are also the indexes into least, so they must stay 0 and 1.
        enum { FewTab, ManyTab, BareTab };
        // The first round comes before objects are counted, so slots made on a first opening are
        // not taken for new ones. It ends on the bare tab, where each timed opening starts.
        for (const int tab : {FewTab, ManyTab, BareTab}) open(tab);
        double least[2] = {1e9, 1e9};
        const size_t objects = Scene::All(true).size();
        for (int turn = 0; turn < 20; turn++)
            for (const int tab : {FewTab, ManyTab}) {
                // The shortest of 20 turns counts, as interruptions only add time.
                least[tab] = std::min(least[tab], Seconds([&] { open(tab); }));
                // Going back is not timed, so clearing a full tab never adds to the next
                // measurement.
                open(BareTab);
            }
        state.SetIterationTime(least[ManyTab]);
        state.counters["times thirty"] = least[ManyTab] / least[FewTab];
        // If 30 entries take 1 ms, 300 may take up to 20 ms. Growth in proportion would give 10
        // ms, growth with the square 100 ms.
        if (least[ManyTab] > 20 * least[FewTab]) state.SkipWithError("300 entries cost more than 20 times 30");
        if (Scene::All(true).size() != objects) state.SkipWithError("going back made new slots");
    }

private:
    static double Seconds(const std::function<void()>& work) {
        const double start = ProcessorSeconds();
        work();
        return ProcessorSeconds() - start;
    }
    // googletest leaves TestBody abstract; an empty one lets a benchmark create the fixture
    // itself.
    void TestBody() override {}
};

void ItemBookTabs(benchmark::State& state) {
    for (auto _ : state) {
        Library library;
        auto& tabs = ItemDataManager::Instance()->ItemBookGroup_DetailDic;
        // Both tabs repeat this one entry, so they differ in length but not in content.
        const ItemBookDataGroup* sword = tabs.at("1_1").m_ItemBookList.front();
        tabs["0_5"].m_ItemBookList.assign(Few, sword);
        tabs["0_4"].m_ItemBookList.assign(Many, sword);
        tabs["0_10"].m_ItemBookList.clear();
        const auto book = OrvaneUIManager::OpenUIControl(UIControlType::WINDOW_ITEMBOOK);
        const auto groups = book->Object().GetAllInChildren<Kit2dUIToggleButtonGroup>();
        const auto group =
            *std::ranges::find_if(groups, [](const auto& each) { return each->Object().name == "m_MainTapGroup"; });
        // Indexes 0, 1 and 2 must select the tabs with 30, 300 and no entries, in this order.
        library.Measure(state, [&](int tab) { group->SetSelectedIndex(tab); });
    }
}
BENCHMARK(ItemBookTabs)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

void MonsterBookPlaces(benchmark::State& state) {
    for (auto _ : state) {
        Library library;
        const auto db = OrvaneDB::Instance().GameDB();
        // Book 1 stays as the template for the rows inserted below.
        db->ExecQuery("DELETE FROM MonsterBookData WHERE book_id > 1; UPDATE MonsterBookData SET map_type = 90200");
        // Ids run from 2 to 331. With book 1, place 90200 gets 30 books; ids 31 to 330 give 90600
        // its 300, and id 331 alone goes to 91900, which serves as the bare tab.
        for (int id = 2; id <= Few + Many + 1; id++)
            db->ExecQuery(
                Format("INSERT INTO MonsterBookData SELECT {0}, monster_id, map_index, {1}, need_item_id, "
                       "item_count_default, item_count_add, use_dia_default, use_dia_add, prob_default, prob_add, "
                       "monster_option_type, option_value_default, option_value_add, sucess_max "
                       "FROM MonsterBookData WHERE book_id = 1",
                       id,
                       id <= Few          ? 90200
                       : id <= Few + Many ? 90600
                                          : 91900));
        // The manager must read the changed table before the book opens.
        MonsterBookDataManager::Instance()->ReadData(OrvaneDB::Instance());
        const auto book = OrvaneUIManager::OpenUIControl(UIControlType::GAME_POPUP_MONSTER_BOOK);
        const auto places = book->Object().GetAllInChildren<VilleageSlot>();
        library.Measure(state, [&](int place) { places.at(place)->Object().GetInChildren<Kit2dUIItem>()->OnClick(); });
    }
}
BENCHMARK(MonsterBookPlaces)->UseManualTime()->Iterations(1)->Unit(benchmark::kMillisecond);

} // namespace
