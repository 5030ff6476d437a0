#pragma once
#include "ground/data/db/Record.h"
#include "ground/data/db/SQLHelper.h"

#include <mutex>
#include <optional>

class Routine;

/// How a database is opened.
enum class SQLDataBaseType : int {
    FILE = 0,              // a file, read-only
    STREAM = 1,            // bytes in memory, or the file at the path, read-only
    MEMORY = 2,            // an empty database in memory
    FILEToMEMORY = 3,      // a file copied into memory
    RESOURCE = 4,          // a file, also for writing; created if missing
    ResourceToMEMORY = 5,  // a built-in binary resource copied into memory
    FILEToMemoryShare = 6, // like FILEToMEMORY, for the main databases
};

/// An open database. Any thread may read it. If it is closed or opened again meanwhile, running reads finish on the old
/// one.
class SQLDataBase {
public:
    using Names = SQLHelper::Names;
    using Values = SQLHelper::Values;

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
    SQLDataBaseType DBType{}; // set by the last Open
    /// Replaces the contents of destDB by a copy of srcDB. Does nothing if one of them is null.
    static void CopyDB(SQLiteDB* destDB, SQLiteDB* srcDB);

    /// Returns the rows of a table as records (see Record.h). If the record type has a `TableName` or its own `Read`,
    /// that is used whatever name is given.
    template <class T>
    Records<T> ReadSQLData(const std::string& tableName = DefaultTableName(typeid(T))) const {
        if constexpr (requires { T::Read(*this); }) return T::Read(*this);
        const std::string table = TableOf<T>(tableName);
        Records<T> records(CountRows(table));
        ReadRows(SelectText<T>(table), "SQLite Error!! CoroutineSelectQuery:", &records, AddRecord<T>);
        return records;
    }
    /// Returns the rows of a custom query, whose columns must be in the record's order.
    template <class T>
    Records<T> ReadSQLDataQuery(const std::string& query, std::span<const SQLParameter> param = {}) const {
        Records<T> records;
        ReadRows(query, "SQLite Error!! SelectQuery:", &records, AddRecord<T>, param);
        return records;
    }
    /// Return the first column of each row.
    std::vector<int> SelectSQLInt(const std::string& query) const;
    std::vector<std::string> SelectSQLString(const std::string& query) const;

    /// Runs one statement. With several sets of values, runs it once for each, all in one transaction.
    void UpdateQuery(const std::string& query, std::span<const SQLParameter> param = {}) const;
    void UpdateQuery(const std::string& query, const std::vector<Values>& parameters) const;
    /// Runs several statements.
    void ExecQuery(const std::string& query) const;
    // runs the query in the routine's second step
    static Routine ExecQueryLater(std::shared_ptr<const SQLDataBase> db, std::string query);

    // These match columns to a record's members by name.

    DataTable SelectQuery(const std::string& query, std::span<const SQLParameter> param = {}) const;
    template <class T>
    std::vector<T> SelectList(const std::string& query, std::span<const SQLParameter> param = {}) const {
        const DataTable table = SelectQuery(query, param);
        std::vector<T> records(table.Rows.size());
        for (size_t i = 0; i < records.size(); i++) SQLHelper::GetResultValue(i, table, records[i]);
        return records;
    }
    /// Returns false and an empty record if there is no row. More than one row is an error.
    template <class T>
    bool SelectOne(const std::string& query, T& rtnValue, std::span<const SQLParameter> param = {}) const {
        return SQLHelper::GetResultValue(0, OneRow(SelectQuery(query, param)), rtnValue);
    }
    template <class T>
    std::vector<T> ReadDataList(const std::string& tableName = DefaultTableName(typeid(T)),
                                const Names& conditionNames = {}, const Values& conditionValues = {}) const {
        return SelectList<T>(SQLHelper::GetSelectConditionQuery(tableName, conditionNames), conditionValues);
    }
    /// If the record has a member named "rowid", it gets the row's id.
    template <class T>
    std::vector<T> ReadDataListWithRowID(const std::string& tableName) const {
        return SelectList<T>(SelectText("rowid AS rowid, *", tableName));
    }
    template <class T>
    std::vector<T> ReadDataRangeList(const std::string& tableName, const std::string& conditionName,
                                     const std::vector<int>& conditionRangeValues) const {
        return SelectList<T>(SQLHelper::GetSelectIntRangeQuery(tableName, conditionName, conditionRangeValues));
    }

    // Table operations. On an error, all except Exist and LastInsertRowid log it and return false, 0 or an empty
    // result.

    bool Create(const std::string& tableName, const std::vector<SQLHelper::Column>& columns,
                const std::string& primaryKey = {}) const;
    bool Drop(const std::string& tableName) const;
    bool Insert(const std::string& tableName, Names columnNames, Values values, const Names& ignoreFields = {}) const;
    /// Writes all columns except the primary keys. Without conditions, changes every row.
    bool Update(const std::string& tableName, Names columnNames, Values values, const Names& primaryKeyList,
                const Names& conditionNames, const Values& conditionValues) const;
    bool Update(const std::string& tableName, const Names& columnNames, const Values& values,
                const Names& conditionNames, const Values& conditionValues) const {
        return Update(tableName, columnNames, values, conditionNames, conditionNames, conditionValues);
    }
    bool Delete(const std::string& tableName, const Names& conditionKeys, const Values& conditionValues) const;
    bool DeleteAll(const std::string& tableName) const;
    std::optional<DataTable> Select(const std::string& tableName, const Names& conditionNames = {},
                                    const Values& conditionValues = {}) const;
    std::optional<DataTable> SelectRange(const std::string& tableName, const std::string& conditionName,
                                         const std::vector<int>& conditionRangeValues) const;
    bool Exist(const std::string& tableName) const;
    int Count(const std::string& tableName) const;
    Names GetDBTables() const;
    Names GetColumnNamesTable(const std::string& tableName) const;
    int64_t LastInsertRowid() const;

    template <class T>
    bool Create(const std::string& tableName = DefaultTableName(typeid(T)), const std::string& primaryKey = {}) const {
        return Create(tableName, SQLHelper::GetColumns<T>(), primaryKey);
    }
    template <class T>
    bool CreateIsExistDrop(const std::string& tableName = DefaultTableName(typeid(T)),
                           const std::string& primaryKey = {}) const {
        return Drop(tableName) && Create<T>(tableName, primaryKey);
    }
    template <class T>
    bool Drop() const {
        return Drop(DefaultTableName(typeid(T)));
    }
    template <class T>
    bool DeleteAll() const {
        return DeleteAll(DefaultTableName(typeid(T)));
    }
    template <class T>
    bool Exist() const {
        return Exist(DefaultTableName(typeid(T)));
    }
    template <class T>
    bool Delete(const Names& conditionKeys, const Values& conditionValues,
                const std::string& tableName = DefaultTableName(typeid(T))) const {
        return Delete(tableName, conditionKeys, conditionValues);
    }
    template <class T>
    requires requires { T::ColumnNames; }
    bool Insert(const T& record, const std::string& tableName = DefaultTableName(typeid(T)),
                const Names& ignoreFields = {}) const {
        return Insert(tableName, SQLHelper::GetColumnNames<T>(), SQLHelper::GetParmas(record), ignoreFields);
    }
    /// Writes all members except those used as conditions.
    template <class T>
    requires requires { T::ColumnNames; }
    bool Update(const T& record, const Names& conditionNames, const Values& conditionValues,
                const std::string& tableName = DefaultTableName(typeid(T))) const {
        return UpdateRecord(tableName, SQLHelper::GetColumnNames<T>(conditionNames),
                            SQLHelper::GetParmas(record, conditionNames), conditionNames, conditionValues);
    }

private:
    friend class ResumableReads;
    using RowReader = void (*)(void* list, SQLiteQuery& row);
    template <class T>
    static void AddRecord(void* list, SQLiteQuery& row) {
        static_cast<Records<T>*>(list)->Add().EachColumn([&row](auto&&... field) { (row.GetNext(field), ...); });
    }
    template <class T>
    static void AddValue(void* list, SQLiteQuery& row) {
        row.GetNext(static_cast<std::vector<T>*>(list)->emplace_back());
    }
    void ReadRows(const std::string& query, const char* failure, void* list, RowReader read,
                  std::span<const SQLParameter> param = {}) const;
    bool UpdateRecord(const std::string& tableName, const Names& columnNames, Values values,
                      const Names& conditionNames, const Values& conditionValues) const;
    size_t CountRows(const std::string& tableName) const;
    bool Write(const char* failure, const std::string& query, const Values& values = {}) const;
    static const DataTable& OneRow(const DataTable& table);
    static std::string SelectText(std::string_view columns, std::string_view tableName);
    template <class T>
    static std::string TableOf(std::string_view given) {
        if constexpr (requires { std::string(T::TableName); }) return T::TableName;
        else return std::string(given);
    }
    template <class T>
    static std::string SelectText(std::string_view tableName) {
        return SelectText(T::SelectsByName ? T::ColumnNames : "*", TableOf<T>(tableName));
    }

    mutable std::mutex lock;
    std::shared_ptr<SQLiteDB> connection;
};
