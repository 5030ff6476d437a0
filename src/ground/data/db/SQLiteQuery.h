#pragma once
#include "ground/data/db/SQLiteDB.h"

#include <functional>
#include <span>
#include <string_view>
#include <variant>

struct sqlite3_stmt;

/// A value as SQLite stores it; the first alternative is NULL.
using SQLValue = std::variant<std::monostate, int64_t, double, std::string, Bytes>;
/// A value to bind: a whole number, a float, a text or bytes.
using SQLParameter = std::variant<int64_t, float, std::string, Bytes>;

/// One prepared statement. Each call of a GetNext function reads the next column of the current row.
class SQLiteQuery {
public:
    SQLiteQuery(const SQLiteDB& db, std::string_view sql);
    SQLiteQuery(const SQLiteQuery&) = delete;
    SQLiteQuery& operator=(const SQLiteQuery&) = delete;
    ~SQLiteQuery();

    /// Moves to the next row; false if there is none.
    bool Step();
    void Reset();
    /// Calls a function for each remaining row. Keeps the connection locked for many rows at a time.
    void EachRow(const std::function<void()>& read);
    /// Binds the next "?".
    void Bind(const SQLParameter& value);
    /// Binds all values. Throws if there are too few or too many.
    void Bind(std::span<const SQLParameter> values);

    std::vector<std::string> Names() const;
    std::vector<SQLValue> GetRow();

    // A number that is out of range throws an error with the table and column. NULL gives an empty text; for a number
    // it gives 0 and logs an error with the same details.
    int32_t GetNextInteger() { return static_cast<int32_t>(GetNextWhole(INT32_MIN, INT32_MAX)); }
    int16_t GetNextShort() { return static_cast<int16_t>(GetNextWhole(INT16_MIN, INT16_MAX)); }
    uint8_t GetNextByte() { return static_cast<uint8_t>(GetNextWhole(0, UINT8_MAX)); }
    bool GetNextBool() { return GetNextLong() != 0; }
    int64_t GetNextLong() { return GetNextWhole(INT64_MIN, INT64_MAX); }
    float GetNextFloat();
    double GetNextDouble();
    std::string GetNextString();
    Bytes GetNextBlob();
    void GetNext() { nextIndex++; } // skips a column

    // These choose one of the functions above by the field's type.
    void GetNext(int32_t& field) { field = GetNextInteger(); }
    void GetNext(int16_t& field) { field = GetNextShort(); }
    void GetNext(uint8_t& field) { field = GetNextByte(); }
    void GetNext(bool& field) { field = GetNextBool(); }
    void GetNext(int64_t& field) { field = GetNextLong(); }
    void GetNext(float& field) { field = GetNextFloat(); }
    void GetNext(double& field) { field = GetNextDouble(); }
    void GetNext(std::string& field) { field = GetNextString(); }
    void GetNext(Bytes& field) { field = GetNextBlob(); }
    void GetNext(struct SkippedColumn&) { GetNext(); }
    template <class E>
    requires std::is_enum_v<E>
    void GetNext(E& field) {
        std::underlying_type_t<E> number;
        GetNext(number);
        field = E{number};
    }

private:
    int64_t GetNextWhole(int64_t least, int64_t most);
    void* NextValue();
    void ReportNull() const;
    std::string Where() const;
    [[noreturn]] void Fail(const std::string& message) const;

    sqlite3_stmt* vm = nullptr;
    int columnCount = 0;
    int bindIndex = 1;
    int nextIndex = -1;
    mutable uint64_t nullsReported = 0; // one bit per column
};
