/*
 * Holds a colour as bytes, as the table stores it, and converts it to and from the engine's
 * fractions.
 */
#pragma once
#include "engine/Numbers.h"
#include "engine/Vector.h"
#include "ground/data/db/Record.h"

#include <algorithm>

/// The tint of a map's stage.
struct MapThemeData {
    int map_id = -1;
    uint8_t red = 255, green = 255, blue = 255;
    ALL_COLUMNS(map_id, red, green, blue)

    static const MapThemeData NULL_; // for a map without a theme: white

    int MapID() const { return map_id; }
    float Red() const { return red / 255.f; }
    float Green() const { return green / 255.f; }
    float Blue() const { return blue / 255.f; }
    ::Color Color() const { return {Red(), Green(), Blue(), 1}; }
    // Alpha is dropped. Values are clamped first, so 2.0 gives 255 and 0.2 gives 51.
    void SetColor(const ::Color& color) {
        const auto byte = [](float c) { return static_cast<uint8_t>(RoundToInt(std::clamp(c, 0.f, 1.f) * 255)); };
        red = byte(color.r);
        green = byte(color.g);
        blue = byte(color.b);
    }
};

// Defined outside because the struct must be complete first.
inline constexpr MapThemeData MapThemeData::NULL_{};
