#pragma once
#include "ground/data/db/SQLDataBase.h"

/*
A table of a data base as people write it, a row a line:

    // What the shop sells.
    id | npc_id | name text | rate real
    note text | sold
    ---
    1  | 7001   | Potion, large | 0.5
    2  | 7001   | Elixir        | sold=1   // from level 20 on

Above the dashes stand the columns in the table's order, on as many lines as it takes; a type is left out for whole
numbers. A row gives the first columns in order and any others by name; what it doesn't give is 0 or an empty text. A
text writes \n for a new line and \| for a bar; a comment stands at the start or after a blank. Columns named after
languages (EN, KR, ...) become one, `language`, that holds the chosen language's text, or the English one where that is
empty.

A `blob` is its bytes as numbers, `1 0 255`. A cell `0..59`, or `0..1792 by 128`, repeats its row for each such number.
*/
namespace TextTable {

/// Rows that lie in a file of their own, without the columns.
struct MoreRows {
    std::string name, text;
};

/// Creates the table in the data base, or replaces it. A mistake in the text throws a FormatError that names the line.
void Add(const SQLDataBase& db, const std::string& tableName, std::string_view text,
         std::string_view languageCode = "EN", const std::vector<MoreRows>& more = {});

/// Changes rows of a table that is there. A line names a row by one of its cells, then what becomes different:
///     id=200 | shop_tab=12 | tab_order=1
/// or counts anew in all rows:
///     1=1 | dmg1=dmg1*100 | dmg2=dmg2*100
/// Of columns that are named after languages the chosen one's counts, or the English one.
void Change(const SQLDataBase& db, const std::string& tableName, std::string_view text,
            std::string_view languageCode = "EN");

} // namespace TextTable
