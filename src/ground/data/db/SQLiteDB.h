#pragma once
#include "engine/Crypto.h"

#include <cstdint>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

struct sqlite3;

/// The exception for all SQLite errors in this folder.
struct SqliteException : std::runtime_error { using runtime_error::runtime_error; };

/// One SQLite connection, which several threads can use. Statements may live longer: the database is closed with the
/// last one.
class SQLiteDB {
public:
    SQLiteDB() = default;
    SQLiteDB(const SQLiteDB&) = delete;
    SQLiteDB& operator=(const SQLiteDB&) = delete;
    ~SQLiteDB() { Close(); }

    // Call one of these, once.
    void Open(const std::string& filename); // creates the file if it is missing
    void OpenReadOnly(const std::string& filename);
    void OpenInMemory();
    /// Opens the database in these bytes, without changing them. Files attached to it can be written.
    void OpenStream(const std::string& name, std::shared_ptr<const Bytes> bytes);

    /// Sets the key for reading and writing pages; call it right after opening. A wrong key is detected only by the
    /// first read.
    void Key(const std::string& hexkey);
    void SetSynchronous(bool on);
    /// Runs several statements.
    void Exec(const std::string& sql);

    /// The size of the database's pages in bytes. If the file is smaller, it was truncated, and the missing part would
    /// read as empty.
    uint64_t Size() const;

    sqlite3* Connection() const { return handle; }
    void Close();

private:
    void Open(const std::string& name, int flags, const char* fileLayer, const std::string& failure);
    sqlite3* handle = nullptr;
    std::shared_ptr<const Bytes> stream;
};

/// Locks a connection for other threads. Only while it is locked does the last error message belong to this thread.
class ConnectionLock {
public:
    explicit ConnectionLock(sqlite3* connection);
    ConnectionLock(const ConnectionLock&) = delete;
    ~ConnectionLock();

private:
    sqlite3* connection;
};

/// Unless it is committed, undoes all changes on this connection since the transaction was created.
class Transaction {
public:
    explicit Transaction(SQLiteDB& db) : db(&db) { db.Exec("BEGIN"); }
    Transaction(const Transaction&) = delete;
    ~Transaction();
    void Commit();

private:
    SQLiteDB* db;
};

/// A table's or column's name, quoted for use in SQL.
std::string QuotedName(std::string_view name);
