#pragma once
#include "ground/data/db/DataTable.h"
#include "ground/data/db/Record.h"

/// Builds the SQL for the table operations. Names are quoted, and values are "?" to be bound in order. Only a range
/// contains its values.
namespace SQLHelper {

using Names = std::vector<std::string>;
using Values = std::vector<SQLParameter>;

enum class ColumnType : int { Text, Real, Blob, Byte, Short, Integer };
struct Column {
    std::string name;
    ColumnType type;
};

std::string GetCreateTableQuery(const std::string& tableName, const std::string& primaryKey,
                                const std::vector<Column>& columns);
std::string GetDropTableQuery(const std::string& tableName);
std::string GetInsertTableQuery(const std::string& tableName, const Names& columnNames);
/// The query changes every row if there are no conditions.
std::string GetUpdateTableQuery(const std::string& tableName, const Names& columns, const Names& conditionFields);
std::string GetDeleteConditionQuery(const std::string& tableName, const Names& conditionKeys);
std::string GetSelectConditionQuery(const std::string& tableName, const Names& conditionNames);
std::string GetSelectIntRangeQuery(const std::string& tableName, const std::string& conditionName,
                                   const std::vector<int>& conditionValRange);
std::string GetExistsTable(); // bind the table's name
std::string GetCountTable(const std::string& tableName);
std::string GetAllTableInfo();

// The members of a record: the fields that it lists as columns.

Names SplitNames(std::string_view columnNames);
bool Contains(const Names& names, const std::string& name);

template <class T, class F>
void EachMember(T& record, F take) {
    const Names names = SplitNames(T::ColumnNames);
    auto name = names.begin();
    record.EachColumn([&](auto&... field) { (take(*name++, field), ...); });
}

constexpr ColumnType TypeOf(const std::string&) { return ColumnType::Text; }
constexpr ColumnType TypeOf(const Bytes&) { return ColumnType::Blob; }
constexpr ColumnType TypeOf(uint8_t) { return ColumnType::Byte; }
constexpr ColumnType TypeOf(int16_t) { return ColumnType::Short; }
constexpr ColumnType TypeOf(float) { return ColumnType::Real; }
template <class T> constexpr ColumnType TypeOf(T) { return ColumnType::Integer; }

template <class T>
std::vector<Column> GetColumns() {
    std::vector<Column> columns;
    const T record{};
    EachMember(record, [&](const std::string& name, const auto& field) { columns.push_back({name, TypeOf(field)}); });
    return columns;
}
template <class T>
Names GetColumnNames(const Names& ignoreFields = {}) {
    Names names = SplitNames(T::ColumnNames);
    std::erase_if(names, [&](const std::string& name) { return Contains(ignoreFields, name); });
    return names;
}
template <class T>
Values GetParmas(const T& record, const Names& ignoreFields = {}) {
    Values values;
    EachMember(record, [&](const std::string& name, const auto& field) {
        if (!Contains(ignoreFields, name)) values.emplace_back(field);
    });
    return values;
}

// Convert query results to fields. Numbers must be in range, but can also become texts. NULL becomes 0, false or empty.
void Convert(const SQLValue& value, std::string& field);
void Convert(const SQLValue& value, Bytes& field);
void Convert(const SQLValue& value, float& field);
void Convert(const SQLValue& value, double& field);
void Convert(const SQLValue& value, bool& field);
void Convert(const SQLValue& value, int32_t& field); // doesn't accept floating-point numbers
int64_t ConvertWhole(const SQLValue& value, int64_t least, int64_t most);
template <class T>
requires std::is_integral_v<T>
void Convert(const SQLValue& value, T& field) {
    field = static_cast<T>(ConvertWhole(value, std::numeric_limits<T>::min(), std::numeric_limits<T>::max()));
}

/// Reads one row of a result into a record: each member gets the column with its name, or its default value if there is
/// none. For a plain text or number, reads the first column. Returns false if there are no rows.
template <class T>
bool GetResultValue(size_t rowIndex, const DataTable& data, T& rtnValue) {
    rtnValue = T();
    if (data.Rows.empty()) return false;
    const DataRow& row = data.Item(rowIndex);
    if constexpr (requires { T::ColumnNames; }) {
        EachMember(rtnValue, [&](const std::string& name, auto& field) {
            if (row.Contains(name)) Convert(row.Item(name), field);
        });
    } else {
        Convert(row.Item(data.Columns[0]), rtnValue);
    }
    return true;
}

} // namespace SQLHelper
