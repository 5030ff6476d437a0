#pragma once
#include "ground/data/db/SQLDataBase.h"

#include <gmock/gmock.h>
#include <map>

/// Detects swapped columns, which equal values would hide: in these rows of a sample table, each column's value is its
/// position, counted from 1.
namespace ColumnOrder {

// field name → column name, if they differ in more than case; "" skips the field
using Renamed = std::map<std::string, std::string>;

/// A table with one such row. With `onlyPlace`, all other columns are 0.
std::shared_ptr<SQLDataBase> PlacesTable(const std::string& table, int onlyPlace = 0);

struct Field {
    std::string value; // as text
    bool isBool = false, skipped = false;
};
void Check(const std::string& table, std::string_view fieldNames, const Renamed& renamed,
           std::vector<Field> (*read)(const SQLDataBase&, const std::string&));

} // namespace ColumnOrder

/// A record read from such a row, to check which column each value comes from. With `onlyPlace`, all other columns are
/// 0, to test a single flag.
template <class Row>
Row RowOfPlaces(const std::string& table = DefaultTableName(typeid(Row)), int onlyPlace = 0) {
    return ColumnOrder::PlacesTable(table, onlyPlace)->template ReadSQLData<Row>(table)[0];
}

/// Expects each field of the record to come from the column with the same name.
template <class Row>
void ExpectColumnOrder(const std::string& table = DefaultTableName(typeid(Row)),
                       const ColumnOrder::Renamed& renamed = {}) {
    ColumnOrder::Check(table, Row::FieldNames, renamed, [](const SQLDataBase& db, const std::string& name) {
        std::vector<ColumnOrder::Field> fields;
        const auto add = [&]<class T>(const T& field) {
            if constexpr (std::is_same_v<T, SkippedColumn>) fields.push_back({.skipped = true});
            else if constexpr (std::is_same_v<T, std::string>) fields.push_back({field});
            else if constexpr (std::is_same_v<T, Bytes>) fields.push_back({std::string(field.begin(), field.end())});
            else fields.push_back({std::to_string(static_cast<int64_t>(field)), std::is_same_v<T, bool>});
        };
        db.ReadSQLData<Row>(name)[0].EachColumn([&](const auto&... field) { (add(field), ...); });
        return fields;
    });
}
