// A frame of an idle ranking with a hundred rows may take at most 2.5 times as long as with only the first page. If the
// rows outside the view were drawn, it would take three times as long. (Usually it takes 0.1 ms more, which no player
// notices.)
#include "benchmarks/Limit.h"
#include "engine/Engine.h"
#include "engine/Template.h"
#include "engine/draw/Screen.h"
#include "features/guild/ranking/GuildRankingUI.h"
#include "features/pvp/ranking/BattleRankingUI.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/widgets/toolkit/Kit2dUIScrollableArea.h"
#include "sample/files/SampleBundles.h"
#include "sample/files/SampleData.h"

#include <benchmark/benchmark.h>

// Measures frames of a resting list with `range(0)` rows of type `Slot`. `row` names the template
// a row is made from, and `show` fills a row for its place, counted from 1.
template <class Slot>
static void ARestingRanking(benchmark::State& state, const char* row, void (*show)(Slot& slot, int place)) {
    Engine engine;
    CustomConfig::LoadDefault();
    SampleBundles::Mount();
    SampleData::Load();
    Screen::Open({.width = 214, .height = 120, .visible = false});
    OrvaneUIManager::Instance()->g_bCanLoad = true;

    // The row's template name is spliced into the JSON, so the same list serves both kinds of
    // ranking.
    const Json json =
        Json::Parse(R"({"like": "Kit/List", "RowsInSight": {}, "$width": 736, "$height": 214, "children": {
        "Row": {"like": ")" +
                    std::string(row) + R"("}}})");
    const auto list = Instantiate(Ref(BuildTemplate(json, "Sample")));
    // The template already holds one row. It becomes place 1 and is the model for the copies, so
    // `range(0)` counts all rows, not just the copies.
    const auto first = list->GetInChildren<Slot>();
    for (int place = 1; place <= state.range(0); place++)
        show(place == 1 ? *first : *Instantiate(first, list->Get<Kit2dUIScrollableArea>()->contentContainer), place);
    // These frames take the work that new rows cause once, so that it stays out of the
    // measurement.
    for (int i = 0; i < 20; i++) engine.Frame();
    for (auto _ : state) engine.Frame();
}

static void Characters(benchmark::State& state) {
    ARestingRanking<BattleRankingSlot>(state, "Public/UI/POPUP/ranking/BattleRankingSlot", [](auto& row, int place) {
        // The jobs go round from 1 to 4: place 3 gets 4, and place 4 gets 1 again. The number
        // 100'000 / place falls from 100,000 for the first to 1,000 for the hundredth, so the
        // order fits the places.
        row.Init(1, place, place, JobBaseType{1 + place % 4}, "Player " + std::to_string(place), 100'000 / place,
                 false);
    });
}
BENCHMARK(Characters)->Name("ARestingRanking")->Arg(20)->Arg(100)->Unit(benchmark::kMicrosecond);
static const Limit characters{"ARestingRanking/100", 2.5, "ARestingRanking/20"};

static void Guilds(benchmark::State& state) {
    ARestingRanking<GuildRankingSlot>(state, "Public/UI/POPUP/guild/GuildRankingSlot", [](auto& row, int place) {
        GuildRankingData guild;
        // The place serves as id too, so no two guilds of a list share one.
        guild.guildId = guild.ranking = place;
        guild.guildName = "Guild " + std::to_string(place);
        row.Init(guild);
    });
}
BENCHMARK(Guilds)->Name("ARestingGuildRanking")->Arg(10)->Arg(110)->Unit(benchmark::kMicrosecond);
static const Limit guilds{"ARestingGuildRanking/110", 2.5, "ARestingGuildRanking/10"};
