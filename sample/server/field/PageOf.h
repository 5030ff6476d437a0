#pragma once
#include <algorithm>
#include <span>
#include <vector>

/// Returns the requested page of a list, and whether there is a next one. `page` counts from 0, while some commands
/// count from 1.
///     const auto [page, hasNext] = PageOf(ranked, request.GetInt("1") - 1, 10);
template <class T>
std::pair<std::span<const T>, bool> PageOf(const std::vector<T>& all, int page, size_t size) {
    const size_t from = std::min(static_cast<size_t>(std::max(page, 0)) * size, all.size());
    const size_t to = std::min(from + size, all.size());
    return {{all.begin() + static_cast<long>(from), all.begin() + static_cast<long>(to)}, to < all.size()};
}
template <class T>
void PageOf(std::vector<T>&& all, int page, size_t size) = delete; // the page would refer to destroyed rows

/// The position of a row in the whole list, from 1.
template <class T>
int PlaceIn(const std::vector<T>& all, const T& row) {
    return static_cast<int>(&row - all.data()) + 1;
}
