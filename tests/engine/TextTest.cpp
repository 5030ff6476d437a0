/*
 * Checks the text helpers, which take UTF-8 strings but count and search in UTF-16 units. The
 * cases lean on characters whose byte, unit and character counts differ, on malformed input and on
 * empty strings.
 */
#include "engine/Text.h"

#include <gmock/gmock.h>

namespace {

using testing::ElementsAre;

TEST(TextTest, CountsAndCutsInUtf16Units) {
    const std::string text = "a한😀b";
    // The emoji takes two units, so the count is 1 + 1 + 2 + 1. Three units would end in the
    // middle of it, so First stops after two.
    EXPECT_EQ(Text::Length(text), 5);
    EXPECT_EQ(Text::Units(text), u"a한😀b");
    EXPECT_EQ(Text::FromUnits(u"a한😀b"), text);
    EXPECT_EQ(Text::First(text, 3), "a한"); // cuts no character in half
    EXPECT_EQ(Text::First(text, 99), text);
}

TEST(TextTest, FindsUnits) {
    using enum StringComparison;
    EXPECT_EQ(Text::Find(u"xAbab", u"ab", 0, Ordinal), 3);
    EXPECT_EQ(Text::Find(u"xAbab", u"ab", 0, OrdinalIgnoreCase), 1);
    EXPECT_EQ(Text::Find(u"xÉé", u"É", 2, InvariantCultureIgnoreCase), 2);
    for (const auto comparison : {Ordinal, OrdinalIgnoreCase}) {
        // An empty search text is never found, and a start at or past the end gives -1 instead of
        // an error.
        EXPECT_EQ(Text::Find(u"ab", u"", 0, comparison), -1);
        EXPECT_EQ(Text::Find(u"ab", u"b", 2, comparison), -1);
        EXPECT_EQ(Text::Find(u"ab", u"b", 9, comparison), -1);
    }
}

TEST(TextTest, BrokenBytesReadAsTheReplacementCharacter) {
    // In turn: a byte that UTF-8 doesn't use, a sequence cut short, an overlong "/" and an encoded
    // surrogate.
    for (const std::string text : {"\xFF", "\xE3\x81", "\xC0\xAF", "\xED\xA0\x80"})
        for (char16_t unit : Text::Units(text)) EXPECT_EQ(unit, 0xFFFD);
    EXPECT_EQ(Text::FromUnits(std::u16string{0xD83D}), "\uFFFD");
}

TEST(TextTest, SplitsTrimsAndReplaces) {
    // Split cuts at any one of the given characters, whereas SplitAt needs the whole separator.
    EXPECT_THAT(Text::Split("a,b|,c", ",|"), ElementsAre("a", "b", "", "c"));
    EXPECT_THAT(Text::Split(",a、b,", ",、", true), ElementsAre("a", "b"));
    EXPECT_THAT(Text::Split("", ","), ElementsAre(""));
    EXPECT_THAT(Text::SplitAt("a%F%b%%F%", "%F%"), ElementsAre("a", "b%", ""));
    EXPECT_EQ(Text::Trim("\u3000 a b\n"), "a b");
    EXPECT_EQ(Text::Trim(" \t"), "");
    EXPECT_EQ(Text::Trim("'한'", "'"), "한");
    EXPECT_EQ(Text::TrimEnd("00100", "0"), "001");
    // Goes from left to right without overlap, so the third "a" remains.
    EXPECT_EQ(Text::Replace("aaa", "aa", "b"), "ba");
    EXPECT_EQ(Text::Join(", ", std::vector<std::string>{"a", "", "b"}), "a, , b");
    EXPECT_EQ(Text::PadLeft("한", 3, '0'), "00한");
}

TEST(TextTest, KnowsAllScripts) {
    EXPECT_EQ(Text::ToUpper("aéя한"), "AÉЯ한");
    EXPECT_TRUE(Text::EqualsIgnoreCase("ÀB", "àb"));
    EXPECT_TRUE(Text::ContainsIgnoreCase("Sword OF Light", "of l"));
    EXPECT_TRUE(Text::IsDigit(U'٣') && !Text::IsDigit(U'½') && !Text::IsDigit(U'a'));
    // 0xE31 is a Thai vowel sign, a combining mark and not a letter.
    EXPECT_TRUE(Text::IsLetter(U'한') && Text::IsLetter(U'ก') && !Text::IsLetter(U'1') && !Text::IsLetter(0xE31));
    EXPECT_TRUE(Text::IsWhiteSpace(U'\t') && !Text::IsSeparator(U'\t') && Text::IsSeparator(0x3000));
}

} // namespace
