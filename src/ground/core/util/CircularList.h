#pragma once
#include <algorithm>
#include <vector>

/// A list with a current position that wraps around at the ends. Inserting or removing items at earlier positions
/// doesn't change which item is current.
template <class T>
class CircularList {
public:
    int Count() const { return static_cast<int>(items.size()); }
    const T& operator[](int index) const { return items.at(static_cast<size_t>(index)); }
    T& operator[](int index) { return items.at(static_cast<size_t>(index)); }
    auto begin() const { return items.begin(); }
    auto end() const { return items.end(); }

    int CurrentIndex() const { return internalIndex; }
    void SetCurrentIndex(int index) { internalIndex = items.empty() ? 0 : (index % Count() + Count()) % Count(); }
    void IncrementIndex(int increment) { SetCurrentIndex(internalIndex + increment); }
    void DecrementIndex(int decrement) { SetCurrentIndex(internalIndex - decrement); }
    void RefreshIndex() { SetCurrentIndex(internalIndex); } // after the number of items changed
    void ResetIndex() { SetCurrentIndex(0); }
    void MoveNext() { IncrementIndex(1); }
    const T& GetCurrent() const { return (*this)[internalIndex]; } // throws when the list is empty

    void Add(T item) { items.push_back(std::move(item)); }
    void Insert(int index, T item) {
        items.insert(items.begin() + index, std::move(item));
        if (index < internalIndex) IncrementIndex(1);
    }
    void RemoveAt(int index) {
        items.erase(items.begin() + index);
        if (index < internalIndex) internalIndex--;
        RefreshIndex();
    }
    void Remove(const T& item) {
        const auto found = std::find(items.begin(), items.end(), item);
        if (found != items.end()) RemoveAt(static_cast<int>(found - items.begin()));
    }
    void RemoveCurrent() { RemoveAt(internalIndex); } // the next item becomes current
    template <class Match>
    int RemoveAll(Match match) {
        const int before = Count();
        for (int i = before; i-- > 0;)
            if (match(std::as_const(items)[static_cast<size_t>(i)])) RemoveAt(i);
        return before - Count();
    }
    void RemoveRange(int index, int count) {
        if (count <= 0 || index >= Count()) return;
        count = std::min(count, Count() - index);
        items.erase(items.begin() + index, items.begin() + index + count);
        if (index < internalIndex) internalIndex -= std::min(internalIndex - index, count);
        RefreshIndex();
    }
    void Clear() {
        items.clear();
        internalIndex = 0;
    }

    /// All items, the current one first.
    std::vector<T> ToArray() const {
        std::vector<T> turned = items;
        std::rotate(turned.begin(), turned.begin() + internalIndex, turned.end());
        return turned;
    }

private:
    std::vector<T> items;
    int internalIndex = 0;
};
