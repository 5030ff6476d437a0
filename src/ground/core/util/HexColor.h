/*
 * Offers colours, named or parsed from RRGGBBAA text, in the form that the text mesh reads. One
 * macro table is expanded twice: inside the class to declare a constant for each row, and after it
 * to define them. The constants take their font code from the table, while a parsed colour
 * computes its own.
 */
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

// The table below refers to these by name, so its rows may stand in another order: LIGHT_BLUE
// comes before FRIEND_YELLOW here but after it there. An enumerator inserted in the middle shifts
// the numbers of all later ones.
enum class eHexColorType : int {
    RED, WHITE, ORANGE, YELLOW, GREEN, DARKGREEN, SOUL, GRADE_5, GRADE_4, GRADE_3, JOBEXP_GREEN, BLUE, DETAIL_BROWN,
    DETAIL_GREEN, DETAIL_YELLOW, DETAIL_BLUE, DETAIL_ORANGE, DETAIL_GRAY, BLACK, LIGHT_BLUE, FRIEND_YELLOW, LIGHT_RED,
    NONE
};

/// The game's named colours: type, RRGGBBAA, and the text mesh's code for the top and bottom colour, RGBARGBA.
#define HEX_COLORS(ROW)                                       \
    ROW(Red, RED, 0xFF0000FF, 0xF00FF00F)                     \
    ROW(White, WHITE, 0xFFFFFFFF, 0xFFFFFFFF)                 \
    ROW(Orange, ORANGE, 0xFF6600FF, 0xF60FF60F)               \
    ROW(Yellow, YELLOW, 0xFFE84BFF, 0xFE4FFE4F)               \
    ROW(Green, GREEN, 0x60FF4BFF, 0x6F4F6F4F)                 \
    ROW(DarkGreen, DARKGREEN, 0x0F7E00FF, 0x070F070F)         \
    ROW(Soul, SOUL, 0x95FF95FF, 0x95FF95FF)                   \
    ROW(Grade_5, GRADE_5, 0xFF3F41FF, 0xF34FF34F)             \
    ROW(Grade_4, GRADE_4, 0x27B3FFFF, 0x2BFF2BFF)             \
    ROW(Grade_3, GRADE_3, 0x9751FFFF, 0x95FF95FF)             \
    ROW(JobExp_Green, JOBEXP_GREEN, 0x21FCA7FF, 0x2FAF2FAF)   \
    ROW(Blue, BLUE, 0x213EECFF, 0x23EF23EF)                   \
    ROW(Detail_Brown, DETAIL_BROWN, 0xB29F18FF, 0xB91FB91F)   \
    ROW(Detail_Green, DETAIL_GREEN, 0x4EAE00FF, 0x4A0F4A0F)   \
    ROW(Detail_Yellow, DETAIL_YELLOW, 0xFF9F00FF, 0xF90FF90F) \
    ROW(Detail_Blue, DETAIL_BLUE, 0x188ADCFF, 0x18DF18DF)     \
    ROW(Detail_Orange, DETAIL_ORANGE, 0xFF5E01FF, 0xF50FF50F) \
    ROW(Detail_Gray, DETAIL_GRAY, 0xA6A17EFF, 0xAA7FAA7F)     \
    ROW(Black, BLACK, 0x000000FF, 0x000F000F)                 \
    ROW(Friend_Yellow, FRIEND_YELLOW, 0xFFCA58FF, 0xFC5FFC5F) \
    ROW(LightBlue, LIGHT_BLUE, 0x0DFF0DFF, 0x0DFF0DFF)        \
    ROW(LightRed, LIGHT_RED, 0xFFA1A1FF, 0xFAAFFAAF)

/// A colour for texts: HexColor::Orange, or one from data, HexColor("FF6600FF").
class HexColor {
public:
    // Needs exactly eight hex digits, without "#" or "0x". Other text doesn't throw but gives
    // white.
    explicit HexColor(std::string_view hex);

    std::string GetHexColor() const;
    std::string GetFontColor() const;
    std::string ToFormat() const { return "[" + GetFontColor() + "]"; } // the text mesh's opening tag

    /// "FF6600FF" to "F60FF60F".
    static std::string HexColorToFontColor(std::string_view hex) { return HexColor(hex).GetFontColor(); }

    // Stays NONE for a colour parsed from text, even if its digits equal those of a named colour.
    eHexColorType m_eType = eHexColorType::NONE;

// The class is still incomplete here, so its own constants can only be declared, not given a
// value.
#define HEX_COLOR(name, ...) static const HexColor name;
    HEX_COLORS(HEX_COLOR)
#undef HEX_COLOR

private:
    // Stores both codes as given and derives nothing, so whoever changes a row of the table must
    // set both numbers.
    constexpr HexColor(eHexColorType type, uint32_t hex, uint32_t font) : m_eType(type), hex(hex), font(font) {}
    uint32_t hex = 0, font = 0;
};

// As inline constexpr, each constant is one object for the whole program and has its value before
// any code runs, so other static data may use it.
#define HEX_COLOR(name, type, hex, font) inline constexpr HexColor HexColor::name{eHexColorType::type, hex, font};
HEX_COLORS(HEX_COLOR)
#undef HEX_COLOR
