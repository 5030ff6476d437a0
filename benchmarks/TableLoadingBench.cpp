// Loads the sample world in stages, with its main tables as large as a real game's, on one worker thread and on four.
#include "benchmarks/Limit.h"
#include "engine/Format.h"
#include "engine/device/AppFolders.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/db/SerializationConstants.h"
#include "ground/data/db/TableLoading.h"
#include "sample/files/SampleData.h"

#include <benchmark/benchmark.h>
#include <filesystem>
#include <thread>
#include <unistd.h>

namespace {

// The tables to enlarge, each with the least number of rows to add.
constexpr std::pair<const char*, int> grown[] = {
    {"LanguageData", 60000}, {"ScenarioData", 20000}, {"GlobalMobData", 10000}, {"OptionData", 10000},
    {"BuffData", 5000},      {"NpcData", 2000},       {"NpcTalkData", 10000},   {"MakeData", 5000},
    {"ItemData", 20000},     {"SkillData", 10000},    {"MonsterData", 5000},    {"QuestData", 5000},
};

/// Adds copies of a table's rows, with new ids in the first column.
void Grow(const SQLDataBase& db, const std::string& table, int rows) {
    // The first column is left out, as it gets the new id. Each other name brings its own comma,
    // so a table with a single column works too.
    const SQLDataBase::Names columns = db.GetColumnNamesTable(table);
    std::string others;
    for (size_t i = 1; i < columns.size(); i++) others += ", " + QuotedName(columns[i]);
    // `copy` rises by the table's row count until it reaches `rows`, and each step adds the whole
    // table once. With 300 rows and a goal of 1,000 it takes the values 0, 300, 600, 900 and 1200,
    // which adds 1,500 rows. If the rowids run from 1 to 300, the new ids follow each other
    // without a clash. The table must have a row, or `copy` would never grow.
    db.ExecQuery(Format("WITH RECURSIVE n(copy) AS (SELECT 0 UNION ALL SELECT copy + {2} FROM n WHERE copy < {3}) "
                        "INSERT INTO {0} SELECT 10000000 + copy + {0}.rowid {1} FROM n, {0}",
                        table, others, db.Count(table), rows));
}

void TableLoading(benchmark::State& state) {
    const std::string folder = std::filesystem::temp_directory_path() / ("table-loading-" + std::to_string(getpid()));
    {
        Engine engine({.development = false});
        AppFolders::Set("", folder);
        // Has to come before the database is opened below, which uses this value.
        SerializationConstants::SetAES_IV("0123456789abcdef0123456789abcdef");
        SampleData::Install();
        const SQLDataBase file(SQLDataBaseType::RESOURCE, OrvaneMainDBType::GameDB->filePath(),
                               SerializationConstants::AES_IV());
        for (const auto& [table, rows] : grown) Grow(file, table, rows);

        for (auto _ : state) {
            const Subscription loading = ReadAllTables(static_cast<size_t>(state.range(0))).Subscribe(
                nullptr, [] {}, [&](const Failure& failure) { state.SkipWithError(failure.Message().c_str()); });
            // The loading goes on while the engine runs frames, so this loop must run them until
            // it has ended. The short sleep leaves the processor to the workers.
            for (; !loading.Ended(); std::this_thread::sleep_for(std::chrono::microseconds(200))) engine.Frame();
            // SkipWithError doesn't leave the loop by itself.
            if (state.error_occurred()) break;
        }
    }
    // The engine and the database file are gone by now, as the block above has ended.
    std::filesystem::remove_all(folder);
}
// Real time counts here, because the main thread's processor time wouldn't show the work of the
// others.
BENCHMARK(TableLoading)->ArgName("workers")->Arg(1)->Arg(4)->Iterations(5)->UseRealTime()
    ->Unit(benchmark::kMillisecond);
// Four workers must save at least a tenth of the time that one needs.
const Limit workers{"TableLoading/workers:4", 0.9, "TableLoading/workers:1"};

} // namespace
