// Reads a table of 200,000 rows and 12 columns into records, compared with a bare loop that only reads the columns.
#include "benchmarks/Limit.h"
#include "ground/data/db/SQLDataBase.h"

#include <benchmark/benchmark.h>
#include <sqlcipher/sqlite3.h>

namespace {

struct Line {
    int id, group_id, price, value;
    uint8_t kind, job;
    int16_t level;
    bool sold;
    float rate;
    int64_t end_time;
    std::string name, note;
    COLUMNS(id, group_id, price, value, kind, job, level, sold, rate, end_time, name, note)
};

const SQLDataBase& Filled() {
    static const auto db = [] {
        auto made = std::make_unique<SQLDataBase>(SQLDataBaseType::MEMORY, "");
        made->ExecQuery("CREATE TABLE Line(id INTEGER, group_id INTEGER, price INTEGER, value INTEGER, kind INTEGER,"
                        "job INTEGER, level INTEGER, sold INTEGER, rate REAL, end_time INTEGER, name TEXT, note TEXT);"
                        "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 200000)"
                        "INSERT INTO Line SELECT i, i / 10, i * 7, i * 3, i % 200, i % 14, i % 90, i % 2, i * 0.5,"
                        "i * 100000, 'Name ' || i, 'A note on line number ' || i FROM n");
        return made;
    }();
    return *db;
}

void TableBareLoop(benchmark::State& state) {
    const auto db = Filled().DB();
    for (auto _ : state) {
        sqlite3_stmt* rows = nullptr;
        sqlite3_prepare_v2(db->Connection(), "SELECT * FROM Line", -1, &rows, nullptr);
        while (sqlite3_step(rows) == SQLITE_ROW) {
            for (int i = 0; i < 8; i++) benchmark::DoNotOptimize(sqlite3_column_int(rows, i));
            benchmark::DoNotOptimize(sqlite3_column_double(rows, 8));
            benchmark::DoNotOptimize(sqlite3_column_int64(rows, 9));
            benchmark::DoNotOptimize(sqlite3_column_text(rows, 10));
            benchmark::DoNotOptimize(sqlite3_column_text(rows, 11));
        }
        sqlite3_finalize(rows);
    }
}
BENCHMARK(TableBareLoop)->Unit(benchmark::kMillisecond);

void TableIntoRecords(benchmark::State& state) {
    for (auto _ : state) benchmark::DoNotOptimize(Filled().ReadSQLData<Line>());
}
BENCHMARK(TableIntoRecords)->Unit(benchmark::kMillisecond);
const Limit records{"TableIntoRecords", 1.5, "TableBareLoop"};

} // namespace
