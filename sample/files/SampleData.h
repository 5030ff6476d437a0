#pragma once
#include "ground/data/db/OrvaneDataDBType.h"

class SQLDataBase;

/// The static tables of the sample world, from the text files in sample/data: a folder a data base, a file a table. See
/// TextTable.h for how they are written.
namespace SampleData {

/// Adds the tables of all three data bases to one, or only the table of that name; tells how many there were.
int AddTables(const SQLDataBase& db, std::string_view languageCode, const std::string& only = {});

/// For the server: all of them in English.
std::shared_ptr<SQLDataBase> All();
/// The game's texts alone, in that language.
std::shared_ptr<SQLDataBase> TextsIn(std::string_view languageCode);
/// Makes the English data bases, and what the downloads bring, once for all tests of a build.
void Build(const std::string& folder);

/// Makes the data bases "Name.bytes" from the folders "Name" of text tables, which lie in folders of their own.
void BuildOthers(const std::string& target, const std::string& source);

/// Whether each language has a download of its own.
bool IsOfTexts(const OrvaneDataDBType* type);

/// As which a download is offered.
std::string FileName(const OrvaneDataDBType& type, std::string_view languageCode = "EN", int version = 1);
/// What it brings: a data base, empty if the world has no such table. An edition's clients get the rows that suit it.
std::string Content(const OrvaneDataDBType& type, std::string_view languageCode, int edition = 0);
/// It in both forms, each encrypted with the key.
struct Forms {
    Bytes plain, zipped;
};
Forms Download(const std::string& fileName, const std::string& content, const std::string& key);

/// Puts the main data bases where the client keeps them, as the downloads would.
void Install(std::string_view languageCode = "EN");

/// For tests: installs them and reads all tables into their managers.
void Load(std::string_view languageCode = "EN");

} // namespace SampleData
