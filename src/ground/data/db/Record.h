#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <typeinfo>
#include <utility>

/// Lists a record's columns, each by the name of its field. The field's type decides how the value is read, so declare
/// it exactly: int32_t or int, int16_t, uint8_t, bool, int64_t, float, double, std::string, Bytes, or an enum.
#define COLUMNS(...) RECORD_COLUMNS(true, #__VA_ARGS__, __VA_ARGS__)
/// Like COLUMNS, for fields that have other names than their columns: NAMED_COLUMNS("id, word", ID, Text).
#define NAMED_COLUMNS(names, ...)                                                              \
    static_assert(CountColumns(names) == CountColumns(#__VA_ARGS__), "a field for each column"); \
    RECORD_COLUMNS(true, names, __VA_ARGS__)
/// Like COLUMNS, for a table that is read by position: lists the fields for all columns in the table's order. For a
/// column without a field, write SkippedColumn().
#define ALL_COLUMNS(...) RECORD_COLUMNS(false, #__VA_ARGS__, __VA_ARGS__)

#define RECORD_COLUMNS(byName, names, ...)                              \
    static constexpr bool SelectsByName = byName;                       \
    static constexpr std::string_view ColumnNames = names;              \
    static constexpr std::string_view FieldNames = #__VA_ARGS__;        \
    template <class F> void EachColumn(F&& take) { take(__VA_ARGS__); } \
    template <class F> void EachColumn(F&& take) const { take(__VA_ARGS__); }

constexpr int CountColumns(std::string_view names) {
    int count = 1;
    for (const char c : names) count += c == ',';
    return count;
}

struct SkippedColumn {};

/// Combines two columns into one key for an Index.
constexpr int64_t PairKey(int first, int second) { return int64_t{first} << 32 | static_cast<uint32_t>(second); }

/// The records read from a table. Simpler than std::vector, to save compile time, as it is used with many types.
/// Growing moves the records.
template <class T>
class Records {
public:
    Records() = default;
    explicit Records(size_t room) : first(new T[room]()), room(room) {}
    Records(Records&& other) noexcept { *this = std::move(other); }
    Records& operator=(Records&& other) noexcept {
        std::swap(first, other.first);
        std::swap(count, other.count);
        std::swap(room, other.room);
        return *this;
    }
    ~Records() { delete[] first; }

    T& Add() { // adds an empty record
        if (count == room) {
            Records more(room ? 2 * room : 16);
            for (; more.count < count; more.count++) more.first[more.count] = std::move(first[more.count]);
            *this = std::move(more);
        }
        return first[count++];
    }
    T* begin() const { return first; }
    T* end() const { return first + count; }
    size_t size() const { return count; }
    bool empty() const { return count == 0; }
    T& operator[](size_t i) const { return first[i]; }

private:
    T* first = nullptr;
    size_t count = 0, room = 0;
};

/// The name of a record's class. The table has the same name, unless another one is given.
std::string DefaultTableName(const std::type_info& record);
