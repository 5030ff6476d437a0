/*
 * Parses RRGGBBAA text into a colour and derives the text mesh's font code from it; unreadable
 * text logs a warning and becomes white.
 */
#include "ground/core/util/HexColor.h"

#include "engine/Format.h"
#include "engine/Log.h"

#include <charconv>

HexColor::HexColor(std::string_view text) {
    const auto read = std::from_chars(text.data(), text.data() + text.size(), hex, 16);
    if (text.size() != 8 || read.ptr != text.data() + text.size()) {
        PlatformLog::Warning("not a colour: " + std::string(text));
        hex = White.hex;
    }
    // Keeps the upper digit of each channel: 0xFF6600FF gives F, 6, 0 and F, so high is 0xF60F and
    // font 0xF60FF60F.
    const uint32_t high = (hex >> 28 << 12) | (hex >> 20 & 15) << 8 | (hex >> 12 & 15) << 4 | (hex >> 4 & 15);
    font = high << 16 | high;
}
std::string HexColor::GetHexColor() const { return FormatNumber(hex, "X8"); }
std::string HexColor::GetFontColor() const { return FormatNumber(font, "X8"); }
