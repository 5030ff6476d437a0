/*
 * Opens the server's database on first use and keeps it.
 */
#include "sample/files/SampleTables.h"

#include "sample/files/SampleData.h"

const std::shared_ptr<SQLDataBase>& SampleDataBase() {
    static const auto db = SampleData::All();
    return db;
}
