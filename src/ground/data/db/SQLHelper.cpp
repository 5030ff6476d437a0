/*
 * Turns table, column and condition names into SQL text, and turns values read from SQLite into
 * the types of record fields. Most query builders join their names through one shared function and
 * leave places for the values, so callers must bind in the order of the names. The number
 * conversions end in ConvertWhole, which checks the range, unless a floating-point field gets a
 * floating-point value.
 */
#include "ground/data/db/SQLHelper.h"

#include "engine/Errors.h"
#include "engine/Format.h"
#include "engine/Text.h"

namespace {

std::string Quoted(const SQLHelper::Names& names, const char* suffix, const char* separator) {
    std::string text;
    // The separator goes before each name but the first, and the suffix after each. Names a and b
    // with "=?" and "," give `a`=?,`b`=?.
    for (const std::string& name : names) text += (text.empty() ? "" : separator) + QuotedName(name) + suffix;
    return text;
}

} // namespace

std::string SQLHelper::GetCreateTableQuery(const std::string& tableName, const std::string& primaryKey,
                                           const std::vector<Column>& columns) {
    // Indexed by the value of ColumnType, so both lists must keep the same order.
    static constexpr const char* types[] = {"TEXT", "REAL", "BLOB", "TINYINT", "SAMLLINT", "INTEGER"};
    std::string text = "CREATE TABLE IF NOT EXISTS " + QuotedName(tableName) + "(";
    for (size_t i = 0; i < columns.size(); i++)
        text += (i ? "," : "") + QuotedName(columns[i].name) + " " + types[static_cast<size_t>(columns[i].type)] +
                " NOT NULL";
    // The key is quoted as one name, so it can't be a list of columns. An empty key leaves the
    // clause out.
    return text + (primaryKey.empty() ? ")" : ", PRIMARY KEY (" + QuotedName(primaryKey) + "))");
}

std::string SQLHelper::GetDropTableQuery(const std::string& tableName) {
    return "DROP TABLE IF EXISTS " + QuotedName(tableName);
}

std::string SQLHelper::GetInsertTableQuery(const std::string& tableName, const Names& columnNames) {
    std::string places;
    // One place for each column: three columns give ?,?,?.
    for (size_t i = 0; i < columnNames.size(); i++) places += i ? ",?" : "?";
    return "INSERT INTO " + QuotedName(tableName) + "(" + Quoted(columnNames, "", ",") + ") VALUES(" + places + ")";
}

std::string SQLHelper::GetUpdateTableQuery(const std::string& tableName, const Names& columns,
                                           const Names& conditionFields) {
    // The new values come first in the text, so they are bound before the values of the
    // conditions.
    return "UPDATE " + QuotedName(tableName) + " SET " + Quoted(columns, "=?", ",") +
           (conditionFields.empty() ? "" : " WHERE " + Quoted(conditionFields, "=?", " AND "));
}

std::string SQLHelper::GetDeleteConditionQuery(const std::string& tableName, const Names& conditionKeys) {
    // Needs at least one key: without any, the text ends in WHERE and SQLite refuses it, so this
    // can't empty a table by accident.
    return "DELETE FROM " + QuotedName(tableName) + " WHERE " + Quoted(conditionKeys, "=?", " AND ");
}

std::string SQLHelper::GetSelectConditionQuery(const std::string& tableName, const Names& conditionNames) {
    return "SELECT * FROM " + QuotedName(tableName) +
           (conditionNames.empty() ? "" : " WHERE " + Quoted(conditionNames, " = ?", " AND "));
}

std::string SQLHelper::GetSelectIntRangeQuery(const std::string& tableName, const std::string& conditionName,
                                              const std::vector<int>& conditionValRange) {
    std::string values;
    // Integers need no quoting, so they can stand in the text: 3 and 5 give IN (3, 5). SQLite
    // accepts an empty list, which matches no rows.
    for (const int value : conditionValRange) values += (values.empty() ? "" : ", ") + std::to_string(value);
    return "SELECT * FROM " + QuotedName(tableName) + " WHERE " + QuotedName(conditionName) + " IN (" + values + ")";
}

std::string SQLHelper::GetExistsTable() { return "SELECT name FROM sqlite_master WHERE name = ?"; }
std::string SQLHelper::GetCountTable(const std::string& tableName) {
    return "SELECT COUNT(*) FROM " + QuotedName(tableName);
}
std::string SQLHelper::GetAllTableInfo() { return "SELECT name FROM sqlite_master WHERE type = 'table'"; }

SQLHelper::Names SQLHelper::SplitNames(std::string_view columnNames) {
    Names names = Text::Split(columnNames, ",");
    // Names are later compared exactly, so blanks around the commas must go. The order stays,
    // because EachMember pairs names with fields by position.
    for (std::string& name : names) name = Text::Trim(name);
    return names;
}

bool SQLHelper::Contains(const Names& names, const std::string& name) {
    return std::find(names.begin(), names.end(), name) != names.end();
}

void SQLHelper::Convert(const SQLValue& value, std::string& field) {
    if (const auto* text = std::get_if<std::string>(&value)) field = *text;
    else if (const auto* whole = std::get_if<int64_t>(&value)) field = TextOf(*whole);
    else if (const auto* real = std::get_if<double>(&value)) field = TextOf(*real);
    else field.clear();
}

void SQLHelper::Convert(const SQLValue& value, Bytes& field) {
    const auto* bytes = std::get_if<Bytes>(&value);
    field = bytes ? *bytes : Bytes();
}

void SQLHelper::Convert(const SQLValue& value, double& field) {
    if (const auto* real = std::get_if<double>(&value)) field = *real;
    else field = static_cast<double>(ConvertWhole(value, INT64_MIN, INT64_MAX));
}

void SQLHelper::Convert(const SQLValue& value, float& field) {
    double wide = 0;
    Convert(value, wide);
    field = static_cast<float>(wide);
}

void SQLHelper::Convert(const SQLValue& value, bool& field) {
    // Goes through a double so that fractions count as true: 0.5 would round to the whole number
    // 0.
    double number = 0;
    Convert(value, number);
    field = number != 0;
}

void SQLHelper::Convert(const SQLValue& value, int32_t& field) {
    // Refuses even 3.0, whereas the template for the other integer types rounds such values.
    if (std::holds_alternative<double>(value)) throw TypeError("A 32-bit integer is expected");
    field = static_cast<int32_t>(ConvertWhole(value, INT32_MIN, INT32_MAX));
}

int64_t SQLHelper::ConvertWhole(const SQLValue& value, int64_t least, int64_t most) {
    int64_t number = 0;
    if (const auto* whole = std::get_if<int64_t>(&value)) number = *whole;
    else if (const auto* real = std::get_if<double>(&value)) {
        // The limit lies just below the largest int64_t, about 9.22e18, so the rounding can't
        // overflow. The negated comparison also catches NaN, for which each comparison is false.
        if (!(std::abs(*real) < 9e18)) throw OutOfRangeError(TextOf(*real) + " is no whole number that fits");
        number = std::llrint(*real); // .5 is rounded to the nearest even number
    } else if (!std::holds_alternative<std::monostate>(value)) throw ArgumentError("A number is expected");
    // Checked after rounding: for a most of 255, 255.4 becomes 255 and passes, but 255.5 becomes
    // 256 and throws.
    if (number < least || number > most)
        throw OutOfRangeError(Format("{0} is outside {1} to {2}", number, least, most));
    return number;
}
