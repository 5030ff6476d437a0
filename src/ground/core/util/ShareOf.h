#pragma once
#include <cstdint>

/// A part's share of the whole, from 0 to 1, for gauges; `ofNothing` if the whole is 0.
constexpr float ShareOf(int64_t part, int64_t whole, float ofNothing = 0) {
    return whole > 0 ? static_cast<float>(part) / static_cast<float>(whole) : ofNothing;
}
