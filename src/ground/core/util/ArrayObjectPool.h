#pragma once
#include <algorithm>
#include <functional>
#include <span>
#include <vector>

/// A pool of ready-made objects that grows rarely, in large steps. T is a pointer or handle to an object.
template <class T>
class ArrayObjectPool {
public:
    // Set before the first use.
    std::function<T()> CreateObject;
    std::function<void(const T&)> RecycleObject; // resets a returned object

    T Request() {
        if (buffer.empty()) ForceAllocate();
        T item = std::move(buffer.back());
        buffer.pop_back();
        return item;
    }
    std::vector<T> RequestAmount(int count) {
        count = std::max(count, 0);
        while (std::ssize(buffer) < count) ForceAllocate();
        std::vector<T> items(std::make_move_iterator(buffer.end() - count), std::make_move_iterator(buffer.end()));
        buffer.erase(buffer.end() - count, buffer.end());
        return items;
    }

    void Recycle(T item) {
        if (RecycleObject) RecycleObject(item);
        buffer.push_back(std::move(item));
    }
    void Recycle(std::span<const T> itemArray) {
        for (const T& item : itemArray) Recycle(item);
    }

    /// Adds 32 objects at first, then up to 256, then up to twice as many each time. Objects that were free before are
    /// still handed out first.
    void ForceAllocate() {
        const size_t before = std::exchange(capacity, capacity ? std::max<size_t>(2 * capacity, 256) : 32);
        std::vector<T> grown;
        grown.reserve(capacity);
        std::generate_n(std::back_inserter(grown), buffer.empty() ? capacity : capacity - before,
                        std::ref(CreateObject));
        std::move(buffer.begin(), buffer.end(), std::back_inserter(grown));
        buffer = std::move(grown);
    }
    void Clear() { buffer.clear(); } // drops the free objects
    /// Also resets the size that the pool had grown to.
    void Release() {
        buffer = {};
        capacity = 0;
    }

    // The free objects; the last one is handed out next.
    T& operator[](int index) { return buffer.at(static_cast<size_t>(index)); }
    auto begin() const { return buffer.begin(); }
    auto end() const { return buffer.end(); }

private:
    std::vector<T> buffer;
    size_t capacity = 0;
};
