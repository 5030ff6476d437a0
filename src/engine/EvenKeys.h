#pragma once
#include "engine/Lerp.h"

#include <vector>

/// Interpolates between keys that are spread evenly from 0 to 1. Returns `otherwise` if there are no keys.
template <class T>
T AlongKeys(const std::vector<T>& keys, float t, const T& otherwise) {
    if (keys.size() < 2) return keys.empty() ? otherwise : keys[0];
    const int last = static_cast<int>(keys.size()) - 1;
    const float place = Clamp01(t) * static_cast<float>(last);
    const int key = place < static_cast<float>(last) ? static_cast<int>(place) : last - 1;
    return LerpUnclamped(keys[key], keys[key + 1], place - static_cast<float>(key));
}
