#pragma once
#include "engine/Errors.h"

#include <algorithm>
#include <iterator>
#include <unordered_map>
#include <vector>

/// A map that also keeps the order in which keys were added, and can be accessed by position. Pointers to values stay
/// valid until the value is removed.
///     for (int i = 0; i < records.Count(); i++) Show(records.KeyAt(i), records.ElementAt(i));
template <class TKey, class TValue>
class CustomDictionary {
public:
    /// Throws KeyError if the key is there already; nothing changes then.
    void Add(const TKey& key, TValue value) {
        if (!m_Dictionary.emplace(key, std::move(value)).second) throw KeyError("the map has this key already");
        m_KeyList.push_back(key);
    }
    void Remove(const TKey& key) {
        const TKey removed = key; // `key` may be a reference into the list
        if (m_Dictionary.erase(removed)) m_KeyList.erase(std::find(m_KeyList.begin(), m_KeyList.end(), removed));
    }
    void Clear() {
        m_Dictionary.clear();
        m_KeyList.clear();
    }

    bool ContainsKey(const TKey& key) const { return m_Dictionary.contains(key); }
    bool TryGetValue(const TKey& key, TValue& value) const {
        const auto found = m_Dictionary.find(key);
        value = found != m_Dictionary.end() ? found->second : TValue();
        return found != m_Dictionary.end();
    }
    /// The value of an existing key, to read or replace; throws KeyError if the key is missing.
    TValue& operator[](const TKey& key) { return const_cast<TValue&>(std::as_const(*this)[key]); }
    const TValue& operator[](const TKey& key) const {
        const auto found = m_Dictionary.find(key);
        if (found == m_Dictionary.end()) throw KeyError("the map lacks this key");
        return found->second;
    }
    int Count() const { return static_cast<int>(m_KeyList.size()); }

    /// The value at a position; a default value if the position is out of range.
    const TValue& ElementAt(int nIndex) const {
        static const TValue none{};
        return Has(nIndex) ? m_Dictionary.find(m_KeyList[static_cast<size_t>(nIndex)])->second : none;
    }
    TKey KeyAt(int nIndex) const { return Has(nIndex) ? m_KeyList[static_cast<size_t>(nIndex)] : TKey(); }

    /// The values in order. The map may change during the loop.
    struct ValueRange {
        struct Iterator {
            const CustomDictionary* map;
            int index;
            const TValue& operator*() const { return map->ElementAt(index); }
            Iterator& operator++() {
                index++;
                return *this;
            }
            bool operator==(std::default_sentinel_t) const { return index >= map->Count(); }
        };
        const CustomDictionary* map;
        Iterator begin() const { return {map, 0}; }
        std::default_sentinel_t end() const { return {}; }
    };
    ValueRange Values() const { return {this}; }

private:
    bool Has(int index) const { return index >= 0 && index < Count(); }
    std::vector<TKey> m_KeyList;
    std::unordered_map<TKey, TValue> m_Dictionary;
};
