#pragma once
#include "ground/data/db/SQLDataBase.h"

/*
A database table as a text file, one row per line:

    // What the shop sells.
    id | npc_id | name text | rate real
    note text | sold
    ---
    1  | 7001   | Potion, large | 0.5
    2  | 7001   | Elixir        | sold=1   // from level 20 on

Above the dashes are the names of the columns, on one or more lines. Columns without a type are whole numbers. A row
gives its first cells in order and any others by name; the rest are 0 or empty. In texts, \n is a new line and \| a bar.
A comment starts at the beginning of a line or after a space. Columns named after languages (EN, KR, ...) are merged
into one, `language`, with the text in the chosen language, or in English if that is empty.

A `blob` is a list of bytes, `1 0 255`. A cell `0..59`, or `0..1792 by 128`, repeats its row for each of these numbers.
*/
namespace TextTable {

/// Rows from another file, which has no column names.
struct MoreRows {
    std::string name, text;
};

/// Creates the table in the database, or replaces it. A mistake in the text throws a FormatError that names the line.
void Add(const SQLDataBase& db, const std::string& tableName, std::string_view text,
         std::string_view languageCode = "EN", const std::vector<MoreRows>& more = {});

/// Changes rows of an existing table. A line selects rows by one cell, then sets new values:
///     id=200 | shop_tab=12 | tab_order=1
/// or calculates them, always for all rows:
///     1=1 | dmg1=dmg1*100 | dmg2=dmg2*100
/// Of columns named after languages, the chosen language's is used, or else the English one.
void Change(const SQLDataBase& db, const std::string& tableName, std::string_view text,
            std::string_view languageCode = "EN");

} // namespace TextTable
