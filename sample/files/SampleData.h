#pragma once
#include "ground/data/db/OrvaneDataDBType.h"

class SQLDataBase;

/// The static tables of the sample world, from the text files in sample/data: one folder per database, one file per
/// table. TextTable.h describes the format.
namespace SampleData {

/// Adds the tables of all three databases to `db`, or only the table named `only`. Returns the number of tables added.
int AddTables(const SQLDataBase& db, std::string_view languageCode, const std::string& only = {});

/// For the server: all tables, in English.
std::shared_ptr<SQLDataBase> All();
/// Only the game's texts, in that language.
std::shared_ptr<SQLDataBase> TextsIn(std::string_view languageCode);
/// For the build: creates the English databases and the downloads, which all tests then share.
void Build(const std::string& folder);

/// Turns each folder of text tables, `source/FOLDER/NAME`, into a database `target/FOLDER/NAME.bytes`.
void BuildOthers(const std::string& target, const std::string& source);

/// Whether this download contains texts, and therefore exists once per language.
bool IsOfTexts(const OrvaneDataDBType* type);

/// The file name under which a download is offered.
std::string FileName(const OrvaneDataDBType& type, std::string_view languageCode = "EN", int version = 1);
/// The content of a download: a database with the edition's changes, or empty if the sample world has no such table.
std::string Content(const OrvaneDataDBType& type, std::string_view languageCode, int edition = 0);
/// A download as a plain file and as a zipped one, each encrypted with the key.
struct Forms {
    Bytes plain, zipped;
};
Forms Download(const std::string& fileName, const std::string& content, const std::string& key);

/// Puts the main databases where the client keeps them, as the downloads would.
void Install(std::string_view languageCode = "EN");

/// For tests: installs the main databases, and reads all tables into their managers.
void Load(std::string_view languageCode = "EN");

} // namespace SampleData
