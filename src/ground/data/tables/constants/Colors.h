#pragma once
#include "engine/Vector.h"

/// Colours that several features share.
namespace Constants {

// Tags of the text mesh: end of a colour, enough material, not enough material.
inline constexpr char COMMON_COLOR_END[] = "[/c]";
inline constexpr char COMMON_MATERIAL_TEXT_COLOR_TRUE[] = "[0f0f0f0f]";
inline constexpr char COMMON_MATERIAL_TEXT_COLOR_FALSE[] = "[f00ff00f]";

// Tints of characters.
inline constexpr Color playerDefaultColor{1, 1, 1, 1};
inline constexpr Color playerStunColor{1, 0.92156863f, 0.015686275f, 1};
inline constexpr Color playerFreezeColor{0.6784314f, 0.84705883f, 0.9019608f, 1};
inline constexpr Color PlayerSleepColor{0.5f, 0.5f, 0.5f, 1};

// Quests in quest slots.
inline constexpr Color COMMON_QUESTSLOT_TEXT_COLOR_REPEAT{0.5882f, 0.8901f, 0.345f, 1};
inline constexpr Color COMMON_QUESTSLOT_TEXT_COLOR_RELAY{1, 0.9058f, 0.2666f, 1};
inline constexpr Color COMMON_QUESTSLOT_TEXT_COLOR{0.5686f, 0.549f, 0.5058f, 1};

/// Colours of guild emblems.
inline constexpr Color EmblemColor[] = {
    {1, 1, 1, 1},    // white
    {1, 0, 0, 1},    // red
    {1, 0.5f, 0, 1}, // orange
    {1, 1, 0, 1},    // yellow
    {0, 1, 0, 1},    // green
    {0, 0, 1, 1},    // blue
    {1, 0, 1, 1},    // magenta
    {0, 0, 0, 1},    // black
};

constexpr Color GetColor(Color color, float alpha) { return {color.r, color.g, color.b, alpha}; }

} // namespace Constants
