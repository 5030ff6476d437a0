#include "ground/data/db/SQLDataBase.h"

#include "engine/Errors.h"
#include "engine/Log.h"
#include "engine/Resources.h"
#include "engine/device/Files.h"
#include "ground/data/db/SqlCipher.h"

#include <filesystem>

std::string DefaultTableName(const std::type_info& record) {
    const std::string name = TypeName(record);
    const size_t scope = name.rfind("::");
    return scope == std::string::npos ? name : name.substr(scope + 2);
}

static std::shared_ptr<const Bytes> Shared(std::string_view bytes) {
    return std::make_shared<Bytes>(bytes.begin(), bytes.end());
}

/// Detects a wrong key, a truncated file, and a file that isn't a database.
static void CheckWhole(const SQLiteDB& file, const std::string& path) try {
    if (std::filesystem::file_size(path) < file.Size()) throw SqliteException("it is cut short");
} catch (const SqliteException& cause) {
    throw SqliteException("Error with opening database " + path + " ! " + cause.what());
}

void SQLDataBase::CopyDB(SQLiteDB* destDB, SQLiteDB* srcDB) {
    if (!destDB || !srcDB || !destDB->Connection() || !srcDB->Connection()) return;
    sqlite3 *const to = destDB->Connection(), *const from = srcDB->Connection();
    sqlite3_backup* backup = sqlite3_backup_init(to, "main", from, "main");
    if (!backup) throw SqliteException("Error sqlite3_backup_init: " + std::string(sqlite3_errmsg(to)));
    const int result = sqlite3_backup_step(backup, -1);
    sqlite3_backup_finish(backup);
    if (result != SQLITE_DONE)
        throw SqliteException("Error sqlite3_backup_error: " + std::string(sqlite3_db_filename(from, "main")) + ": " +
                              sqlite3_errstr(result));
}

void SQLDataBase::Open(SQLDataBaseType type, const std::string& pathORname, const std::string& hexkey,
                       std::shared_ptr<const Bytes> stream) {
    Close();
    DBType = type;
    auto opened = std::make_shared<SQLiteDB>();
    const auto key = [&](SQLiteDB& db) {
        if (!hexkey.empty()) db.Key(hexkey);
    };
    switch (type) {
    case SQLDataBaseType::FILE:
        if (pathORname.empty()) return;
        opened->OpenReadOnly(pathORname);
        key(*opened);
        break;
    case SQLDataBaseType::RESOURCE:
        opened->Open(pathORname);
        key(*opened);
        break;
    case SQLDataBaseType::STREAM:
        if (!stream && !std::filesystem::exists(pathORname)) return;
        opened->OpenStream(pathORname, stream ? stream : Shared(ReadFile(pathORname)));
        key(*opened);
        break;
    case SQLDataBaseType::MEMORY:
        opened->OpenInMemory();
        key(*opened);
        break;
    case SQLDataBaseType::FILEToMEMORY:
    case SQLDataBaseType::FILEToMemoryShare: {
        SQLiteDB file;
        file.OpenReadOnly(pathORname);
        key(file);
        CheckWhole(file, pathORname);
        opened->OpenInMemory();
        key(*opened);
        CopyDB(opened.get(), &file);
        break;
    }
    case SQLDataBaseType::ResourceToMEMORY: {
        const size_t ending = pathORname.rfind('.');
        const std::string name = ending > 0 ? pathORname.substr(0, ending) : pathORname;
        const auto resource = Resources::Load<BinaryResource>(name);
        if (!resource) throw SqliteException("There is no built-in data base " + name);
        SQLiteDB source;
        source.OpenStream(name, Shared(resource->bytes));
        opened->OpenInMemory();
        CopyDB(opened.get(), &source);
        break;
    }
    default: return;
    }
    opened->SetSynchronous(false);
    std::lock_guard guard(lock);
    connection = std::move(opened);
}

void SQLDataBase::Close() {
    std::shared_ptr<SQLiteDB> closed;
    std::lock_guard guard(lock);
    connection.swap(closed);
}

std::shared_ptr<SQLiteDB> SQLDataBase::DB() const {
    std::lock_guard guard(lock);
    return connection;
}

/// Calls a function with the open connection. Every error becomes a SqliteException that starts with `failure`.
static void Run(const std::shared_ptr<SQLiteDB>& db, const char* failure, const std::function<void(SQLiteDB&)>& work) {
    try {
        if (!db) throw SqliteException("The database is not open!");
        work(*db);
    } catch (const std::exception& cause) {
        throw SqliteException(failure + std::string(cause.what()));
    }
}

std::string SQLDataBase::SelectText(std::string_view columns, std::string_view tableName) {
    return "SELECT " + std::string(columns) + " FROM " + QuotedName(tableName);
}

size_t SQLDataBase::CountRows(const std::string& tableName) const {
    int64_t count = 0;
    ReadRows(SelectText("count(*)", tableName), "SQLite Error!! CoroutineSelectQuery:", &count,
             [](void* result, SQLiteQuery& row) { row.GetNext(*static_cast<int64_t*>(result)); });
    return static_cast<size_t>(count);
}

void SQLDataBase::ReadRows(const std::string& query, const char* failure, void* list, RowReader read,
                           std::span<const SQLParameter> param) const {
    Run(DB(), failure, [&](SQLiteDB& db) {
        SQLiteQuery rows(db, query);
        rows.Bind(param);
        rows.EachRow([&] { read(list, rows); });
    });
}

std::vector<int> SQLDataBase::SelectSQLInt(const std::string& query) const {
    std::vector<int> values;
    ReadRows(query, "SQLite Error!! SelectInt:", &values, AddValue<int>);
    return values;
}

std::vector<std::string> SQLDataBase::SelectSQLString(const std::string& query) const {
    std::vector<std::string> values;
    ReadRows(query, "SQLite Error!! SelectSQLString:", &values, AddValue<std::string>);
    return values;
}

void SQLDataBase::UpdateQuery(const std::string& query, std::span<const SQLParameter> param) const {
    Run(DB(), "Error!! SQLiteQuery:", [&](SQLiteDB& db) {
        SQLiteQuery statement(db, query);
        statement.Bind(param);
        statement.Step();
    });
}

void SQLDataBase::UpdateQuery(const std::string& query, const std::vector<Values>& parameters) const try {
    Run(DB(), "", [&](SQLiteDB& db) {
        SQLiteQuery statement(db, query);
        Transaction transaction(db);
        for (const auto& values : parameters) {
            statement.Reset();
            statement.Bind(values);
            statement.Step();
        }
        statement.Reset();
        transaction.Commit();
    });
} catch (const SqliteException& cause) {
    PlatformLog::Error("Error!! UpdateQuery(query, List<object[]>):" + std::string(cause.what()));
    throw;
}

void SQLDataBase::ExecQuery(const std::string& query) const {
    Run(DB(), "Error with sqlite3_exec!:", [&](SQLiteDB& db) { db.Exec(query); });
}

Routine SQLDataBase::ExecQueryLater(std::shared_ptr<const SQLDataBase> db, std::string query) {
    co_yield nullptr;
    db->ExecQuery(query);
}

DataTable SQLDataBase::SelectQuery(const std::string& query, std::span<const SQLParameter> param) const {
    DataTable table;
    Run(DB(), "SQLite Error!! CoroutineSelectQuery:", [&](SQLiteDB& db) {
        SQLiteQuery rows(db, query);
        rows.Bind(param);
        while (rows.Step()) {
            if (table.Columns.empty()) table.Columns = rows.Names();
            table.AddRow(rows.GetRow());
        }
    });
    return table;
}

const DataTable& SQLDataBase::OneRow(const DataTable& table) {
    if (table.Rows.size() > 1) throw SqliteException("결과행이 한건 이상입니다");
    return table;
}

/// Returns the function's result. If it throws, logs the error and returns `otherwise`.
template <class T>
static T Attempt(const std::string& failure, T otherwise, const std::function<T()>& work) {
    try {
        return work();
    } catch (const std::exception& cause) {
        PlatformLog::Error(failure + cause.what());
        return otherwise;
    }
}

bool SQLDataBase::Write(const char* failure, const std::string& query, const Values& values) const {
    return Attempt<bool>(failure, false, [&] {
        UpdateQuery(query, values);
        return true;
    });
}

bool SQLDataBase::Create(const std::string& tableName, const std::vector<SQLHelper::Column>& columns,
                         const std::string& primaryKey) const {
    return Write("Error!! SQLDataBase!! Create :", SQLHelper::GetCreateTableQuery(tableName, primaryKey, columns));
}

bool SQLDataBase::Drop(const std::string& tableName) const {
    return Write("Error!! SQLDataBase!! Drop :", SQLHelper::GetDropTableQuery(tableName));
}

/// Removes these columns and their values from the lists.
static void Without(const SQLHelper::Names& unwanted, SQLHelper::Names& columns, SQLHelper::Values& values) {
    if (columns.size() != values.size()) throw ArgumentError("There must be one value for each column");
    for (auto i = std::ssize(columns); i--;)
        if (SQLHelper::Contains(unwanted, columns.begin()[i])) {
            columns.erase(columns.begin() + i);
            values.erase(values.begin() + i);
        }
}

bool SQLDataBase::Insert(const std::string& tableName, Names columnNames, Values values,
                         const Names& ignoreFields) const {
    return Attempt<bool>("Error!! SQLDataBase!! Insert :", false, [&] {
        Without(ignoreFields, columnNames, values);
        UpdateQuery(SQLHelper::GetInsertTableQuery(tableName, columnNames), values);
        return true;
    });
}

bool SQLDataBase::Update(const std::string& tableName, Names columnNames, Values values, const Names& primaryKeyList,
                         const Names& conditionNames, const Values& conditionValues) const {
    return Attempt<bool>("Error!! SQLDataBase!! Update :", false, [&] {
        Without(primaryKeyList, columnNames, values);
        const std::string query = SQLHelper::GetUpdateTableQuery(tableName, columnNames, conditionNames);
        PlatformLog::Info("updateQuery:" + query);
        values.insert(values.end(), conditionValues.begin(), conditionValues.end());
        UpdateQuery(query, values);
        return true;
    });
}

bool SQLDataBase::UpdateRecord(const std::string& tableName, const Names& columnNames, Values values,
                               const Names& conditionNames, const Values& conditionValues) const {
    return Attempt<bool>("Error!! SQLDataBase<T>!! Update :", false, [&] {
        if (conditionNames.empty()) throw ArgumentError("Nothing says which rows to change");
        values.insert(values.end(), conditionValues.begin(), conditionValues.end());
        UpdateQuery(SQLHelper::GetUpdateTableQuery(tableName, columnNames, conditionNames), values);
        return true;
    });
}

bool SQLDataBase::Delete(const std::string& tableName, const Names& conditionKeys,
                         const Values& conditionValues) const {
    return Write("Error!! SQLDataBase!! Delete :", SQLHelper::GetDeleteConditionQuery(tableName, conditionKeys),
                 conditionValues);
}

bool SQLDataBase::DeleteAll(const std::string& tableName) const {
    return Write("Error!! SQLDataBase!! Delete :", "DELETE FROM " + QuotedName(tableName));
}

std::optional<DataTable> SQLDataBase::Select(const std::string& tableName, const Names& conditionNames,
                                             const Values& conditionValues) const {
    const std::string operation = conditionNames.empty() ? "Select(" : "SelectCondition(";
    return Attempt<std::optional<DataTable>>("Error!! SQLDataBase!! " + operation + tableName + ") :", {}, [&] {
        return SelectQuery(SQLHelper::GetSelectConditionQuery(tableName, conditionNames), conditionValues);
    });
}

std::optional<DataTable> SQLDataBase::SelectRange(const std::string& tableName, const std::string& conditionName,
                                                  const std::vector<int>& conditionRangeValues) const {
    return Attempt<std::optional<DataTable>>("Error!! SQLDataBase!! SelectRange(" + tableName + ") :", {}, [&] {
        return SelectQuery(SQLHelper::GetSelectIntRangeQuery(tableName, conditionName, conditionRangeValues));
    });
}

bool SQLDataBase::Exist(const std::string& tableName) const {
    return !SelectQuery(SQLHelper::GetExistsTable(), Values{tableName}).Rows.empty();
}

int SQLDataBase::Count(const std::string& tableName) const {
    return Attempt<int>("Error!! SQLDataBase!! Count() :", 0,
                        [&] { return SelectSQLInt(SQLHelper::GetCountTable(tableName)).at(0); });
}

SQLDataBase::Names SQLDataBase::GetDBTables() const {
    return Attempt<Names>("Error!! SQLDataBase!! GetDBTables() :", {},
                          [&] { return SelectSQLString(SQLHelper::GetAllTableInfo()); });
}

SQLDataBase::Names SQLDataBase::GetColumnNamesTable(const std::string& tableName) const {
    return Attempt<Names>("Error!! SQLDataBase!! GetColumnNamesTable() :", {}, [&] {
        Names names;
        for (const DataRow& row : SelectQuery("PRAGMA table_info(" + QuotedName(tableName) + ")").Rows)
            names.push_back(std::get<std::string>(row.Item("name")));
        return names;
    });
}

int64_t SQLDataBase::LastInsertRowid() const {
    int64_t id = 0;
    SelectOne("SELECT last_insert_rowid()", id);
    return id;
}
