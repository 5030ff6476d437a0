#pragma once
#include "ground/data/db/SQLDataBase.h"

#include <gmock/gmock.h>
#include <map>

/// Equal values hide swapped columns. These rows have the columns of the sample world's table, and each value is its
/// column's place there, counted from 1.
namespace ColumnOrder {

using Renamed = std::map<std::string, std::string>; // field to column, where they differ in more than case; "": skip

/// A table with one such row; or with 0 in all its columns but the one given.
std::shared_ptr<SQLDataBase> PlacesTable(const std::string& table, int onlyPlace = 0);

struct Field {
    std::string value; // as text
    bool isBool = false, skipped = false;
};
void Check(const std::string& table, std::string_view fieldNames, const Renamed& renamed,
           std::vector<Field> (*read)(const SQLDataBase&, const std::string&));

} // namespace ColumnOrder

/// The record read from that row, to see where what is made of it puts each column. With `onlyPlace` the other columns
/// are 0: one flag at a time.
template <class Row>
Row RowOfPlaces(const std::string& table = DefaultTableName(typeid(Row)), int onlyPlace = 0) {
    return ColumnOrder::PlacesTable(table, onlyPlace)->template ReadSQLData<Row>(table)[0];
}

/// Expects each field of the record to get the column of its name.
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
