/*
 * Nests hash maps so that a value is found by two or three keys; the three-key form uses the
 * two-key form for its inner maps. Reading and testing go through find and so don't create
 * entries, unlike the inherited operator[]. The inherited members, such as size and iteration,
 * deal with first keys and inner maps, not with single values.
 */
#pragma once
#include "engine/Errors.h"

#include <unordered_map>
#include <vector>

/// Maps with two or three keys: MDictionary<int, int, std::string> names; names.Add(job, level, "Knight").
template <class... Types>
class MDictionary;

template <class TK1, class TK2, class TV>
class MDictionary<TK1, TK2, TV> : public std::unordered_map<TK1, std::unordered_map<TK2, TV>> {
public:
    // The reference points into the map. It survives later insertions of other keys, but not the
    // removal of its entry.
    const TV& Get(const TK1& key1, const TK2& key2) const {
        if (!ContainsKey(key1, key2)) throw OutOfRangeError("the map lacks these keys");
        return this->find(key1)->second.find(key2)->second;
    }
    // Creates the inner map if key1 is new, and overwrites a value that is already there.
    void Set(const TK1& key1, const TK2& key2, TV value) { (*this)[key1].insert_or_assign(key2, std::move(value)); }
    // A duplicate pair of keys is no error: the later value wins.
    void Add(const TK1& key1, const TK2& key2, TV value) { Set(key1, key2, std::move(value)); }
    // Leaves the inner map in place even when it becomes empty, so size() and find(key1) still
    // count the first key. Missing keys are ignored.
    void Remove(const TK1& key1, const TK2& key2) {
        if (const auto inner = this->find(key1); inner != this->end()) inner->second.erase(key2);
    }
    bool ContainsKey(const TK1& key1, const TK2& key2) const {
        const auto inner = this->find(key1);
        return inner != this->end() && inner->second.contains(key2);
    }
    // Copies the values, in no defined order.
    std::vector<TV> Values() const {
        std::vector<TV> values;
        for (const auto& [key1, inner] : *this)
            for (const auto& [key2, value] : inner) values.push_back(value);
        return values;
    }
};

template <class TK1, class TK2, class TK3, class TV>
class MDictionary<TK1, TK2, TK3, TV> : public std::unordered_map<TK1, MDictionary<TK2, TK3, TV>> {
public:
    /// Returns a default value if the first key is missing, but throws OutOfRangeError if only a later one is.
    TV Get(const TK1& key1, const TK2& key2, const TK3& key3) const {
        const auto inner = this->find(key1);
        // Returns by value because the default has no place in the map that a reference could
        // point to.
        return inner != this->end() ? inner->second.Get(key2, key3) : TV();
    }
    void Set(const TK1& key1, const TK2& key2, const TK3& key3, TV value) {
        (*this)[key1].Set(key2, key3, std::move(value));
    }
    void Add(const TK1& key1, const TK2& key2, const TK3& key3, TV value) { Set(key1, key2, key3, std::move(value)); }
    bool ContainsKey(const TK1& key1, const TK2& key2, const TK3& key3) const {
        const auto inner = this->find(key1);
        return inner != this->end() && inner->second.ContainsKey(key2, key3);
    }
};
