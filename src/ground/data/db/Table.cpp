/*
 * Keeps an index as one sorted vector of keys and row pointers, so that lookups are binary
 * searches. Set must run before a lookup can find anything; Find picks one end of the range that
 * All returns.
 */
#include "ground/data/db/Table.h"

#include "engine/Errors.h"
#include "engine/Format.h"

namespace {
struct ByKey {
    template <class Entry> bool operator()(const Entry& a, const Entry& b) const { return a.key < b.key; }
};
} // namespace

template <class K>
void SortedRows<K>::Set(std::vector<Entry> unsorted, Duplicates rule, const std::type_info& type) {
    // Stable, so that rows with equal keys stay in table order, on which FirstWins and LastWins
    // depend.
    std::stable_sort(unsorted.begin(), unsorted.end(), ByKey());
    const auto twice = std::adjacent_find(unsorted.begin(), unsorted.end(),
                                          [](const Entry& a, const Entry& b) { return a.key == b.key; });
    // Throws before entries changes, so the previous index still works.
    if (rule == Duplicates::Fail && twice != unsorted.end())
        throw KeyError(DefaultTableName(type) + " has two rows with the key " + TextOf(twice->key));
    entries = std::move(unsorted);
}

template <class K>
std::span<const typename SortedRows<K>::Entry> SortedRows<K>::All(K key) const {
    const auto [first, last] = std::equal_range(entries.begin(), entries.end(), Entry{key, nullptr}, ByKey());
    return {first, last};
}

template <class K>
const void* SortedRows<K>::Find(K key, Duplicates rule) const {
    const auto found = All(key);
    if (found.empty()) return nullptr;
    return rule == Duplicates::LastWins ? found.back().row : found.front().row;
}

template class SortedRows<int64_t>;
template class SortedRows<std::string_view>;
