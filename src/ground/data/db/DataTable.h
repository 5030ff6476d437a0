#pragma once
#include "ground/data/db/SQLiteQuery.h"

#include <map>

/// One row of a query result, with its values by column name.
class DataRow {
public:
    const SQLValue& Item(const std::string& column) const; // NULL if there is no such column
    void SetItem(const std::string& column, SQLValue value) { values[column] = std::move(value); }
    bool Contains(const std::string& column) const { return values.contains(column); }

private:
    std::map<std::string, SQLValue> values;
};

/// A whole query result. Without rows it has no columns either.
class DataTable {
public:
    std::vector<std::string> Columns;
    std::vector<DataRow> Rows;

    const DataRow& Item(size_t row) const;
    /// Adds a row. There must be one value for each column.
    void AddRow(std::vector<SQLValue> values);
    void Clear();
};
