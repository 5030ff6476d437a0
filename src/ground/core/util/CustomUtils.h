#pragma once
#include "engine/Errors.h"
#include "engine/Format.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <vector>

/// Helpers for callbacks, disposables and collections. The other headers named CustomUtils... have more helpers.
namespace CustomUtils {

/// Whether a pointer, Ref or callback is null; false for a plain value.
template <class T>
bool IsAbsent(const T& value) {
    if constexpr (requires { value == nullptr; }) return value == nullptr;
    else return false;
}

// Callbacks.

/// Calls a callback or raises an event, if it is set. A copy of the callback runs, so it may replace itself or destroy
/// its owner.
template <class... Params, class... Args>
void Execute(std::function<void(Params...)> callback, Args&&... args) {
    if (callback) callback(std::forward<Args>(args)...);
}
template <class Callback, class... Args>
void Execute(const Callback& callback, Args&&... args) {
    if (!IsAbsent(callback)) callback(std::forward<Args>(args)...);
}

// Disposables.

/// Disposes a subscription, or an object with a Dispose method if the pointer to it isn't null.
template <class T>
void DisposeNullChk(T&& disposable) {
    if constexpr (requires { disposable.Dispose(); }) disposable.Dispose();
    else if (!IsAbsent(disposable)) disposable->Dispose();
}

/// Disposes all in order and empties the list.
template <class List>
void DisposeAllClear(List& list) {
    for (size_t i = 0; i < list.size(); i++) {
        const auto disposable = std::move(list[i]); // the list may change meanwhile
        DisposeNullChk(disposable);
    }
    list.clear();
}

// Iteration.

template <class Sequence, class Action>
void ForEach(const Sequence& sequence, Action action) {
    for (const auto& element : sequence) action(element);
}

/// Iterates by index, for lists that change during the loop: `for (auto& item : CustomUtils::Iter(items))` also visits
/// items appended meanwhile.
template <class List>
struct GCFreeListIterator {
    List* list;
    size_t index = 0;
    decltype(auto) operator*() const { return (*list)[index]; }
    GCFreeListIterator& operator++() {
        index++;
        return *this;
    }
    bool operator==(std::default_sentinel_t) const { return index >= list->size(); }
};
template <class List>
struct GCFreeListEnumerable {
    List* list;
    GCFreeListIterator<List> begin() const { return {list}; }
    std::default_sentinel_t end() const { return {}; }
};

template <class List>
GCFreeListEnumerable<List> Iter(List& list) { return {&list}; }

/// For a map: a copy of its pairs, so changes during the loop don't affect it.
template <class Map>
requires requires { typename Map::mapped_type; }
std::vector<std::pair<typename Map::key_type, typename Map::mapped_type>> Iter(const Map& map) {
    return {map.begin(), map.end()};
}
template <class Map>
requires requires { typename Map::mapped_type; }
auto Iter(Map& map) { return Iter(std::as_const(map)); }

/// Splits the list into pieces of `size` elements (at least 1); the last piece holds the rest.
template <class T>
std::vector<std::vector<T>> splitList(const std::vector<T>& list, int size) {
    std::vector<std::vector<T>> pieces;
    const size_t step = static_cast<size_t>(std::max(size, 1));
    for (size_t from = 0; from < list.size(); from += step)
        pieces.emplace_back(list.begin() + static_cast<std::ptrdiff_t>(from),
                            list.begin() + static_cast<std::ptrdiff_t>(std::min(from + step, list.size())));
    return pieces;
}

// Checks.

/// For texts and collections, and pointers to them.
template <class T>
bool IsNullOrEmpty(const T& collection) {
    if constexpr (requires { collection.empty(); }) return collection.empty();
    else return !collection || collection->empty();
}

/// Whether the value of a map's pair is null.
template <class K, class V>
bool IsNull(const std::pair<K, V>& pair) { return IsAbsent(pair.second); }

template <class Map>
bool IsNotKeyOrNull(const Map& map, const typename Map::key_type& key) {
    const auto found = map.find(key);
    return found == map.end() || IsAbsent(found->second);
}

template <class A, class B>
bool ListEquals(const A& a, const B& b) { return std::equal(a.begin(), a.end(), b.begin(), b.end()); }

template <class A, class B>
bool DicEquals(const A& a, const B& b) {
    return a.size() == b.size() && std::all_of(a.begin(), a.end(), [&](const auto& pair) {
               const auto found = b.find(pair.first);
               return found != b.end() && found->second == pair.second;
           });
}

// Maps.

/// Adds all pairs of another map. A key that is already there throws KeyError; the pairs before it stay added.
template <class Map, class Other>
void AddRange(Map& map, const Other& other) {
    for (const auto& [key, value] : other)
        if (!map.emplace(key, value).second) throw KeyError("the map has this key already");
}

void LogMissingKey(const std::string& key);

/// The value of a key. If the key is missing: `otherwise`, and the key is logged; or, if `otherwise` is a function, its
/// result.
template <class Map, class Default>
typename Map::mapped_type GetValueOrDefault(const Map& map, const typename Map::key_type& key, Default&& otherwise) {
    if (const auto found = map.find(key); found != map.end()) return found->second;
    if constexpr (std::is_invocable_v<Default>) {
        return otherwise();
    } else {
        LogMissingKey(TextOf(key));
        return std::forward<Default>(otherwise);
    }
}

} // namespace CustomUtils
