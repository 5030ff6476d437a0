/*
 * Opens a SQLite connection from a file, memory or a byte stream, and runs statements on it. The
 * public ways to open share one private function, which turns failures into exceptions.
 * ConnectionLock and Transaction tie a lock and a rollback to a scope, so both also end correctly
 * when an exception passes through.
 */
#include "ground/data/db/SQLiteDB.h"

#include "engine/Format.h"
#include "ground/data/db/PageCodec.h"
#include "ground/data/db/SQLiteQuery.h"
#include "ground/data/db/SqlCipher.h"
#include "ground/data/db/StreamFile.h"

void SQLiteDB::Open(const std::string& name, int flags, const char* fileLayer, const std::string& failure) {
    if (handle) throw SqliteException("Error database already open!");
    // The full mutex gives the connection the recursive mutex that ConnectionLock enters.
    if (sqlite3_open_v2(name.c_str(), &handle, flags | SQLITE_OPEN_FULLMUTEX, fileLayer) == SQLITE_OK) return;
    // SQLite usually returns a handle even if opening fails, and it must be closed. Close also
    // resets it to null.
    Close();
    throw SqliteException(failure);
}

void SQLiteDB::Open(const std::string& filename) {
    Open(filename, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr,
         "Error with opening database " + filename + " !");
}

void SQLiteDB::OpenReadOnly(const std::string& filename) {
    Open(filename, SQLITE_OPEN_READONLY, nullptr, "Error with opening database " + filename + " !");
}

// With exactly this name, every connection gets its own database.
void SQLiteDB::OpenInMemory() {
    Open(":memory:", SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr, "Error with opening database :memory:!");
}

void SQLiteDB::OpenStream(const std::string& name, std::shared_ptr<const Bytes> bytes) {
    // Stored first, so that the bytes stay alive with this object while the connection reads them.
    stream = std::move(bytes);
    Open(StreamFile::Name(*stream), SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, StreamFile::Layer(),
         "Error with opening database with stream " + name + "!");
}

void SQLiteDB::Key(const std::string& hexkey) { PageCodec::Key(*this, hexkey); }

void SQLiteDB::SetSynchronous(bool on) {
    try {
        SQLiteQuery(*this, on ? "PRAGMA synchronous=ON" : "PRAGMA synchronous=OFF").Step();
    } catch (const SqliteException& cause) {
        // The handle is null if the database was never opened; the message then has no file name.
        const char* file = handle ? sqlite3_db_filename(handle, "main") : nullptr;
        throw SqliteException(
            Format("Error with synchronous={0} database {1} ! {2}", on, file ? file : "", cause.what()));
    }
}

void SQLiteDB::Exec(const std::string& sql) {
    const ConnectionLock hold(handle);
    // Stops at the first statement that fails. Earlier ones stay in effect unless a transaction
    // undoes them.
    if (sqlite3_exec(handle, sql.c_str(), nullptr, nullptr, nullptr) != SQLITE_OK)
        throw SqliteException("Error with sqlite3_exec! " + std::string(sqlite3_errmsg(handle)));
}

uint64_t SQLiteDB::Size() const {
    SQLiteQuery count(*this, "PRAGMA page_count"), size(*this, "PRAGMA page_size");
    count.Step();
    size.Step();
    // For example, 25 pages of 4096 bytes give 102400.
    return static_cast<uint64_t>(count.GetNextLong() * size.GetNextLong());
}

void SQLiteDB::Close() {
    // Does nothing for null, so the destructor may follow an explicit call.
    sqlite3_close_v2(handle);
    handle = nullptr;
}

ConnectionLock::ConnectionLock(sqlite3* connection) : connection(connection) {
    // The same thread may enter again, as Step does inside EachRow. The connection must outlive
    // the lock, which needs it to leave the mutex.
    if (connection) sqlite3_mutex_enter(sqlite3_db_mutex(connection));
}

ConnectionLock::~ConnectionLock() {
    if (connection) sqlite3_mutex_leave(sqlite3_db_mutex(connection));
}

Transaction::~Transaction() {
    // Calls SQLite directly, because Exec can throw and a destructor must not.
    if (db) sqlite3_exec(db->Connection(), "ROLLBACK", nullptr, nullptr, nullptr);
}

void Transaction::Commit() {
    db->Exec("COMMIT");
    // Reached only if COMMIT succeeded; otherwise db stays set and the destructor rolls back.
    db = nullptr;
}

// Uses backquotes, because SQLite treats an unknown name in other quotes as a text.
std::string QuotedName(std::string_view name) {
    std::string quoted = "`";
    // A backquote inside the name is doubled so that it doesn't end the name: a`b becomes `a``b`.
    for (const char c : name) quoted += c == '`' ? "``" : std::string(1, c);
    return quoted + "`";
}
