#pragma once
#include <cstdint>

/// How much of the whole a part is, from 0 to 1 for gauges; of nothing it is `ofNothing`.
constexpr float ShareOf(int64_t part, int64_t whole, float ofNothing = 0) {
    return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : ofNothing;
}
