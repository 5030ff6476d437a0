#pragma once
#include "engine/Crypto.h"

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

/// The failure of everything in this folder that talks to SQLite.
struct SqliteException : std::runtime_error { using runtime_error::runtime_error; };

/// One SQLite connection, usable from several threads. Statements may outlive it: the last one closes the data base.
class SQLiteDB {
public:
    SQLiteDB() = default;
    SQLiteDB(const SQLiteDB&) = delete;
    SQLiteDB& operator=(const SQLiteDB&) = delete;
    ~SQLiteDB() { Close(); }

    // Each opens this object once.
    void Open(const std::string& filename); // created when missing
    void OpenReadOnly(const std::string& filename);
    void OpenInMemory();
    /// The data base in the bytes, which stay as they are; files attached to it can be written.
    void OpenStream(const std::string& name, std::shared_ptr<const Bytes> bytes);

    /// Reads and writes the pages under this key; right after opening. Whether it fits shows at the first read.
    void Key(const std::string& hexkey);
    void SetSynchronous(bool on);
    /// Runs any number of statements.
    void Exec(const std::string& sql);

    /// The bytes that its pages take. A file that is shorter was cut, and would read as if the rest were empty.
    uint64_t Size() const;

    sqlite3* Connection() const { return handle; }
    void Close();

private:
    void Open(const std::string& name, int flags, const char* fileLayer, const std::string& failure);
    sqlite3* handle = nullptr;
    std::shared_ptr<const Bytes> stream;
};

/// Keeps other threads off a connection. Its last error's message is that of this thread only while this is held.
class ConnectionLock {
public:
    explicit ConnectionLock(sqlite3* connection);
    ConnectionLock(const ConnectionLock&) = delete;
    ~ConnectionLock();

private:
    sqlite3* connection;
};

/// Undoes what happened on the connection since its construction, unless it is committed.
class Transaction {
public:
    explicit Transaction(SQLiteDB& db) : db(&db) { db.Exec("BEGIN"); }
    Transaction(const Transaction&) = delete;
    ~Transaction();
    void Commit();

private:
    SQLiteDB* db;
};

/// A table's or column's name as it stands in SQL.
std::string QuotedName(std::string_view name);
