#pragma once
#include <algorithm>
#include <functional>

namespace ListUtil {

/// Inserts into a list in ascending order, after equal elements.
template <class List, class Item, class Less = std::less<>>
void SortedAdd(List& list, Item&& item, Less less = {}) {
    const auto place = std::find_if(list.begin(), list.end(), [&](const auto& element) { return less(item, element); });
    list.insert(place, std::forward<Item>(item));
}

} // namespace ListUtil
