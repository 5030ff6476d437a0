#include "ground/core/util/StringUtils.h"

#include <gmock/gmock.h>

namespace {

using namespace StringUtils;
using testing::ElementsAre;
using testing::IsEmpty;

TEST(StringUtilsTest, Comparisons) {
    EXPECT_TRUE(Contains_Fast("aab", "ab") && Contains_Fast_ReversedSearch("baa", "ba"));
    EXPECT_FALSE(Contains_Fast("ab", "abc") || Contains_Fast("Ab", "ab"));
    EXPECT_TRUE(StartsWith_Fast("abc", "ab") && EndsWith_Fast("abc", "bc") && Equals_Fast("abc", "abc"));
    for (const auto compare : {Contains_Fast, Contains_Fast_ReversedSearch, StartsWith_Fast, EndsWith_Fast, Equals_Fast,
                               Equals_Fast_Reversed, NameMatch}) {
        EXPECT_FALSE(compare("", ""));
        EXPECT_FALSE(compare("abc", ""));
        EXPECT_FALSE(compare("abc", "abd"));
    }
    EXPECT_TRUE(NameMatch("dir/icon", "icon") && NameMatch("dir\\icon", "icon") && NameMatch("icon", "icon"));
    EXPECT_FALSE(NameMatch("dirxicon", "icon") || NameMatch("icon/xicon", "icon"));
}

TEST(StringUtilsTest, SplitsAndKeepsSeparators) {
    EXPECT_THAT(SplitAndKeepSeparators("a b ", " ", StringSplitOptions::None), ElementsAre("a", " ", "b", " ", ""));
    EXPECT_THAT(SplitAndKeepSeparators(" 한,", " ,", StringSplitOptions::RemoveEmptyEntries),
                ElementsAre(" ", "한", ","));
}

TEST(StringUtilsTest, KeepsTextInBracketsTogether) {
    const std::pair<char, char> pairs[] = {{'[', ']'}, {'(', ')'}};
    EXPECT_THAT(Tokenize("ab [c d] e", " ", pairs), ElementsAre("ab", " ", "[c d]", " ", "e"));
    EXPECT_THAT(Tokenize("(a [b c) d]", " ", pairs), ElementsAre("(a", " ", "[b c) d]")); // the inner pair counts
    EXPECT_THAT(Tokenize("[a b", " ", pairs), ElementsAre("[a", " ", "b"));
    EXPECT_THAT(Tokenize("", " ", pairs), IsEmpty());
}

} // namespace
