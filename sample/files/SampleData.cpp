/*
 * Turns the text tables under sample/data into databases, for the server, for downloads and for
 * the client's own folder. AddTablesOf finds the files and hands them to TextTable; nearly
 * everything else builds on it. Build does this work ahead of time, and All, TextsIn, Content and
 * Install look for its results through BuiltFile before they parse any text themselves. An
 * edition's changes are applied last and to a separate copy, so the built files suit every
 * edition. The paths are relative, so the program has to run in the folder that contains `sample`.
 */
#include "sample/files/SampleData.h"

#include "engine/Text.h"
#include "engine/device/Files.h"
#include "ground/core/edition/Language.h"
#include "ground/core/edition/Project.h"
#include "ground/core/util/AesEncrypter.h"
#include "ground/data/db/OrvaneDB.h"
#include "ground/data/db/OrvaneDataManager.h"
#include "ground/data/db/SerializationConstants.h"
#include "sample/files/DrawnMaps.h"
#include "sample/files/TextTable.h"

#include <filesystem>
#include <fstream>
#include <map>
#include <unistd.h>
#include <zip.h>

namespace fs = std::filesystem;

namespace {

/// A file that is deleted along with this object.
struct TemporaryFile {
    std::string path = fs::temp_directory_path() / "sample-data-XXXXXX";
    // mkstemp replaces the X's in `path` itself and creates the file, which reserves the name.
    // Only the descriptor is closed here; the empty file stays for others to fill.
    TemporaryFile() { close(mkstemp(path.data())); }
    ~TemporaryFile() { fs::remove(path); }
};

/// The rows that features add to a table, from the folder that has the table's name.
std::vector<TextTable::MoreRows> RowsOfFeatures(fs::path table) {
    std::vector<TextTable::MoreRows> more;
    std::error_code noFolder;
    // Without its extension, the table's path is the folder's: `items.txt` has its additional rows
    // in `items/`. If there is no such folder, the error code keeps the iterator from throwing,
    // and the loop doesn't run.
    for (const fs::directory_entry& file : fs::directory_iterator(table.replace_extension(), noFolder))
        more.push_back({file.path().filename(), ReadFile(file.path())});
    // A directory lists its files in no particular order. Sorting makes the order of the rows, and
    // the file that an error names, the same on every machine.
    std::ranges::sort(more, {}, &TextTable::MoreRows::name);
    return more;
}

/// Adds the tables of this type of database, or only the one named `only`, and returns the number of tables added.
int AddTablesOf(const SQLDataBase& db, const OrvaneMainDBType& type, std::string_view languageCode,
                const std::string& only = {}) {
    int count = 0;
    std::error_code noFolder;
    for (const fs::directory_entry& file : fs::directory_iterator("sample/data/" + std::string(type.Value), noFolder)) {
        const std::string table = file.path().stem();
        // A folder here holds the features' rows for the table of the same name. RowsOfFeatures
        // reads it along with that table's file, so it isn't a table itself.
        if (file.is_directory() || (!only.empty() && table != only)) continue;
        TextTable::Add(db, table, ReadFile(file.path()), languageCode, RowsOfFeatures(file.path()));
        count++;
    }
    // Types are compared by address, so `type` must be the original object and not a copy. Only
    // this database also gets the drawn maps.
    if (&type != OrvaneMainDBType::TileDB) return count;
    // Drawn once per process, then added to each database that needs them.
    static const auto drawn = TablesOfDrawnMaps();
    for (const auto& [table, text] : drawn) {
        if (!only.empty() && table != only) continue;
        TextTable::Add(db, table, text);
        count++;
    }
    return count;
}

/// The files with an edition's changes to the tables, or to the one named `only`.
std::vector<fs::path> RowsOfEdition(const OrvaneMainDBType& type, int edition, const std::string& only = {}) {
    std::vector<fs::path> files;
    std::error_code noFolder;
    for (const fs::directory_entry& folder : fs::directory_iterator("sample/data/editions", noFolder)) {
        // A folder's name lists the editions it is for: the files in `1,3` apply to editions 1 and
        // 3, but not to 13, because whole numbers are compared.
        const auto numbers = Text::Split(folder.path().filename().string(), ",");
        if (!std::ranges::count(numbers, std::to_string(edition))) continue;
        for (const fs::directory_entry& file : fs::directory_iterator(folder.path() / type.Value, noFolder))
            if (only.empty() || file.path().stem() == only) files.push_back(file.path());
    }
    return files;
}

// The stem of each file names the table that it changes, which must already be in the database.
void SuitEdition(const SQLDataBase& db, const std::vector<fs::path>& rows, std::string_view languageCode) {
    for (const fs::path& file : rows) TextTable::Change(db, file.stem(), ReadFile(file), languageCode);
}

std::string Zipped(const std::string& entryName, const std::string& bytes) {
    const TemporaryFile archive;
    zip_t* zip = zip_open(archive.path.c_str(), ZIP_TRUNCATE, nullptr);
    // The last 0 leaves the bytes with the caller, and libzip doesn't copy them. They must stay
    // unchanged until zip_close, which reads them and writes the archive.
    zip_file_add(zip, entryName.c_str(), zip_source_buffer(zip, bytes.data(), bytes.size(), 0), 0);
    zip_close(zip);
    return ReadFile(archive.path);
}

/// Where the build has put this database for the tests (cmake/tests.cmake); empty outside of tests.
std::string BuiltFile(std::string_view name) {
    const char* folder = std::getenv("SAMPLE_DATA");
    return folder ? std::string(folder) + "/" + std::string(name) + ".db" : "";
}

/// The table's name if the download holds only that table; empty if it holds a whole database.
std::string OnlyTable(const OrvaneDataDBType& type) { return type.mainDBType->isAttachTable ? type.tableName() : ""; }

// Build names its files with this, and TextsIn and Content look for them with it. With a type
// whose file name is `texts`, the German one is `download texts DE`.
std::string DownloadName(const OrvaneDataDBType& type, std::string_view languageCode) {
    return "download " + type.fileName() + " " + std::string(languageCode);
}

/// Adds the tables of a download, without the edition's changes or encryption; false if the sample world has none.
bool AddDownload(const SQLDataBase& db, const OrvaneDataDBType& type, std::string_view languageCode) {
    return AddTablesOf(db, *type.mainDBType, languageCode, OnlyTable(type));
}

} // namespace

bool SampleData::IsOfTexts(const OrvaneDataDBType* type) {
    return type == OrvaneDataDBType::LANGUAGE || type == OrvaneDataDBType::SCENARIO_LANGUAGE;
}

void SampleData::Build(const std::string& folder) {
    fs::create_directories(folder);
    // Creates one database file and lets `fill` add the tables. `fill` returns their number or
    // whether there are any, so 0 or false means that the file is deleted again. The database
    // object is a temporary in the condition, so it is gone before that happens.
    const auto make = [&](std::string_view name, const auto& fill) {
        const std::string path = folder + "/" + std::string(name) + ".db";
        // TextTable::Add replaces only the tables it is given, so a table whose text file has been
        // deleted would survive from an earlier build.
        fs::remove(path);
        // an empty database isn't kept
        if (!fill(SQLDataBase(SQLDataBaseType::RESOURCE, path))) fs::remove(path);
    };
    for (const OrvaneMainDBType& type : OrvaneMainDBType::GetValues())
        make(type.Value, [&](const SQLDataBase& db) { return AddTablesOf(db, type, "EN"); });
    make("all", [](const SQLDataBase& db) { return AddTables(db, "EN"); });
    for (const OrvaneDataDBType& type : OrvaneDataDBType::GetValues())
        for (const Language& language : Language::Rows()) {
            // Downloads without texts are built once, in English; those with texts are built for
            // each language.
            if (&language != Language::ENGLISH && !IsOfTexts(&type)) continue;
            make(DownloadName(type, language.Code),
                 [&](const SQLDataBase& db) { return AddDownload(db, type, language.Code); });
        }
}

void SampleData::BuildOthers(const std::string& target, const std::string& source) {
    for (const fs::directory_entry& folder : fs::directory_iterator(source))
        for (const fs::directory_entry& tables : fs::directory_iterator(folder)) {
            // The ending is appended rather than exchanged, so a dot in the folder's name is kept:
            // `a.b` becomes `a.b.bytes`.
            const fs::path file = target / folder.path().filename() / (tables.path().filename().string() + ".bytes");
            fs::create_directories(file.parent_path());
            fs::remove(file);
            const SQLDataBase db(SQLDataBaseType::RESOURCE, file);
            for (const fs::directory_entry& table : fs::directory_iterator(tables))
                TextTable::Add(db, table.path().stem(), ReadFile(table.path()));
        }
}

std::shared_ptr<SQLDataBase> SampleData::All() {
    // In tests, opens the database that Build has made as `all`; otherwise parses all the text
    // files into memory.
    if (const std::string built = BuiltFile("all"); !built.empty())
        return std::make_shared<SQLDataBase>(SQLDataBaseType::FILE, built);
    auto made = std::make_shared<SQLDataBase>(SQLDataBaseType::MEMORY, "sample");
    AddTables(*made, "EN");
    return made;
}

std::shared_ptr<SQLDataBase> SampleData::TextsIn(std::string_view languageCode) {
    const OrvaneDataDBType& type = *OrvaneDataDBType::LANGUAGE;
    // fs::exists is also false for the empty path that BuiltFile returns outside of tests, so both
    // cases go on to the parsing below.
    if (const std::string built = BuiltFile(DownloadName(type, languageCode)); fs::exists(built))
        return std::make_shared<SQLDataBase>(SQLDataBaseType::FILE, built);
    auto made = std::make_shared<SQLDataBase>(SQLDataBaseType::MEMORY, "texts");
    AddDownload(*made, type, languageCode);
    return made;
}

int SampleData::AddTables(const SQLDataBase& db, std::string_view languageCode, const std::string& only) {
    int count = 0;
    for (const OrvaneMainDBType& type : OrvaneMainDBType::GetValues())
        count += AddTablesOf(db, type, languageCode, only);
    return count;
}

// With the file name `texts`, version 2 and `DE`, this gives `texts_2.DE` for a download of texts,
// and `texts_2` for another.
std::string SampleData::FileName(const OrvaneDataDBType& type, std::string_view languageCode, int version) {
    const std::string name = type.fileName() + "_" + std::to_string(version);
    return IsOfTexts(&type) ? name + "." + std::string(languageCode) : name;
}

std::string SampleData::Content(const OrvaneDataDBType& type, std::string_view languageCode, int edition) {
    const std::string built = BuiltFile(DownloadName(type, languageCode));
    const auto ownRows = RowsOfEdition(*type.mainDBType, edition, OnlyTable(type));
    // Build deletes databases without tables, so in tests a missing file means that the sample
    // world has none for this download.
    if (!built.empty() && !fs::exists(built)) return {};
    if (!built.empty() && ownRows.empty()) return ReadFile(built);

    const TemporaryFile file;
    // The edition's changes go into a copy, because all tests share the built file. TemporaryFile
    // has already created the target, so copying must be allowed to overwrite it.
    if (!built.empty()) fs::copy_file(built, file.path, fs::copy_options::overwrite_existing);
    // Declared after `file`, so it is destroyed before the file is deleted.
    const SQLDataBase db(SQLDataBaseType::RESOURCE, file.path);
    if (built.empty() && !AddDownload(db, type, languageCode)) return {};
    SuitEdition(db, ownRows, languageCode);
    return ReadFile(file.path);
}

SampleData::Forms SampleData::Download(const std::string& fileName, const std::string& content,
                                       const std::string& key) {
    const AesEncrypter cipher(key);
    // The zipped form is compressed first and then encrypted, so a reader must decrypt it before
    // unzipping. Its only entry has the download's name.
    return {cipher.encrypt(BytesOf(content)), cipher.encrypt(BytesOf(Zipped(fileName, content)))};
}

void SampleData::Install(std::string_view languageCode) {
    static std::map<std::string, std::string> built; // once per process: many tests install the same files
    const std::string key = SerializationConstants::AES_IV();
    for (const OrvaneMainDBType& type : OrvaneMainDBType::GetValues()) {
        // The bytes depend on the database, the language and the key, so all three are in the
        // name. The edition isn't, because its changes are made only after the bytes are kept.
        const std::string name = Format("{0} {1} {2}", type.Value, languageCode, key), path = type.filePath();
        fs::remove(path);
        // Build makes these files in English and without a key, so they can stand in only for that
        // combination.
        if (key.empty() && languageCode == "EN" && !BuiltFile(type.Value).empty())
            built.try_emplace(name, ReadFile(BuiltFile(type.Value)));
        if (const auto found = built.find(name); found != built.end()) {
            std::ofstream(path, std::ios::binary) << found->second;
        } else {
            // The database is a temporary that ends with this statement, before the next one reads
            // the file back.
            AddTablesOf(SQLDataBase(SQLDataBaseType::RESOURCE, path, key), type, languageCode);
            built[name] = ReadFile(path);
        }
        // Changes the installed file, not the kept bytes, so a later call for another edition
        // starts from unchanged tables.
        const auto ownRows = RowsOfEdition(type, static_cast<int>(Project::currentType()));
        if (!ownRows.empty()) SuitEdition(SQLDataBase(SQLDataBaseType::RESOURCE, path, key), ownRows, languageCode);
    }
}

void SampleData::Load(std::string_view languageCode) {
    // The files must be in place before the actions below read them. The steps run in ascending
    // order, from 0 to 7.
    Install(languageCode);
    OrvaneDB::Instance().Clear();
    OrvaneDataManager::Instance();
    for (int step = 0; step < 8; step++)
        for (const auto& read : OrvaneDataManager::GetReadDataActions(step)) read(OrvaneDB::Instance());
}
