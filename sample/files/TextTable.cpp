/*
 * Parses the text format of tables and writes the result to a database. Add creates a whole table:
 * ReadLines collects columns and rows from the table's own text and then from the features' texts,
 * ChooseLanguage reduces the languages to one column, and only then is the database touched, so a
 * format error leaves the old table as it was. Change instead updates rows of an existing table,
 * line by line, so the lines before a faulty one have already taken effect. Both share the rules
 * for comments, cells and escapes.
 */
#include "sample/files/TextTable.h"

#include "engine/Errors.h"
#include "engine/Numbers.h"
#include "engine/Text.h"
#include "ground/core/edition/Language.h"

#include <map>
#include <ranges>

namespace {

using SQLHelper::Column;
using SQLHelper::ColumnType;
using Cells = std::vector<std::string>;

// Two slashes start a comment only at the start of the line or after a space or tab, so `a//b` is
// kept whole and `a // b` becomes `a`. If neither is found, both positions are npos, and substr
// returns the whole line.
std::string WithoutComment(const std::string& line) {
    return line.starts_with("//") ? "" : line.substr(0, std::min(line.find(" //"), line.find("\t//")));
}

// Splits at `|`, where a backslash takes the next character literally, except that `\n` is a line
// break. So `a \| b | c` gives the cells `a | b` and `c`. There is always at least one cell, which
// Change relies on.
Cells Split(const std::string& line) {
    Cells cells(1);
    for (size_t i = 0; i < line.size(); i++) {
        if (line[i] == '|') cells.emplace_back();
        else if (line[i] == '\\' && i + 1 < line.size()) cells.back() += line[++i] == 'n' ? '\n' : line[i];
        else cells.back() += line[i];
    }
    // Trims after the escapes are resolved. A line break isn't among the trimmed characters, so an
    // escaped one at a cell's end survives, while the carriage return of a Windows line ending
    // goes.
    for (std::string& cell : cells) cell = Text::Trim(cell, " \t\r");
    return cells;
}

// A column is a name and an optional type: `id` is an integer column, `title text` one of text.
Column ReadColumn(const std::string& cell) {
    const Cells words = Text::Split(cell, " ", true);
    const std::string type = words.size() > 1 ? words[1] : "int";
    static const std::map<std::string, ColumnType> types = {
        {"int", ColumnType::Integer}, {"text", ColumnType::Text},
        {"real", ColumnType::Real}, {"blob", ColumnType::Blob}};
    if (words.empty() || words.size() > 2 || !types.contains(type)) throw FormatError("'" + cell + "' isn't a column");
    return {words[0], types.at(type)};
}

/// The rows that a line describes: one for each number in its ranges.
std::vector<Cells> Expanded(Cells cells) {
    // Replaces the first range by each of its numbers and lets the recursion expand the ranges
    // after it, so the last one changes fastest: `1..2 | x | 10..20 by 10` gives 1 with 10 and 20,
    // then 2 with 10 and 20.
    for (std::string& cell : cells) {
        const Cells ends = Text::SplitAt(cell, "..");
        if (ends.size() != 2) continue;
        const Cells lastAndStep = Text::SplitAt(ends[1], " by ");
        int first, last;
        // Dots between anything but numbers are ordinary text, so the cell stays as it is.
        if (!TryParse(ends[0], first) || !TryParse(lastAndStep[0], last)) continue;
        const int step = lastAndStep.size() > 1 ? Parse(lastAndStep[1]) : 1;
        if (step < 1 || last < first) throw FormatError("'" + cell + "' isn't a valid range");
        std::vector<Cells> rows;
        // The end is included only if a step meets it: `1..6 by 2` gives 1, 3 and 5.
        for (int number = first; number <= last; number += step) {
            // `cell` refers into `cells`, so the recursive call gets the row with this number in
            // place of the range.
            cell = std::to_string(number);
            for (Cells& row : Expanded(cells)) rows.push_back(std::move(row));
        }
        return rows;
    }
    return {cells};
}

// Text is taken as it is, a blob is a list of byte values separated by spaces, and an empty cell
// for a number means 0. ReadRow gets its default values by passing an empty cell.
SQLParameter ReadValue(const std::string& cell, const Column& column) {
    if (column.type == ColumnType::Text) return cell;
    if (column.type == ColumnType::Blob) {
        Bytes bytes;
        for (const std::string& number : Text::Split(cell, " ", true)) bytes.push_back(Parse<uint8_t>(number));
        return bytes;
    }
    if (cell.empty()) return 0;
    char* end = nullptr;
    if (column.type == ColumnType::Real) {
        const float real = std::strtof(cell.c_str(), &end);
        if (!*end) return real;
    } else {
        const long long whole = std::strtoll(cell.c_str(), &end, 10);
        if (!*end) return static_cast<int64_t>(whole);
    }
    throw FormatError("'" + cell + "' isn't a number for " + column.name);
}

// Returns the number of columns if there is none of this name; callers compare with that before
// they use the result as an index.
size_t PlaceOf(const std::vector<Column>& columns, std::string_view name) {
    const auto found =
        std::find_if(columns.begin(), columns.end(), [&](const Column& each) { return each.name == name; });
    return static_cast<size_t>(found - columns.begin());
}

bool IsLanguage(std::string_view column) {
    return std::ranges::any_of(Language::Rows(), [&](const Language& each) { return each.Code == column; });
}

/// Whether a cell for this column starts with `name=`, as if for another one. The game's texts may start like that.
bool IsMisnamed(const std::string& cell, const Column& column) {
    // isalnum is undefined for negative values, which the bytes of UTF-8 letters have where char
    // is signed.
    const auto isOfName = [](char c) { return std::isalnum(static_cast<unsigned char>(c)) || c == '_'; };
    const auto end = std::ranges::find_if_not(cell, isOfName);
    // The equals sign must directly follow the name: `hp=5` counts, but `a b=5` and `=5` don't.
    return end != cell.begin() && end != cell.end() && *end == '=' && !IsLanguage(column.name);
}

std::vector<SQLParameter> ReadRow(const Cells& cells, const std::vector<Column>& columns) {
    std::vector<SQLParameter> row;
    // Starts with a default for every column, so a line may leave out cells.
    for (const Column& column : columns) row.push_back(ReadValue("", column));
    size_t next = 0;
    for (const std::string& cell : cells) {
        const size_t equals = cell.find('=');
        const size_t named = equals == std::string::npos ? columns.size() : PlaceOf(columns, cell.substr(0, equals));
        // A named cell doesn't advance `next`, so it can stand anywhere among the others. With the
        // columns id, hp and speed, `7 | speed=3 | 20` gives id 7, hp 20 and speed 3.
        if (named < columns.size()) row[named] = ReadValue(cell.substr(equals + 1), columns[named]);
        else if (next == columns.size()) throw FormatError("there are more cells than columns");
        else if (IsMisnamed(cell, columns[next]))
            throw FormatError("there is no column '" + cell.substr(0, equals) + "'");
        else {
            row[next] = ReadValue(cell, columns[next]);
            next++;
        }
    }
    return row;
}

/// Merges the language columns into one, as described in TextTable.h.
void ChooseLanguage(std::vector<Column>& columns, std::vector<std::vector<SQLParameter>>& rows, std::string_view code) {
    // With the columns id, EN and DE and the code `DE`, the row `5 | Yes | Ja` becomes 5 and `Ja`.
    // If the German cell is empty, `Yes` stays. A table without an EN column isn't changed at all.
    const size_t english = PlaceOf(columns, "EN"), chosen = PlaceOf(columns, code);
    if (english == columns.size()) return;
    if (chosen < columns.size())
        for (auto& row : rows)
            if (row[chosen] != SQLParameter("")) row[english] = row[chosen];
    // Must come before the loop, which removes every column named after a language. Under its new
    // name, the merged one is kept.
    columns[english].name = "language";
    for (const Language& language : Language::Rows())
        if (const size_t place = PlaceOf(columns, language.Code); place < columns.size()) {
            // Columns and cells are matched by position, so both lose the same place.
            columns.erase(columns.begin() + static_cast<std::ptrdiff_t>(place));
            for (auto& row : rows) row.erase(row.begin() + static_cast<std::ptrdiff_t>(place));
        }
}

/// Throws if the row's id is taken. Rows of one file may share an id, such as the parts of a set, but not texts.
void TakeId(const std::vector<SQLParameter>& row, const std::vector<Column>& columns, const std::string& file,
            std::map<int64_t, std::string>& owners) {
    // The id is the first column. If that holds no integer, nothing is checked.
    const auto* id = std::get_if<int64_t>(&row[0]);
    if (!id || columns[0].name == "job") return; // the levels of each job are in several files
    const auto [owner, isNew] = owners.try_emplace(*id, file);
    if (!isNew && (owner->second != file || PlaceOf(columns, "EN") < columns.size()))
        throw FormatError(std::to_string(*id) + " is already defined in " + owner->second);
}

/// `owners` are the files that define each id.
void ReadLines(const std::string& name, std::string_view text, std::vector<Column>& columns,
               std::vector<std::vector<SQLParameter>>& rows, std::map<int64_t, std::string>& owners) {
    constexpr std::string_view byteOrderMark = "\uFEFF"; // Windows editors may put it at the start of a file
    if (text.starts_with(byteOrderMark)) text.remove_prefix(byteOrderMark.size());
    // Only the first text declares columns, above its `---` line. When a feature's text is read,
    // they are already known, so its rows start at once.
    bool inRows = !columns.empty();
    int number = 0;
    for (const std::string& written : Text::Split(text, "\n")) {
        // Counted before blank lines and comments are skipped, so an error names the line that an
        // editor shows.
        number++;
        const std::string line = WithoutComment(written);
        if (Text::IsBlank(line)) continue;
        try {
            // Bytes that aren't valid UTF-8 don't survive the conversion to units and back.
            if (Text::FromUnits(Text::Units(line)) != line) throw FormatError("save the file as UTF-8");
            if (line.starts_with("---")) inRows = true;
            else if (inRows)
                for (const Cells& cells : Expanded(Split(line))) {
                    rows.push_back(ReadRow(cells, columns));
                    TakeId(rows.back(), columns, name, owners);
                }
            else for (const std::string& cell : Split(line)) columns.push_back(ReadColumn(cell));
        } catch (const std::exception& cause) {
            // Adds the place to whatever went wrong in the parsing above, including errors that
            // know only the cell.
            throw FormatError(name + ", line " + std::to_string(number) + ": " + cause.what());
        }
    }
}

} // namespace

void TextTable::Add(const SQLDataBase& db, const std::string& tableName, std::string_view text,
                    std::string_view languageCode, const std::vector<MoreRows>& more) {
    std::vector<Column> columns;
    std::vector<std::vector<SQLParameter>> rows;
    std::map<int64_t, std::string> owners;
    ReadLines(tableName, text, columns, rows, owners);
    // The combined name, such as `items/pets`, makes each feature a separate owner of ids, so
    // TakeId notices when two of them use the same one.
    for (const MoreRows& each : more) ReadLines(tableName + "/" + each.name, each.text, columns, rows, owners);
    // Has to wait until all texts are read, because the features' rows are parsed with the
    // original language columns.
    ChooseLanguage(columns, rows, languageCode);

    SQLHelper::Names names;
    for (const Column& column : columns) names.push_back(column.name);
    db.ExecQuery(SQLHelper::GetDropTableQuery(tableName) + ";" +
                 SQLHelper::GetCreateTableQuery(tableName, "", columns));
    db.UpdateQuery(SQLHelper::GetInsertTableQuery(tableName, names), rows);
}

void TextTable::Change(const SQLDataBase& db, const std::string& tableName, std::string_view text,
                       std::string_view languageCode) {
    for (const std::string& written : Text::Split(text, "\n")) {
        const std::string line = WithoutComment(written);
        if (Text::IsBlank(line)) continue;
        SQLHelper::Names columns;
        SQLHelper::Values values;
        std::map<std::string, std::string, std::less<>> translations;
        const Cells cells = Split(line);
        // Here the other cells are SQL assignments for all rows. They aren't passed as parameters,
        // so they can calculate: `1=1 | hp=hp*2` doubles every hp.
        if (cells[0] == "1=1") {
            for (const std::string& sum : cells | std::views::drop(1))
                db.ExecQuery("UPDATE " + tableName + " SET " + sum);
            continue;
        }
        for (const std::string& cell : cells) {
            // Only the first equals sign separates, so the value may contain others.
            const size_t equals = cell.find('=');
            if (equals == std::string::npos) throw FormatError(tableName + ": '" + cell + "' has no column name");
            const std::string column = cell.substr(0, equals), value = cell.substr(equals + 1);
            if (IsLanguage(column)) {
                translations[column] = value;
                continue;
            }
            columns.push_back(column);
            values.push_back(value);
        }
        if (!translations.empty()) {
            // Uses the English text if the line has none in this language, and an empty one if it
            // has no English either.
            const auto chosen = translations.find(languageCode);
            columns.push_back("language");
            values.push_back(chosen != translations.end() ? chosen->second : translations["EN"]);
        }
        // The first cell selects the rows, and the others are the new values. `id=7 | hp=20 |
        // speed=3` is rotated to hp, speed, id with the values 20, 3, 7; then id is taken off the
        // columns as the condition, while its value stays last.
        std::ranges::rotate(columns, columns.begin() + 1); // in the SQL statement, the condition's parameter comes last
        std::ranges::rotate(values, values.begin() + 1);
        const std::string row = columns.back();
        columns.pop_back();
        db.UpdateQuery(SQLHelper::GetUpdateTableQuery(tableName, columns, {row}), values);
    }
}
