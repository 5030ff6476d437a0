#include "data/db/SQLiteDB.h"

#include "data/db/PageCodec.h"
#include "data/db/SQLiteQuery.h"
#include "data/db/StreamFile.h"

#include <sqlcipher/sqlite3.h>

void SQLiteDB::Open(const std::string& name, int flags, const char* fileLayer, const std::string& failure) {
    if (handle) throw SqliteException("Error database already open!");
    if (sqlite3_open_v2(name.c_str(), &handle, flags | SQLITE_OPEN_FULLMUTEX, fileLayer) == SQLITE_OK) return;
    Close();
    throw SqliteException(failure);
}

void SQLiteDB::Open(const std::string& filename) {
    Open(filename, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr, "Error with opening database " + filename + " !");
}

void SQLiteDB::OpenReadOnly(const std::string& filename) {
    Open(filename, SQLITE_OPEN_READONLY, nullptr, "Error with opening database " + filename + " !");
}

// Exactly this name: every connection gets a data base of its own.
void SQLiteDB::OpenInMemory() {
    Open(":memory:", SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr, "Error with opening database :memory:!");
}

void SQLiteDB::OpenStream(const std::string& name, std::shared_ptr<const Bytes> bytes) {
    stream = std::move(bytes);
    Open(StreamFile::Name(*stream), SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, StreamFile::Layer(),
         "Error with opening database with stream " + name + "!");
}

void SQLiteDB::Key(const std::string& hexkey) { PageCodec::Key(*this, hexkey); }

void SQLiteDB::SetSynchronous(bool on) {
    SQLiteQuery(*this, on ? "PRAGMA synchronous=ON" : "PRAGMA synchronous=OFF").Step();
}

void SQLiteDB::Exec(const std::string& sql) {
    if (sqlite3_exec(handle, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        throw SqliteException("Error with sqlite3_exec! " + std::string(sqlite3_errmsg(handle)));
}

void SQLiteDB::CopyFrom(SQLiteDB& source) {
    if (!handle || !source.handle) return;
    sqlite3_backup* backup = sqlite3_backup_init(handle, "main", source.handle, "main");
    if (!backup) throw SqliteException("Error sqlite3_backup_init: " + std::string(sqlite3_errmsg(handle)));
    const int result = sqlite3_backup_step(backup, -1);
    sqlite3_backup_finish(backup);
    if (result != SQLITE_DONE) 
        throw SqliteException("Error sqlite3_backup_error: " + std::string(sqlite3_db_filename(source.handle, "main")) +
                              ": " + sqlite3_errstr(result));
}

void SQLiteDB::Close() {
    sqlite3_close_v2(handle);
    handle = nullptr;
}

Transaction::~Transaction() {
    if (db) sqlite3_exec(db->Connection(), "ROLLBACK", nullptr, nullptr, nullptr);
}

void Transaction::Commit() {
    db->Exec("COMMIT");
    db = nullptr;
}

// Backquotes: SQLite takes an unknown name in other quotes for a text.
std::string QuotedName(std::string_view name) {
    std::string quoted = "`";
    for (const char c : name) quoted += c == '`' ? "``" : std::string(1, c);
    return quoted + "`";
}
