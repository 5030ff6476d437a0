/*
 * Covers the text helpers by table and example: markup tags, number and percent formats, decimal
 * rounding, dates, links and text files. Apart from the file test, the cases compare results with
 * fixed values. The file test needs an engine, an app folder set beforehand and a symbolic link,
 * because relative and absolute paths are both checked against that folder.
 */
#include "ground/core/time/ServerTime.h"
#include "ground/data/texts/CommonUtilText.h"

#include "engine/Engine.h"
#include "engine/Errors.h"
#include "engine/device/AppFolders.h"
#include "ground/core/util/HexColor.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace {

using namespace CommonUtil;

TEST(CommonUtilTextTest, Markup) {
    EXPECT_EQ(CommonUtil::StringColorForm("a", HexColor::Orange), "[F60FF60F]a[/c]");
    EXPECT_EQ(CommonUtil::StringColorForm("", HexColor::Orange), "");
    EXPECT_EQ(StringSizeForm("a", "20"), "[f20]a[/f]");
    // Each channel shrinks to one hex digit, so 255, 102, 0, 255 becomes F60F. A font string holds
    // two colours, and a single one is repeated.
    EXPECT_EQ(Color32ToFontString({255, 102, 0, 255}), "F60FF60F");
    EXPECT_EQ(Color32ToFontString({255, 102, 0, 255}, {0, 0, 0, 255}), "F60F000F");
}

TEST(CommonUtilTextTest, NumbersAndPlaceholders) {
    EXPECT_EQ(StringFormat(-1234567), "-1,234,567");
    EXPECT_EQ(StringFormat(7, 3), "007");
    EXPECT_EQ(StringFormat(1234, 2), "1234");
    EXPECT_EQ(ReplaceString("{0} {1} {0}", "a", "b"), "a b a");
    // Values go in one after another, so the {1} brought in by the first is itself replaced by b,
    // while {2} has no value and stays.
    EXPECT_EQ(ReplaceString("{0} {1} {2}", std::vector<std::string>{"{1}", "b"}), "b b {2}");
    EXPECT_EQ(GetEnchantCountTail(0) + GetEnchantCountTail(3), " +3");
    EXPECT_EQ(GetPercentText(1, 3, ""), "33.333333");
    EXPECT_EQ(GetPercentText(1, 2, "F1"), "50.0");
    EXPECT_EQ(GetPercentText(1, 0, ""), "0");
    EXPECT_EQ(GetPercentText(15, 100'000'000, ""), "0.000015");
    EXPECT_EQ(GetPercentText(3'000'000'000'000'000'000, 4'000'000'000'000'000'000, ""), "75");
    EXPECT_EQ(ConvertBytesToMBText(1), "0.01");
    EXPECT_EQ(ConvertBytesToMBText(3 << 20), "3.00");
}

TEST(CommonUtilTextTest, RoundsInDecimalArithmetic) {
    // The nearest float to 1.1 lies slightly above it, so a ceiling to one place in binary would
    // give 1.2. Negative places round left of the point: -2 takes 1234.5 to 1300 or 1200.
    const std::tuple<float, int, float, float> cases[] = {
        {1.1f, 1, 1.1f, 1.1f},     {1.11f, 1, 1.2f, 1.1f},        {-1.11f, 1, -1.1f, -1.2f}, {0.07f, 2, 0.07f, 0.07f},
        {1234.5f, 0, 1235, 1234}, {1234.5f, -2, 1300, 1200},     {1e-9f, 2, 0.01f, 0},      {1e20f, 2, 1e20f, 1e20f},
        {0, 2, 0, 0},             {16777216, 1, 16777216, 16777216},
    };
    for (const auto& [value, places, up, down] : cases) {
        EXPECT_EQ(Ceiling(value, places), up) << value;
        EXPECT_EQ(Floor(value, places), down) << value;
    }
}

TEST(CommonUtilTextTest, Sizes) {
    // 1536 / 1024 is 1.5, cut to 1 with exponent 1; a highest exponent of 0 leaves the size as it
    // is. The decimal case divides 2'500'000 by 1000 twice and cuts 2.5 to 2.
    const std::tuple<int64_t, bool, int, int64_t, int> cases[] = {
        {1536, true, 6, 1, 1}, {1536, true, 0, 1536, 0}, {2'500'000, false, 9, 2, 2}, {-5000, true, 6, -5000, 0}};
    for (const auto& [size, binary, most, expected, expectedExponent] : cases) {
        int64_t scaled = 0;
        int exponent = 0;
        ParseToSizeInBytes(size, scaled, exponent, binary, most);
        EXPECT_EQ(std::pair(scaled, exponent), std::pair(expected, expectedExponent)) << size;
    }
}

TEST(CommonUtilTextTest, DatesBitsAndCodes) {
    // Milliseconds count from 1970 and come out nine hours ahead of UTC; IntToDateTime counts
    // seconds from the start of 2012.
    EXPECT_EQ(LongToDateTime(0), DateTime(1970, 1, 1, 9));
    EXPECT_EQ(LongToDateTime(1'000'000'000'123).ToString("yyyy-MM-dd HH:mm:ss.fff"), "2001-09-09 10:46:40.123");
    EXPECT_EQ(IntToDateTime(86400), DateTime(2012, 1, 2));
    EXPECT_THROW(LongToDateTime(std::numeric_limits<int64_t>::max()), OutOfRangeError);
    EXPECT_TRUE(BitFieldGet(5, 2) && BitFieldGet(-1, 31) && !BitFieldGet(5, 33));
    EXPECT_TRUE(ValidateHexString("FF6600FF"));
    for (const char* text : {"", "ff6600ff", "FF6600F", "FF6600FG"}) EXPECT_FALSE(ValidateHexString(text)) << text;
    EXPECT_EQ(DuplicateKeyComparer<float>::Compare(2, 2), 1);
}

TEST(CommonUtilTextTest, FindsTheLastLink) {
    // A path ends at the first Hangul character, but a host may contain them, and a bare scheme is
    // no link.
    const std::pair<const char*, const char*> cases[] = {
        {"see https://a.example/x?y=1&z [or] HTTP://b.example!", "HTTP://b.example!"},
        {"https://a.example/한글", "https://a.example/"},
        {"공지:http://한글.example/a 끝", "http://한글.example/a"},
        {"http://", ""}, {"httpshttp://a", "http://a"}, {"none", ""},
    };
    for (const auto& [text, link] : cases) EXPECT_EQ(GetHyperLink(text), link);
}

TEST(CommonUtilTextTest, TextFilesStayInTheAppsFolder) {
    Engine engine;
    const std::string folder = testing::TempDir() + "textfiles";
    AppFolders::Set("", folder + "/app");
    WriteStringToTextFile("notes/one", "first\r\nsecond");
    EXPECT_EQ(ReadStringFromTextFile("notes/one"), "first");
    EXPECT_EQ(ReadStringFromTextFile(folder + "/app/notes/one"), "first");
    EXPECT_EQ(ReadStringFromTextFile("missing"), "");
    // The link sits inside the app folder but leads out of it, so comparing path text alone would
    // let link/out through.
    std::filesystem::create_directory_symlink(folder, folder + "/app/link");
    for (const std::string path : {"../out", "/tmp/out", "notes/../../out", "link/out"}) {
        EXPECT_THROW(WriteStringToTextFile(path, "x"), ArgumentError) << path;
        EXPECT_THROW(ReadStringFromTextFile(path), ArgumentError) << path;
    }
    std::filesystem::remove_all(folder);
}

TEST(HexColorTest, MakesFontColours) {
    EXPECT_EQ(HexColor("FF6600FF").GetFontColor(), "F60FF60F");
    EXPECT_EQ(HexColor("FF6600FF").m_eType, eHexColorType::NONE);
    EXPECT_EQ(HexColor("0F7E00FF").GetHexColor(), "0F7E00FF");
    EXPECT_EQ(HexColor::Red.ToFormat(), "[F00FF00F]");
    EXPECT_EQ(HexColor("soup").GetHexColor(), "FFFFFFFF");
}

} // namespace
