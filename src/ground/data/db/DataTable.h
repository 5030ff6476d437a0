#pragma once
#include "ground/data/db/SQLiteQuery.h"

#include <map>

/// One row of a result, its values by column name.
class DataRow {
public:
    const SQLValue& Item(const std::string& column) const; // NULL if there is no such column
    void SetItem(const std::string& column, SQLValue value) { values[column] = std::move(value); }
    bool Contains(const std::string& column) const { return values.contains(column); }

private:
    std::map<std::string, SQLValue> values;
};

/// A whole result. It has no columns when it has no rows.
class DataTable {
public:
    std::vector<std::string> Columns;
    std::vector<DataRow> Rows;

    const DataRow& Item(size_t row) const;
    /// Adds a row from one value for each column.
    void AddRow(std::vector<SQLValue> values);
    void Clear();
};
