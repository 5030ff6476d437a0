/*
 * Checks character tests, trimming, markup and time helpers against fixed text, with input that
 * goes beyond ASCII. Only the time test needs an engine and a held clock.
 */
#include "ground/data/texts/CustomUtilsText.h"

#include "engine/Clock.h"
#include "engine/Engine.h"
#include "engine/Vector.h"
#include "ground/core/util/HexColor.h"

#include <gtest/gtest.h>

namespace {

using namespace CustomUtils;

TEST(CustomUtilsTextTest, Tests) {
    EXPECT_TRUE(IsNumber("0123") && IsNumber("٣"));
    for (const char* text : {"", "12a", "-1", " 1"}) EXPECT_FALSE(IsNumber(text)) << text;
    EXPECT_TRUE(IsNullOrWhiteSpace(" \t\u3000") && !IsNullOrWhiteSpace(" a"));
}

TEST(CustomUtilsTextTest, Cuts) {
    // The length is given because a literal alone would end at the zero character.
    EXPECT_EQ(TrimeEnd0(std::string_view("ab\0cd", 5)), "ab");
    EXPECT_EQ(TrimAll(" a\u3000 b\t"), "ab\t");
    EXPECT_EQ(TrimFrontLast("\u3000 a b "), "a b");
    EXPECT_EQ(TrimFrontLast("  "), "");
    // Lines count from 0, and the spaces and carriage return around the line are cut.
    EXPECT_EQ(ReadLine("a\n b \r\nc", 1), "b");
    EXPECT_EQ(ReadLine("a\nb\nc", 3), "");
    EXPECT_EQ(ReplaceFirst("aba", "a", "xy"), "xyba");
    EXPECT_EQ(ReplaceFirst("aba", "c", "x"), "aba");
}

TEST(CustomUtilsTextTest, Markup) {
    EXPECT_EQ(ColorText(12, Color{1, 0.4f, 0, 1}), "[FF6600]12[/c]");
    EXPECT_EQ(CustomUtils::StringColorForm("a", HexColor::Orange), "[F60FF60F]a[/c]");
    EXPECT_EQ(Yellow("a") + Medium("b") + Bold(Italic("c")), "<color=Yellow>a</color><size=11>b</size><b><i>c</i></b>");
}

TEST(CustomUtilsTextTest, Times) {
    Engine engine;
    Clock::Hold(1, 0);
    EXPECT_EQ(CurrentTimeMillis(), 1);
    // The number counts 100-nanosecond ticks from year 1: 621355968000000000 up to 1970, plus
    // 10000 for the held millisecond.
    EXPECT_EQ(URLNoCache("https://a.example/x"), "https://a.example/x?t=621355968000010000");
    // 86'400'000 + 3'600'000 + 60'000 + 1'000 is one of each unit, and the remaining 999 ms are
    // dropped.
    EXPECT_EQ(GetPassedTimeStringByMillSec(90'061'999), (std::array{1, 1, 1, 1}));
}

} // namespace
