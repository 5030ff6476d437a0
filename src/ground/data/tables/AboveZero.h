#pragma once
#include <vector>

/// Returns only the values above 0. In table rows, a slot with 0 is unused.
inline std::vector<int> AboveZero(std::initializer_list<int> slots) {
    std::vector<int> used;
    for (const int value : slots)
        if (value > 0) used.push_back(value);
    return used;
}
