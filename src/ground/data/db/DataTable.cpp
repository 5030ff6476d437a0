#include "ground/data/db/DataTable.h"

#include "engine/Errors.h"

const SQLValue& DataRow::Item(const std::string& column) const {
    static const SQLValue null;
    const auto found = values.find(column);
    return found == values.end() ? null : found->second;
}

const DataRow& DataTable::Item(size_t row) const {
    if (row >= Rows.size()) throw OutOfRangeError("There is no row " + std::to_string(row));
    return Rows[row];
}

void DataTable::AddRow(std::vector<SQLValue> values) {
    if (values.size() != Columns.size())
        throw OutOfRangeError("The number of values in the row must match the number of column");
    DataRow& row = Rows.emplace_back();
    for (size_t i = 0; i < values.size(); i++) row.SetItem(Columns[i], std::move(values[i]));
}

void DataTable::Clear() {
    Columns.clear();
    Rows.clear();
}
