#pragma once
#include "data/db/Record.h"
#include "data/db/SQLiteQuery.h"

#include <mutex>

/// Where a data base comes from.
enum class SQLDataBaseType : int {
    FILE = 0,              // a file, read only
    STREAM = 1,            // bytes, or the file at the path, read only
    MEMORY = 2,            // an empty one in memory
    FILEToMEMORY = 3,      // a file copied into memory
    RESOURCE = 4,          // a file, written too, and made when missing
    ResourceToMEMORY = 5,  // a built-in binary resource copied into memory
    FILEToMemoryShare = 6, // as FILEToMEMORY: the main data bases
};

/// One open data base. Any thread may read it; whoever reads while it is closed or reopened finishes on the old one.
class SQLDataBase {
public:
    SQLDataBase() = default;
    SQLDataBase(SQLDataBaseType type, const std::string& pathORname, const std::string& hexkey = {},
                std::shared_ptr<const Bytes> stream = nullptr) {
        Open(type, pathORname, hexkey, std::move(stream));
    }
    void Open(SQLDataBaseType type, const std::string& pathORname, const std::string& hexkey = {},
              std::shared_ptr<const Bytes> stream = nullptr);
    void Close();
    bool IsOpen() const { return DB() != nullptr; }
    std::shared_ptr<SQLiteDB> DB() const;

    /// The rows of a table as records (see Record.h).
    template <class T>
    Records<T> ReadSQLData(const std::string& tableName = DefaultTableName(typeid(T))) const {
        return Read<T>(SelectText(T::SelectsByName ? T::ColumnNames : "*", tableName),
                       "SQLite Error!! CoroutineSelectQuery:", CountRows(tableName));
    }
    /// The rows of a query of its own, whose columns are in the record's order.
    template <class T>
    Records<T> ReadSQLDataQuery(const std::string& query) const {
        return Read<T>(query, "SQLite Error!! SelectQuery:");
    }
    /// The first column of each row.
    std::vector<int> SelectSQLInt(const std::string& query) const;
    std::vector<std::string> SelectSQLString(const std::string& query) const;

    /// Runs one statement; once for each set of values in one transaction.
    void UpdateQuery(const std::string& query, std::span<const SQLParameter> param = {}) const;
    void UpdateQuery(const std::string& query, const std::vector<std::vector<SQLParameter>>& parameters) const;
    /// Runs any number of statements.
    void ExecQuery(const std::string& query) const;

private:
    template <class T>
    Records<T> Read(const std::string& query, const char* failure, size_t expected = 0) const {
        Records<T> records(expected);
        ReadRows(query, failure, &records, [](void* list, SQLiteQuery& row) {
            static_cast<Records<T>*>(list)->Add().EachColumn([&row](auto&&... field) { (row.GetNext(field), ...); });
        });
        return records;
    }
    void ReadRows(const std::string& query, const char* failure, void* list, void (*read)(void*, SQLiteQuery&)) const;
    size_t CountRows(const std::string& tableName) const;
    static std::string SelectText(std::string_view columns, std::string_view tableName);

    mutable std::mutex lock;
    std::shared_ptr<SQLiteDB> connection;
};
