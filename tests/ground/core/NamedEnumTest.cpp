/*
 * Checks enums whose names can be printed, parsed and listed at run time. The declarations mix
 * implicit, negative and aliased values with comments and a trailing comma, so the macro has to
 * cope with each of these.
 */
#include "ground/core/NamedEnum.h"

#include "engine/Format.h"
#include "ground/data/tables/Enums.h"

#include <gmock/gmock.h>

namespace {

NAMED_ENUM(Step, int8_t,
    Walk,      // counts from 0
    Run = 4,
    Sprint,
    Back = -1, /* a comment, with a comma = 9 */
    Dash = Run,
    Hop = 2
)

struct Stats {
    NAMED_MEMBER_ENUM(Type, int, Power = 1, Luck, )
};

TEST(NamedEnumTest, ValueShowsItsFirstEnumeratorsNameOrItsNumber) {
    // Dash equals Run, so it prints as Run, the name declared first for 4. No enumerator has 3, so
    // the number is shown.
    EXPECT_EQ(Format("{0} {1} {2} {3} {4}", Step::Walk, Step::Sprint, Step::Back, Step::Dash, Step{3}),
              "Walk Sprint Back Run 3");
    EXPECT_EQ(TextOf(Stats::Type::Luck), "Luck");
    EXPECT_EQ(TextOf(Stats::Type{3}), "3");
}

TEST(NamedEnumTest, ReadsNamesNumbersAndListsOfNames) {
    // Listed names are combined by bits: Run, Hop is 4 | 2 = 6, and Run,Sprint is 4 | 5 = 5.
    const std::pair<const char*, int> cases[] = {{"Sprint", 5}, {"Dash", 4}, {" Hop ", 2},    {"Back", -1},
                                                 {"99", 99},    {"-7", -7},  {"Run, Hop", 6}, {"Run,Sprint", 5}};
    for (const auto& [text, value] : cases) EXPECT_EQ(static_cast<int>(Enums::ToEnum<Step>(text)), value) << text;
    // Names are case-sensitive, lists can't contain numbers, and 128 is one more than int8_t can
    // hold.
    for (const char* text : {"", " ", "run", "Ru", "Run,", "Run Hop", "Run, 2", "1.5", "128"})
        EXPECT_THROW(Enums::ToEnum<Step>(text), ArgumentError) << text;
    EXPECT_EQ(Enums::ToEnum<Stats::Type>(999), Stats::Type{999});
    EXPECT_EQ(Enums::ToEnum<Stats::Type>(uint8_t{2}), Stats::Type::Luck);
}

TEST(NamedEnumTest, ListsEnumeratorsByValue) {
    using enum Step;
    // Order is by signed value, so Back at -1 comes before Walk at 0.
    EXPECT_THAT(Enums::ToEnumList<Step>(), testing::ElementsAre(Back, Walk, Hop, Run, Dash, Sprint));
}

} // namespace
