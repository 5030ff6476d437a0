#include "ground/data/db/ResourceToDB.h"

#include "engine/Errors.h"
#include "ground/core/Debugs.h"
#include "ground/core/util/AesEncrypter.h"
#include "ground/data/db/PageCodec.h"
#include "ground/data/db/SqlCipher.h"

#include <filesystem>
#include <zip.h>

namespace {

constexpr uint64_t largestFile = 512 << 20;
std::mutex resourcesLock; // only one thread at a time may write to the main databases

/// Unpacks the one expected entry and ignores all others.
Bytes Unpack(const Bytes& archive, const std::string& entryName) {
    zip_error_t error;
    zip_error_init(&error);
    zip_source_t* source = zip_source_buffer_create(archive.data(), archive.size(), 0, &error);
    const std::unique_ptr<zip_t, decltype(&zip_discard)> zip(zip_open_from_source(source, ZIP_RDONLY, &error),
                                                             zip_discard);
    if (!zip) {
        zip_source_free(source);
        throw FormatError(entryName + " is no archive: " + zip_error_strerror(&error));
    }
    zip_stat_t entry;
    if (zip_stat(zip.get(), entryName.c_str(), 0, &entry) != 0) throw FormatError("The archive lacks " + entryName);
    if (entry.size > largestFile) throw FormatError(entryName + " is too large");
    Bytes bytes(entry.size);
    const std::unique_ptr<zip_file_t, decltype(&zip_fclose)> file(zip_fopen_index(zip.get(), entry.index, 0),
                                                                  zip_fclose);
    uint8_t more; // reading to the end verifies the checksum
    if (!file || zip_fread(file.get(), bytes.data(), bytes.size()) != static_cast<zip_int64_t>(bytes.size()) ||
        zip_fread(file.get(), &more, 1) != 0)
        throw FormatError(entryName + " is damaged");
    return bytes;
}

std::string TextIn(const SQLiteDB& db, const std::string& query, const std::string& parameter = {}) {
    SQLiteQuery rows(db, query);
    if (!parameter.empty()) rows.Bind(parameter);
    return rows.Step() ? rows.GetNextString() : "";
}

/// Reading a view or a virtual table would run SQL from the download, so neither is allowed. This checks the SQL
/// itself, as SQLite uses only that and ignores the type column.
void CheckSchema(const SQLiteDB& download) {
    const std::string others =
        "SELECT count(*) FROM main.sqlite_master WHERE sql NOT LIKE 'CREATE TABLE %' AND sql NOT LIKE "
        "'CREATE INDEX %' AND sql NOT LIKE 'CREATE UNIQUE INDEX %' AND sql NOT LIKE 'CREATE TRIGGER %'";
    if (TextIn(download, others) != "0") throw FormatError("The download holds more than tables");
}

/// SQLite asks this about each action of a statement on an open download. An index may contain expressions: they may
/// call only the functions needed for copying, and views and triggers may not read or write anything.
int Permit(void*, int step, const char*, const char* name, const char*, const char* viewOrTrigger) {
    static constexpr std::string_view needed[] = {"count", "like", "quote", "substr", "sqlcipher_export"};
    const bool isNeeded = step != SQLITE_FUNCTION || std::ranges::count(needed, std::string_view(name)) > 0;
    return isNeeded && !viewOrTrigger ? SQLITE_OK : SQLITE_DENY;
}

void Check(const SQLiteDB& download, size_t size) {
    if (size == 0 || size < download.Size()) throw FormatError("The download is cut short");
    CheckSchema(download);
    if (const std::string result = TextIn(download, "PRAGMA quick_check(1)"); result != "ok") throw FormatError(result);
}

void AttachTable(SQLiteDB& download, const std::string& filePath, const std::string& tableName, const std::string& key,
                 const std::function<void(float)>& report) {
    if (TextIn(download, "SELECT type FROM main.sqlite_master WHERE name = ?", tableName) != "table")
        throw FormatError("The download lacks the table " + tableName);
    PageCodec::Attach(download, filePath, "ovdb", key);
    report(0.4f);
    Transaction transaction(download);
    download.Exec("DROP TABLE IF EXISTS ovdb." + QuotedName(tableName));
    report(0.5f);
    download.Exec("CREATE TABLE ovdb." + QuotedName(tableName) + " AS SELECT * FROM main." + QuotedName(tableName));
    report(0.6f);
    transaction.Commit();
    report(0.7f);
    download.Exec("DETACH ovdb");
    report(0.8f);
}

void WriteKeyed(SQLiteDB& download, const std::string& beside, const std::string& key) {
    const std::string count = "SELECT count(*) FROM sqlite_master";
    PageCodec::Attach(download, beside, "ovdb", key);
    PageCodec::Export(download, "ovdb");
    download.Exec("DETACH ovdb");

    SQLiteDB written;
    written.OpenReadOnly(beside);
    written.Key(key);
    if (TextIn(written, count) != TextIn(download, count)) throw SqliteException(beside + " was not written whole");
}

void ReplaceFile(SQLiteDB& download, const std::string& filePath, const std::string& key) {
    const std::string beside = filePath + ".new";
    std::filesystem::remove(beside);
    try {
        WriteKeyed(download, beside, key);
        std::filesystem::rename(beside, filePath);
    } catch (...) {
        download.Close();
        std::filesystem::remove(beside);
        throw;
    }
}

} // namespace

void SQLHelper::ResourceToDB(const std::string& AES_IV, const OrvaneDataDBType& type, const std::string& downloadName,
                             bool use_zip, Bytes bytes, const std::function<void(float)>& progress) {
    const auto report = [&](float part) {
        if (progress) progress(part);
    };
    try {
        report(0);
        report(0.05f);
        const AesEncrypter cipher(AES_IV);
        report(0.1f);
        bytes = cipher.decrypt(bytes);
        report(0.15f);
        if (use_zip) bytes = Unpack(bytes, downloadName);
        report(0.2f);
        SQLiteDB download;
        const size_t size = bytes.size();
        download.OpenStream(downloadName, std::make_shared<Bytes>(std::move(bytes)));
        sqlite3_set_authorizer(download.Connection(), Permit, nullptr);
        Check(download, size);
        report(0.25f);
        const std::string filePath = type.mainDBType->filePath();
        std::lock_guard guard(resourcesLock);
        report(0.3f);
        if (type.mainDBType->isAttachTable) AttachTable(download, filePath, type.tableName(), AES_IV, report);
        else ReplaceFile(download, filePath, AES_IV);
        report(0.9f);
    } catch (const std::exception& cause) {
        // the 7 of ItemData_7 or Texts_7.EN
        const int version = std::atoi(downloadName.c_str() + (downloadName.rfind('_') + 1));
        Debugs::LogErrorFormat("{0} : {1}\n{2}", type.tableName(), version, cause.what());
        throw;
    }
    report(1);
}
