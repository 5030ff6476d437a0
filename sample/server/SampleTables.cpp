#include "sample/server/SampleTables.h"

#include "sample/server/SampleData.h"

const std::shared_ptr<SQLDataBase>& SampleDataBase() {
    static const auto db = [] {
        auto made = std::make_shared<SQLDataBase>(SQLDataBaseType::MEMORY, "sample");
        SampleData::AddTables(*made, "EN");
        return made;
    }();
    return db;
}
