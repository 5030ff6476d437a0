#pragma once
#include <cstdint>

/// A costume and its dye, which are sent as one int: the code in the low half, the colour in the high half.
struct AppearanceValue {
    int16_t code = 0, color = 0;

    static AppearanceValue Of(int word) { return {static_cast<int16_t>(word), static_cast<int16_t>(word >> 16)}; }
    int Word() const { return color << 16 | static_cast<uint16_t>(code); }
};
