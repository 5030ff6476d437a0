#include "engine/Format.h"

#include "engine/DateTime.h"
#include "engine/Log.h"

#include <gtest/gtest.h>

namespace {

TEST(FormatTest, Numbers) {
    const std::pair<std::string, std::string> cases[] = {
        {FormatNumber(1234567, "n0"), "1,234,567"},
        {FormatNumber(-1234.5, "N2"), "-1,234.50"},
        {FormatNumber(999.995, "n2"), "1,000.00"},
        {FormatNumber(1.005, "F2"), "1.01"}, // rounds the decimal number as written, halves away from zero
        {FormatNumber(-2.5, "F0"), "-3"},
        {FormatNumber(-0.001, "F2"), "0.00"},
        {FormatNumber(0.1f + 0.2f, "f1"), "0.3"},
        {FormatNumber(7, "D2"), "07"},
        {FormatNumber(-7, "D4"), "-0007"},
        {FormatNumber(-1, "X"), "FFFFFFFF"},
        {FormatNumber(uint8_t{10}, "x2"), "0a"},
        {FormatNumber(0.12345, "P2"), "12.35 %"},
        {FormatNumber(12345.0, "E2"), "1.23E+004"},
        {FormatNumber(0.1f, "R"), "0.1"},
        {FormatNumber(1234567.891, "#,##0.0#"), "1,234,567.89"},
        {FormatNumber(12, "#,0.0#"), "12.0"},
        {FormatNumber(0, "#,###"), ""},
        {FormatNumber(1001100, "000000000.##"), "001001100"},
        {FormatNumber(7.5, "00.00"), "07.50"},
        {FormatNumber(0.0001, "0.00%"), "0.01%"},
        {FormatNumber(2.5f, "0.#"), "2.5"},
        {FormatNumber(3.f, "0.#"), "3"},
        {FormatNumber(9.99, "0.#"), "10"},
        {FormatNumber(-3, "+0;-0;none"), "-3"},
        {FormatNumber(0, "+0;-0;none"), "none"},
        {FormatNumber(5, "'Lv.'0\\#"), "Lv.5#"},
        {FormatNumber(1234567, "0,"), "1235"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

TEST(FormatTest, DefaultTexts) {
    const std::pair<std::string, std::string> cases[] = {
        {TextOf(true), "True"},       {TextOf(uint8_t{65}), "65"},  {TextOf('A'), "A"},
        {TextOf(0.1f), "0.1"},        {TextOf(1.f / 3), "0.3333333"}, {TextOf(0.1 + 0.2), "0.3"},
        {TextOf(16777216.f), "16777216"}, {TextOf(1e15), "1E+15"},  {TextOf(-1.5e20), "-1.5E+20"},
        {TextOf(0.0001), "0.0001"},   {TextOf(0.00001), "1E-05"},   {TextOf(-0.0), "0"},
        {TextOf(std::nan("")), "NaN"}, {TextOf(-INFINITY), "-Infinity"},
        {TextOf(std::numeric_limits<int64_t>::min()), "-9223372036854775808"},
    };
    for (const auto& [text, expected] : cases) EXPECT_EQ(text, expected);
}

struct Named {
    std::string ToString() const { return "named"; }
};

TEST(FormatTest, InsertsArgumentsAtPlaceholders) {
    const auto shared = std::make_shared<Named>();
    const char* absent = nullptr;
    EXPECT_EQ(Format("{1}{0:00} {{{2}}}", 5, "a", std::string("b")), "a05 {b}");
    EXPECT_EQ(Format("[{0,5}|{0,-5}|{1,3:00}]", "한글", 7), "[   한글|한글   | 07]");
    EXPECT_EQ(Format("{0} {1} {2} {3} {4}", Named(), shared, std::shared_ptr<Named>(), absent, DayOfWeek::Monday),
              "named named   Monday");
    EXPECT_EQ(Format("{0:D} {0:X}", DayOfWeek::Friday), "5 5");
    const PerSpan<int, 1> none = 0; // formatted like any other number
    EXPECT_EQ(Format("{0} {0:n0}", none), "0 0");
    EXPECT_EQ(Format("{0:HH:mm}", DateTime(2016, 1, 2, 3, 4)), "03:04");
}

TEST(FormatTest, InvalidFormatIsReturnedUnchanged) {
    int logged = 0;
    PlatformLog::SetReceiver([&](LogKind, std::string_view) { logged++; });
    for (const char* text : {"{0", "0}", "{}", "{1}", "{-1}", "{0,x}", "{0,99999999}", "{99999999999}"})
        EXPECT_EQ(Format(text, 1), text);
    EXPECT_EQ(FormatNumber(1.5, "D2"), "1.5");
    EXPECT_EQ(FormatNumber(12, "Q"), "12");
    PlatformLog::SetReceiver(nullptr);
    EXPECT_EQ(logged, 10);
}

TEST(FormatTest, HalvesInTheLastDigitOfAFloatRoundAwayFromZero) {
    EXPECT_EQ(FormatNumber(1234566.5f, "n0"), "1,234,567");
    EXPECT_EQ(FormatNumber(-123456.25f, "F1"), "-123456.3");
}

TEST(FormatTest, SmallestPossibleWidthIsRejected) { EXPECT_FALSE(TryFormat("{0,-2147483648}", 1).has_value()); }

} // namespace
