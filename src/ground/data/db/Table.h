#pragma once
#include "ground/data/db/SQLDataBase.h"

#include <forward_list>
#include <functional>

/// What Find returns if several rows have the same key.
enum class Duplicates : uint8_t { Fail, FirstWins, LastWins }; // Fail: the table can't be read

/// Rows sorted by a key; rows with equal keys keep their table order. K is int64_t or std::string_view.
template <class K>
class SortedRows {
public:
    struct Entry {
        K key;
        const void* row;
    };
    void Set(std::vector<Entry> unsorted, Duplicates rule, const std::type_info& type);
    const void* Find(K key, Duplicates rule) const;
    std::span<const Entry> All(K key) const;

private:
    std::vector<Entry> entries;
};

/// All rows with the same key: `for (const ItemShopData& line : byNpc.All(npc))`.
template <class Row, class K>
class RowRange {
public:
    using Entries = std::span<const typename SortedRows<K>::Entry>;
    struct Iterator {
        using value_type = Row;
        using difference_type = std::ptrdiff_t;
        typename Entries::iterator at;
        const Row& operator*() const { return *operator->(); }
        const Row* operator->() const { return static_cast<const Row*>(at->row); }
        Iterator& operator++() {
            ++at;
            return *this;
        }
        Iterator operator++(int) { return {at++}; }
        bool operator==(const Iterator&) const = default;
    };
    explicit RowRange(Entries entries) : entries(entries) {}
    Iterator begin() const { return {entries.begin()}; }
    Iterator end() const { return {entries.end()}; }
    size_t size() const { return entries.size(); }
    bool empty() const { return entries.empty(); }
    const Row& operator[](size_t i) const { return *static_cast<const Row*>(entries[i].row); }

private:
    Entries entries;
};

template <class T> struct MemberOf;
template <class Class, class Type> struct MemberOf<Type Class::*> { using Row = Class; };

/// Finds rows by a field or a const member function, which must be a number or a text: Index<&ItemShopData::npc_id>.
template <auto Key, Duplicates Rule = Duplicates::FirstWins>
class Index {
public:
    using Row = typename MemberOf<decltype(Key)>::Row;
    using K = std::conditional_t<
        std::is_convertible_v<std::invoke_result_t<decltype(Key), const Row&>, std::string_view>,
        std::string_view, int64_t>;

    /// The rows mustn't move afterwards; those of a Table don't.
    void Build(const Records<Row>& rows) {
        std::vector<typename SortedRows<K>::Entry> entries;
        entries.reserve(rows.size());
        for (const Row& row : rows) entries.push_back({static_cast<K>(std::invoke(Key, row)), &row});
        sorted.Set(std::move(entries), Rule, typeid(Row));
    }
    const Row* Find(K key) const { return static_cast<const Row*>(sorted.Find(key, Rule)); } // null if there is none
    RowRange<Row, K> All(K key) const { return RowRange<Row, K>(sorted.All(key)); }

private:
    SortedRows<K> sorted;
};

/// The rows of one table, found by key. When a table is read again, new rows replace the old ones, but the old ones
/// stay in memory: a `const Row*` is valid for the whole run.
template <auto Key, Duplicates Rule = Duplicates::Fail>
class Table : public Index<Key, Rule> {
public:
    using typename Index<Key, Rule>::Row;

    void Read(const std::shared_ptr<SQLDataBase>& db, const std::string& name = DefaultTableName(typeid(Row))) {
        Set(db->ReadSQLData<Row>(name));
    }
    void Set(Records<Row> newRows) {
        this->Build(newRows);
        generations.push_front(std::move(newRows));
    }
    const Records<Row>& Rows() const { return generations.front(); } // in table order

private:
    std::forward_list<Records<Row>> generations{1}; // newest first
};
