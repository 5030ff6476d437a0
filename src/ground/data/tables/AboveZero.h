#pragma once
#include <vector>

/// Returns only the slots of a row that are in use.
inline std::vector<int> AboveZero(std::initializer_list<int> slots) {
    std::vector<int> used;
    for (const int value : slots)
        if (value > 0) used.push_back(value);
    return used;
}
