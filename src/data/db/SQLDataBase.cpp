/*
 * Runs queries on one SQLite connection, which Open prepares completely before it puts it in
 * place. Queries here take their own shared pointer from DB, so a Close on another thread cannot
 * end the connection under them. Run turns failures into a SqliteException with a prefix. The
 * basic reads and UpdateQuery pass it on, while the helpers built on Write and Attempt log it and
 * return false, 0 or an empty list.
 */
#include "data/db/SQLDataBase.h"

#include "core/Debugs.h"
#include "engine/Errors.h"
#include "engine/Resources.h"

#include <filesystem>
#include <fstream>
#include <sqlcipher/sqlite3.h>

// Keeps what follows the last "::", so "Shop::ItemRow" gives "ItemRow".
std::string DefaultTableName(const std::type_info& record) {
    const std::string name = TypeName(record);
    const size_t scope = name.rfind("::");
    return scope == std::string::npos ? name : name.substr(scope + 2);
}

// A file that cannot be opened gives empty bytes and no error, which is why Open checks that it
// exists before calling this.
static std::shared_ptr<const Bytes> ReadFile(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    return std::make_shared<Bytes>(std::istreambuf_iterator<char>(file), std::istreambuf_iterator<char>());
}

/// What a cut file lacks reads as empty pages.
static void CheckSize(const SQLiteDB& file, const std::string& path) {
    // 100 pages of 4096 bytes need 409600 bytes: a file of 400000 throws, a longer one passes.
    SQLiteQuery count(file, "PRAGMA page_count"), size(file, "PRAGMA page_size");
    count.Step(), size.Step();
    if (std::filesystem::file_size(path) < static_cast<uintmax_t>(count.GetNextLong() * size.GetNextLong()))
        throw SqliteException(path + " is cut short");
}

void SQLDataBase::Open(SQLDataBaseType type, const std::string& pathORname, const std::string& hexkey,
                       std::shared_ptr<const Bytes> stream) {
    // Closes first, so a failure or early return below leaves nothing open instead of the old
    // connection. FILE with an empty path and STREAM with neither bytes nor a file return without
    // an error; the next query then reports the missing connection.
    Close();
    auto opened = std::make_shared<SQLiteDB>();
    const auto key = [&](SQLiteDB& db) {
        // An empty hexkey means that the data is not encrypted. The key has to be set right after
        // opening, before anything is read.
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
        // Bytes that are handed in win over the file, and the path then serves only as a name.
        opened->OpenStream(pathORname, stream ? stream : ReadFile(pathORname));
        key(*opened);
        break;
    case SQLDataBaseType::MEMORY:
        opened->OpenInMemory();
        break;
    case SQLDataBaseType::FILEToMEMORY:
    case SQLDataBaseType::FILEToMemoryShare: {
        // The file is needed only inside this block; queries later run on the copy in memory. Both
        // sides get the same key before the copy.
        SQLiteDB file;
        file.OpenReadOnly(pathORname);
        key(file);
        opened->OpenInMemory();
        key(*opened);
        opened->CopyFrom(file);
        // Throws before the new connection is put in place, so a short file never gets into use.
        CheckSize(file, pathORname);
        break;
    }
    case SQLDataBaseType::ResourceToMEMORY: {
        const size_t ending = pathORname.rfind('.');
        // "Data/Game.db" loads "Data/Game". Without a dot, rfind gives npos and substr keeps the
        // whole name; a dot at the very front is no ending.
        const std::string name = ending > 0 ? pathORname.substr(0, ending) : pathORname;
        const auto resource = Resources::Load<BinaryResource>(name);
        if (!resource) throw SqliteException("There is no built-in data base " + name);
        const std::span<const uint8_t> bytes = BytesOf(resource->bytes);
        SQLiteDB source;
        source.OpenStream(name, std::make_shared<Bytes>(bytes.begin(), bytes.end()));
        opened->OpenInMemory();
        opened->CopyFrom(source);
        break;
    }
    }
    opened->SetSynchronous(false);
    // Only the swap is locked. Loading can take long, and callers of DB meanwhile get null instead
    // of waiting.
    std::lock_guard guard(lock);
    connection = std::move(opened);
}

void SQLDataBase::Close() {
    // Declared before the guard and so destroyed after it: the lock is free again when the
    // connection closes. A query still running holds its own reference and puts the closing off
    // until it ends.
    std::shared_ptr<SQLiteDB> closed;
    std::lock_guard guard(lock);
    connection.swap(closed);
}

std::shared_ptr<SQLiteDB> SQLDataBase::DB() const {
    std::lock_guard guard(lock);
    return connection;
}

/// Runs a function on the open connection; every failure becomes a SqliteException that starts with `failure`.
static void Run(const std::shared_ptr<SQLiteDB>& db, const char* failure, const std::function<void(SQLiteDB&)>& work) {
    try {
        // Thrown inside the try, so this message gets the caller's prefix too.
        if (!db) throw SqliteException("The database is not open!");
        work(*db);
    } catch (const std::exception& cause) {
        throw SqliteException(failure + std::string(cause.what()));
    }
}

// Only the table name is quoted; columns goes in as it stands, so that an expression like count(*)
// works.
std::string SQLDataBase::SelectText(std::string_view columns, std::string_view tableName) {
    return "SELECT " + std::string(columns) + " FROM " + QuotedName(tableName);
}

size_t SQLDataBase::CountRows(const std::string& tableName) const {
    size_t count = 0;
    // The result has a single row, so the callback sets the number instead of adding to a list.
    ReadRows(SelectText("count(*)", tableName), "SQLite Error!! CoroutineSelectQuery:", &count,
             [](void* result, SQLiteQuery& row) { *static_cast<size_t*>(result) = static_cast<size_t>(row.GetNextLong()); });
    return count;
}

// list and read must fit together, as read casts the pointer back to the type that the caller
// passed. Rows are added one at a time, so a failure midway can leave some in the list before it
// throws.
void SQLDataBase::ReadRows(const std::string& query, const char* failure, void* list,
                           void (*read)(void*, SQLiteQuery&)) const {
    Run(DB(), failure, [&](SQLiteDB& db) {
        SQLiteQuery rows(db, query);
        rows.EachRow([&] { read(list, rows); });
    });
}

std::vector<int> SQLDataBase::SelectSQLInt(const std::string& query) const {
    std::vector<int> values;
    ReadRows(query, "SQLite Error!! SelectInt:", &values,
             [](void* list, SQLiteQuery& row) { static_cast<std::vector<int>*>(list)->push_back(row.GetNextInteger()); });
    return values;
}

std::vector<std::string> SQLDataBase::SelectSQLString(const std::string& query) const {
    std::vector<std::string> values;
    ReadRows(query, "SQLite Error!! SelectSQLString:", &values, [](void* list, SQLiteQuery& row) {
        static_cast<std::vector<std::string>*>(list)->push_back(row.GetNextString());
    });
    return values;
}

void SQLDataBase::UpdateQuery(const std::string& query, std::span<const SQLParameter> param) const {
    Run(DB(), "Error!! SQLiteQuery:", [&](SQLiteDB& db) {
        SQLiteQuery statement(db, query);
        statement.Bind(param);
        // One step runs a statement that changes data; a row it might give back is dropped.
        statement.Step();
    });
}

// Prepares the statement once and runs it for each set of values in one transaction, so a thousand
// rows need one commit, not a thousand. If one set fails, the commit is not reached.
void SQLDataBase::UpdateQuery(const std::string& query, const std::vector<std::vector<SQLParameter>>& parameters) const {
    Run(DB(), "Error!! UpdateQuery(query, List<object[]>):", [&](SQLiteDB& db) {
        SQLiteQuery statement(db, query);
        Transaction transaction(db);
        for (const auto& values : parameters) {
            // SQLite refuses new values for a statement that has run until it is reset.
            statement.Reset();
            statement.Bind(values);
            statement.Step();
        }
        // Ends the last run, so that the statement is no longer under way at the commit.
        statement.Reset();
        transaction.Commit();
    });
}

void SQLDataBase::ExecQuery(const std::string& query) const {
    Run(DB(), "Error with sqlite3_exec!:", [&](SQLiteDB& db) { db.Exec(query); });
}

DataTable SQLDataBase::SelectQuery(const std::string& query, std::span<const SQLParameter> param) const {
    DataTable table;
    Run(DB(), "SQLite Error!! CoroutineSelectQuery:", [&](SQLiteDB& db) {
        SQLiteQuery rows(db, query);
        rows.Bind(param);
        while (rows.Step()) {
            // Taken along with the first row, so a result without rows has no column names either.
            if (table.Columns.empty()) table.Columns = rows.Names();
            table.AddRow(rows.GetRow());
        }
    });
    return table;
}

// Lets an empty table through, so the caller has to check for that; two rows or more throw. The
// result is the argument itself and must not outlive it.
const DataTable& SQLDataBase::OneRow(const DataTable& table) {
    if (table.Rows.size() > 1) throw SqliteException("결과행이 한건 이상입니다");
    return table;
}

/// What a function gives, or `otherwise` and a line in the log when it fails.
template <class T>
static T Attempt(const std::string& failure, T otherwise, const std::function<T()>& work) {
    // Callers write out T, as it cannot be deduced from a lambda.
    try {
        return work();
    } catch (const std::exception& cause) {
        Debugs::LogError(failure, cause.what());
        return otherwise;
    }
}

bool SQLDataBase::Write(const char* failure, const std::string& query, const Values& values) const {
    // The comma gives true once UpdateQuery has returned. That means the statement ran, not that
    // it changed something: a Delete that matches no row is true as well.
    return Attempt<bool>(failure, false, [&] { return UpdateQuery(query, values), true; });
}

bool SQLDataBase::Create(const std::string& tableName, const std::vector<SQLHelper::Column>& columns,
                         const std::string& primaryKey) const {
    return Write("Error!! SQLDataBase!! Create :", SQLHelper::GetCreateTableQuery(tableName, primaryKey, columns));
}

bool SQLDataBase::Drop(const std::string& tableName) const {
    return Write("Error!! SQLDataBase!! Drop :", SQLHelper::GetDropTableQuery(tableName));
}

// columnNames and values must agree in number and order.
bool SQLDataBase::Insert(const std::string& tableName, const Names& columnNames, const Values& values) const {
    return Write("Error!! SQLDataBase!! Insert :", SQLHelper::GetInsertTableQuery(tableName, columnNames), values);
}

bool SQLDataBase::Update(const std::string& tableName, const Names& columnNames, const Values& values,
                         const Names& conditionNames, const Values& conditionValues) const {
    // The new values come first, then those of the conditions: setting 1 and 2 where the id is 9
    // binds 1, 2, 9.
    Values all = values;
    all.insert(all.end(), conditionValues.begin(), conditionValues.end());
    return Write("Error!! SQLDataBase!! Update :",
                 SQLHelper::GetUpdateTableQuery(tableName, columnNames, conditionNames), all);
}

bool SQLDataBase::Delete(const std::string& tableName, const Names& conditionKeys, const Values& conditionValues) const {
    return Write("Error!! SQLDataBase!! Delete :", SQLHelper::GetDeleteConditionQuery(tableName, conditionKeys),
                 conditionValues);
}

// Empties the table but keeps it, unlike Drop.
bool SQLDataBase::DeleteAll(const std::string& tableName) const {
    return Write("Error!! SQLDataBase!! Delete :", "DELETE FROM " + QuotedName(tableName));
}

bool SQLDataBase::Exist(const std::string& tableName) const {
    // Goes without Attempt, so a closed data base throws here instead of counting as a missing
    // table.
    return !SelectQuery(SQLHelper::GetExistsTable(), Values{tableName}).Rows.empty();
}

int SQLDataBase::Count(const std::string& tableName) const {
    // 0 can mean an empty table or a logged failure; CountRows throws in the second case. at(0)
    // turns a result without rows into such a failure.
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

// SQLite keeps this number for each connection, so after a new Open it no longer tells of earlier
// inserts, and it is 0 before the first one.
int64_t SQLDataBase::LastInsertRowid() const {
    int64_t id = 0;
    SelectOne("SELECT last_insert_rowid()", id);
    return id;
}
