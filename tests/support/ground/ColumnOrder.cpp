#include "tests/support/ground/ColumnOrder.h"

#include "engine/Errors.h"
#include "sample/files/SampleData.h"

#include <strings.h>

std::shared_ptr<SQLDataBase> ColumnOrder::PlacesTable(const std::string& table, int onlyPlace) {
    auto db = std::make_shared<SQLDataBase>(SQLDataBaseType::MEMORY, "");
    if (!SampleData::AddTables(*db, "EN", table)) throw KeyError("The sample world has no table " + table);
    const SQLHelper::Names columns = db->GetColumnNamesTable(table);
    SQLHelper::Values places;
    for (int64_t place = 1; place <= std::ssize(columns); place++)
        places.emplace_back(!onlyPlace || place == onlyPlace ? place : 0);
    db->DeleteAll(table);
    db->Insert(table, columns, places);
    return db;
}

void ColumnOrder::Check(const std::string& table, std::string_view fieldNames, const Renamed& renamed,
                        std::vector<Field> (*read)(const SQLDataBase&, const std::string&)) {
    const auto db = PlacesTable(table);
    const SQLHelper::Names columns = db->GetColumnNamesTable(table), names = SQLHelper::SplitNames(fieldNames);
    const std::vector<Field> fields = read(*db, table);
    for (size_t i = 0; i < fields.size(); i++) {
        if (fields[i].skipped) continue;
        const std::string& column = renamed.contains(names[i]) ? renamed.at(names[i]) : names[i];
        if (column.empty()) continue;
        SCOPED_TRACE(table + "." + column + " into " + names[i]);
        const auto found = std::find_if(columns.begin(), columns.end(), [&](const std::string& each) {
            return !strcasecmp(each.c_str(), column.c_str());
        });
        ASSERT_NE(found, columns.end()) << "no such column";
        const int place = static_cast<int>(found - columns.begin()) + 1;
        if (fields[i].isBool) EXPECT_EQ(read(*PlacesTable(table, place), table)[i].value, "1");
        else EXPECT_EQ(fields[i].value, std::to_string(place));
    }
}
