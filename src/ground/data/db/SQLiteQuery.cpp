/*
 * Prepares one SQL statement, binds its values, steps through the rows and reads their columns
 * from left to right. Binding and reading each advance an index of their own: places count from 1
 * and columns from 0. Bind before the first Step, and call Reset before binding again. Calls whose
 * failure is reported with SQLite's last message hold the connection's lock until that message is
 * read.
 */
#include "ground/data/db/SQLiteQuery.h"

#include "engine/Errors.h"
#include "engine/Format.h"
#include "engine/Log.h"
#include "ground/data/db/SqlCipher.h"

SQLiteQuery::SQLiteQuery(const SQLiteDB& db, std::string_view sql) {
    if (!db.Connection()) throw SqliteException("The database is not open!");
    const ConnectionLock hold(db.Connection());
    // The length is passed because a string_view need not end in a zero. On failure vm stays null,
    // so the throwing constructor leaves nothing to finalize.
    if (sqlite3_prepare_v2(db.Connection(), sql.data(), static_cast<int>(sql.size()), &vm, nullptr) != SQLITE_OK)
        throw SqliteException("SQLite fail to read column's names and types! error: " +
                              std::string(sqlite3_errmsg(db.Connection())));
    columnCount = sqlite3_column_count(vm);
}

SQLiteQuery::~SQLiteQuery() { sqlite3_finalize(vm); }

bool SQLiteQuery::Step() {
    const ConnectionLock hold(sqlite3_db_handle(vm));
    // NextValue advances before it reads, so -1 makes the first read of the row take column 0.
    nextIndex = -1;
    const int result = sqlite3_step(vm);
    if (result != SQLITE_ROW && result != SQLITE_DONE) Fail("SQLite step fail! error: ");
    return result == SQLITE_ROW;
}

void SQLiteQuery::Reset() {
    // Starts again at the first place. SQLite keeps the old values until they are bound anew.
    bindIndex = 1;
    sqlite3_reset(vm);
}

void SQLiteQuery::EachRow(const std::function<void()>& read) {
    for (bool more = true; more;) {
        const ConnectionLock hold(sqlite3_db_handle(vm)); // or threads would take turns at each column
        // Step locks again, which the recursive mutex allows. After 4096 rows the lock is released
        // once, so that other threads get a turn. When Step returns false, both loops end.
        for (int i = 0; i < 4096 && (more = Step()); i++) read();
    }
}

void SQLiteQuery::Bind(const SQLParameter& value) {
    struct {
        sqlite3_stmt* vm;
        int place;
        int operator()(int64_t number) { return sqlite3_bind_int64(vm, place, number); }
        // The widening is exact, so 0.1f is stored as about 0.10000000149, not as 0.1.
        int operator()(float number) { return sqlite3_bind_double(vm, place, static_cast<double>(number)); }
        int operator()(const std::string& text) {
            // SQLITE_TRANSIENT makes SQLite copy the data, so the value may be gone before Step.
            return sqlite3_bind_text64(vm, place, text.data(), text.size(), SQLITE_TRANSIENT, SQLITE_UTF8);
        }
        int operator()(const Bytes& bytes) { // for an empty blob, as a null pointer would bind NULL
            const void* first = bytes.empty() ? static_cast<const void*>("") : bytes.data();
            return sqlite3_bind_blob64(vm, place, first, bytes.size(), SQLITE_TRANSIENT);
        }
    } bind{vm, bindIndex++};
    const ConnectionLock hold(sqlite3_db_handle(vm));
    if (std::visit(bind, value) != SQLITE_OK) Fail("");
}

void SQLiteQuery::Bind(std::span<const SQLParameter> values) {
    const int places = sqlite3_bind_parameter_count(vm);
    // A place left unbound would silently count as NULL. The count covers the whole statement, so
    // call this on a new or reset one. The comparison is safe between signed and unsigned numbers.
    if (std::cmp_not_equal(values.size(), places))
        throw SqliteException(Format("{0} values were given for {1} places", values.size(), places));
    for (const SQLParameter& value : values) Bind(value);
}

std::vector<std::string> SQLiteQuery::Names() const {
    std::vector<std::string> names;
    for (int i = 0; i < columnCount; i++) names.emplace_back(sqlite3_column_name(vm, i));
    return names;
}

std::vector<SQLValue> SQLiteQuery::GetRow() {
    std::vector<SQLValue> row;
    for (int i = 0; i < columnCount; i++) {
        // Set for each column, because a NULL column reads nothing and so wouldn't advance the
        // index.
        nextIndex = i - 1;
        switch (sqlite3_column_type(vm, i)) {
        case SQLITE_INTEGER: row.emplace_back(GetNextLong()); break;
        case SQLITE_FLOAT: row.emplace_back(GetNextDouble()); break;
        case SQLITE_TEXT: row.emplace_back(GetNextString()); break;
        case SQLITE_BLOB: row.emplace_back(GetNextBlob()); break;
        // Adds the empty alternative, which stands for NULL.
        default: row.emplace_back(); break;
        }
    }
    return row;
}

void* SQLiteQuery::NextValue() {
    // With three columns, the fourth read gets index 3 and throws.
    if (++nextIndex >= columnCount)
        throw SqliteException(Where() + " is missing: only " + std::to_string(columnCount) + " columns were read");
    return sqlite3_column_value(vm, nextIndex);
}

int64_t SQLiteQuery::GetNextWhole(int64_t least, int64_t most) {
    auto* value = static_cast<sqlite3_value*>(NextValue());
    const int64_t number = sqlite3_value_int64(value);
    // The value is checked before the caller narrows it: 300 read as a byte throws instead of
    // becoming 44.
    if (number < least || number > most)
        throw OutOfRangeError(Where() + " holds " + std::to_string(number) + ", which is outside " +
                              std::to_string(least) + " to " + std::to_string(most));
    // SQLite converts NULL to 0, so the type matters only for a 0.
    if (!number && sqlite3_value_type(value) == SQLITE_NULL) ReportNull();
    return number;
}

float SQLiteQuery::GetNextFloat() {
    const double number = GetNextDouble();
    // Checked before the cast, while the number still has its full range: 1e39 throws, as a float
    // ends near 3.4e38.
    if (std::abs(number) > std::numeric_limits<float>::max())
        throw OutOfRangeError(Where() + " holds " + TextOf(number) + ", which is too large");
    return static_cast<float>(number);
}

double SQLiteQuery::GetNextDouble() {
    auto* value = static_cast<sqlite3_value*>(NextValue());
    const double number = sqlite3_value_double(value);
    if (number == 0 && sqlite3_value_type(value) == SQLITE_NULL) ReportNull();
    return number;
}

std::string SQLiteQuery::GetNextString() {
    auto* value = static_cast<sqlite3_value*>(NextValue());
    const auto* text = reinterpret_cast<const char*>(sqlite3_value_text(value));
    // The size is asked for after the text, as it must be that of the converted UTF-8 form. Using
    // it also keeps zero characters inside the text.
    return text ? std::string(text, static_cast<size_t>(sqlite3_value_bytes(value))) : std::string();
}

Bytes SQLiteQuery::GetNextBlob() {
    auto* value = static_cast<sqlite3_value*>(NextValue());
    const auto* bytes = static_cast<const uint8_t*>(sqlite3_value_blob(value));
    // SQLite returns a null pointer for an empty blob as well as for NULL, so both become empty.
    return bytes ? Bytes(bytes, bytes + sqlite3_value_bytes(value)) : Bytes();
}

void SQLiteQuery::ReportNull() const {
    // Reports a column once per statement, not once per row. The mask keeps the shift below 64, so
    // columns 0 and 64 share a bit and a single report.
    const uint64_t bit = uint64_t{1} << (nextIndex & 63);
    if (nullsReported & bit) return;
    nullsReported |= bit;
    PlatformLog::Error(Where() + " holds NULL where a number is expected; it is read as 0");
}

std::string SQLiteQuery::Where() const {
    // The index may be past the end when a column is missing. The table is then taken from the
    // last column: index 3 of three columns gives that table and "column 4".
    const int column = std::min(nextIndex, columnCount - 1);
    // Null for a computed column such as COUNT(*), which is then named without a table.
    const char* table = sqlite3_column_table_name(vm, column);
    const char* name = nextIndex < columnCount ? sqlite3_column_name(vm, nextIndex) : nullptr;
    return (table ? std::string(table) + "." : "") + (name ? name : "column " + std::to_string(nextIndex + 1));
}

void SQLiteQuery::Fail(const std::string& message) const {
    // The caller must still hold the lock, or another thread could replace the message.
    throw SqliteException(message + sqlite3_errmsg(sqlite3_db_handle(vm)));
}
