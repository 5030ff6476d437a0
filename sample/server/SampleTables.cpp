#include "sample/server/SampleTables.h"

#include "sample/server/SampleData.h"

const std::shared_ptr<SQLDataBase>& SampleDataBase() {
    static const auto db = SampleData::All();
    return db;
}
