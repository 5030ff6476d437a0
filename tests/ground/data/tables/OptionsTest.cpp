/*
 * Checks how item options are read from their rows and turned into the text players see: single
 * values, ranges, socket ranges and time left. The value of an option is its default plus its rate
 * times the step, and its type and unit decide how that number is written. Options can refer to
 * other options or to random groups by id, and missing ids get placeholder records. The later
 * tests cover what callers may rely on when several threads ask at once or the table is read
 * again.
 */
#include "engine/Clock.h"
#include "engine/Errors.h"
#include "ground/data/tables/constants/DisplayNames.h"
#include "ground/data/tables/items/OptionData.h"
#include "ground/data/tables/items/OptionDataManager.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

#include <latch>
#include <thread>

namespace {

using enum OptionType;
using OptionsTest = ChangedWorld;
constexpr auto manager = OrvaneDataManager::optionDataManager;

// The largest step is fixed at 5, so a range ends at value + 5 * rate, and the id is 1 throughout.
OptionGameData Option(OptionType type, std::string desc, int value, int16_t rate, uint8_t unit, int extra = 0) {
    OptionGameData option(1);
    option.optionType = type;
    option.desc = std::move(desc);
    option.optionDefaultValue = value;
    option.optionValueRate = rate;
    option.optionRandMax = 5;
    option.optionUnit = unit;
    option.optionValueExtra = extra;
    return option;
}

TEST_F(OptionsTest, ColumnsAreReadIntoTheirFields) {
    AllowError("no text");
    ExpectColumnOrder<OptionData>();
    ExpectColumnOrder<ItemRandOptionData>();
    ExpectColumnOrder<SetTableData>("SetTableData", {{"SetType", "set_type"}});

    // Column 3 holds the time type and thus the number 3, which is not a valid type and must count
    // as no limit. The lines below put valid types into the same row.
    OptionData row = RowOfPlaces<OptionData>();
    const OptionGameData option(row);
    EXPECT_THAT((std::vector<int>{option.id, int(option.optionType), option.optionDefaultValue, option.optionRandMax,
                                  option.optionValueRate, option.optionValueExtra, option.optionUnit,
                                  int(option.buffExecuteType)}),
                testing::ElementsAre(1, 6, 7, 8, 9, 10, 11, 12));
    EXPECT_EQ(option.desc, "TEXT_ERROR");
    EXPECT_FALSE(option.isError);
    EXPECT_EQ(option.timeLimitType, TimeLimit::None); // 3 isn't a valid type
    EXPECT_EQ(option.timeLimitDay, 0);

    row.time_type = 2;
    EXPECT_EQ(OptionGameData(row).timeLimitType, TimeLimit::Individual);
    EXPECT_EQ(OptionGameData(row).timeLimitDay, 5);
    row.time_type = 1;
    row.time_date = "2031-02-03 04:05:06";
    EXPECT_EQ(OptionGameData(row).timeLimitType, TimeLimit::FixedDate);
    EXPECT_EQ(OptionGameData(row).timeLimitDate, DateTime(2031, 2, 3, 4, 5, 6));
}

TEST_F(OptionsTest, EachTypeAndUnitHasItsTextAndRange) {
    // Built from the real weapon name, so the test still holds if the display name changes.
    const std::string withBow = "With " + Constants::GetWeaponTypeName(WeaponType::Bow) + ": ";
    // With default 30 and rate 5, step 4 gives 30 + 4 * 5 = 50 and the range ends at 55. Units 1
    // and 2 hold tenths of a percent, so 10 + 4 * 2 = 18 reads 1.8%; integer text cuts towards
    // zero, -1.9 to -1. Weapon damage fills {0} with the extra value and {1} with the value, both
    // in tenths here. An equip option takes its weapon from the extra value and its inner text
    // from the option named by its default value; that inner text keeps its decimals even in the
    // integer line.
    const struct {
        OptionGameData option;
        std::string line, integerLine, range; // line and integerLine are for step 4
    } cases[] = {
        {Option(STR, "ATK", 30, 5, 0), "ATK 50", "ATK 50", "ATK 30 ~ 55"},
        {Option(STR, "ATK", 12345, 0, 0), "ATK 12,345", "ATK 12,345", "ATK 12,345 ~ 12,345"},
        {Option(STR, "ATK", 10, 2, 1), "ATK 1.8%", "ATK 1", "ATK 1.0% ~ 2.00%"},
        {Option(STR, "ATK", -19, 0, 2), "ATK -1.9%", "ATK -1", "ATK -1.9% ~ -1.90%"},
        {Option(DMG_PER_ASP, "ATK", 30, 5, 1), "ATK 5.00%", "ATK 5", "ATK 3.00% ~ 5.50%"},
        {Option(STR, "{0} %s", 1, 0, 0), "{0} %s 1", "{0} %s 1", "{0} %s 1 ~ 1"},
        {Option(STR, "", 30, 5, 0), "", "", ""},
        {Option(WEAPON_DAMAGE, "{0:f2}/{1}", 30, 5, 1, 125), "12.50/5", "12.50/5", "12.50/3"},
        {Option(WEAPON_DAMAGE, "{2}", 30, 5, 0), "TEXT_ERROR_CODE_A", "TEXT_ERROR_CODE_A", "TEXT_ERROR_CODE_A"},
        {Option(EXEC_OPTION_ITEM_EQUIP, "With {0}: {1}", 1504, 0, 0, 8), withBow + "Critical chance 1.8%",
         withBow + "Critical chance 1.8%", withBow + "Critical chance 1.0%"},
        {Option(EXEC_OPTION_ITEM_EQUIP, "With {0}: {1}", 77, 0, 0, 8), withBow, withBow, withBow},
        {Option(EXEC_OPTION_ITEM_EQUIP, "{0", 1504, 0, 0), "TEXT_ERROR_CODE_A", "TEXT_ERROR_CODE_A",
         "TEXT_ERROR_CODE_A"},
        {Option(EXEC_OPTION_ITEM_EQUIP, "", 1506, 0, 0), "TEXT_ERROR_CODE_C", "TEXT_ERROR_CODE_C", "TEXT_ERROR_CODE_C"},
    };
    for (const auto& each : cases) {
        EXPECT_EQ(each.option.GetOptionString(4, false), each.line);
        EXPECT_EQ(each.option.GetOptionString(4, true), each.integerLine);
        EXPECT_EQ(each.option.GetOptionRangeString(), each.range);
    }
    const OptionGameData percent = Option(STR, "ATK", 30, 5, 1);
    // The raw value stays in tenths, 50, and only the text divides it.
    EXPECT_EQ(percent.GetOptionValueInt(4), 50);
    EXPECT_EQ(percent.GetValueString(4), "5.0%");
    // A lone bool is the integer flag, not a step: the value is that of step 0, 30 tenths or 3.
    EXPECT_EQ(percent.GetOptionString(true), "ATK 3");
    EXPECT_EQ(percent.GetOptionString(4, false, HexColor::Orange), "ATK [F60FF60F]5.0%[/c]");
}

TEST_F(OptionsTest, TimedOptionShowsTheTimeLeft) {
    // Without a held clock, time would pass between setting the limit and writing the text, and
    // exact cases such as one hour would drop to the next lower unit.
    Clock::Hold();
    OptionGameData option = Option(STR, "ATK", 1, 0, 0);
    option.timeLimitType = TimeLimit::FixedDate;
    // Days and hours are cut, so 23:59:59 shows 23 h, but minutes are cut and then raised by one:
    // 30 minutes show 31, and a single second still shows 1 instead of 0. A limit reached exactly
    // now has already expired.
    const std::pair<TimeSpan, std::string> cases[] = {
        {{2, 3, 0, 0}, "2 d left"}, {{23, 59, 59}, "23 h left"}, {{1, 0, 0}, "1 h left"}, {{0, 30, 0}, "31 min left"},
        {{0, 0, 1}, "1 min left"},  {{}, "Expired"},             {{-3, 0, 0, 0}, "Expired"},
    };
    for (const auto& [left, text] : cases) {
        option.timeLimitDate = DateTime::Now() + left;
        EXPECT_EQ(option.GetOptionString(false), "ATK 1 [f00ff00f](" + text + ")[/c]");
    }
    // The range text leaves the time limit out.
    EXPECT_EQ(option.GetOptionRangeString(), "ATK 1 ~ 1");
    option.optionType = WEAPON_DAMAGE;
    option.desc = "}";
    // The time left is still added after a failed weapon text, but not after the equip error
    // below. That error also appears despite the malformed "}", so it is decided before the
    // description is formatted.
    EXPECT_EQ(option.GetOptionString(false), "TEXT_ERROR_CODE_A [f00ff00f](Expired)[/c]");
    option.optionType = EXEC_OPTION_ITEM_EQUIP;
    option.optionDefaultValue = 1506;
    EXPECT_EQ(option.GetOptionString(false), "TEXT_ERROR_CODE_C");
}

// Socket texts show just rate times step: 500 * 2 = 1000 to 500 * 5 = 2500, with no trace of the
// default 99. Percentages are again in tenths, 5 * 5 = 25 giving 2.5%, and drop needless zeros.
TEST_F(OptionsTest, SocketRangesExcludeTheDefaultValue) {
    const struct {
        OptionGameData option;
        std::string range, one;
    } cases[] = {{Option(STR, "ATK", 99, 500, 0), "1000~2500", "2500"},
                 {Option(STR, "ATK", 99, 5, 1), "1~2.5%", "2.5%"},
                 {Option(STR, "ATK", 99, 2, 1), "0.4~1%", "1%"}};
    for (const auto& each : cases) {
        std::string name, range;
        each.option.GetOptionStr(2, 5, name, range);
        EXPECT_EQ(name, "ATK");
        EXPECT_EQ(range, each.range);
        each.option.GetOptionStr(5, name, range);
        EXPECT_EQ(range, each.one);
    }
}

TEST_F(OptionsTest, WorkersGetTheSamePlaceholdersAtTheSameTime) {
    // One list per thread, so the workers share nothing here but the manager.
    std::vector<const OptionGameData*> found[4];
    {
        // The latch holds the threads until the last one is ready, so that their first lookups
        // overlap. It is declared before the threads and so outlives them, and leaving the block
        // joins them before the lists are compared.
        std::latch start(std::ssize(found));
        std::vector<std::jthread> workers;
        for (auto& list : found)
            workers.emplace_back([&] {
                start.arrive_and_wait();
                for (int id = 1; id <= 20000; id++) list.push_back(manager->GetOptionData(id));
            });
    }
    // Compares pointers: every thread must have received the same record for an id, including ids
    // without a row.
    for (const auto& list : found) EXPECT_TRUE(list == found[0]);
    EXPECT_EQ(found[0][1500]->desc, "Attack");
    const OptionGameData* missing = found[0][76];
    EXPECT_EQ(missing->id, 77);
    // A placeholder for a missing row is marked as an error and still counts as a valid option, so
    // isError is what tells it apart. The one for id 0 is not valid.
    EXPECT_TRUE(missing->isError && missing->IsValidOption());
    EXPECT_FALSE(manager->GetOptionData(0)->IsValidOption());
}

TEST_F(OptionsTest, ReadingAgainFindsNewRowsAndKeepsOldOnesValid) {
    // Both pointers are taken before the table changes and must stay readable afterwards. The old
    // placeholder for 77 also stays a placeholder; only a new lookup finds the row that now has
    // that id.
    const OptionGameData *attack = manager->GetOptionData(1501), *missing = manager->GetOptionData(77);
    Change(manager, "UPDATE OptionData SET option_id = 77 WHERE option_id = 1502");
    EXPECT_EQ(manager->GetOptionData(77)->desc, "Defence");
    EXPECT_EQ(attack->desc, "Attack");
    EXPECT_TRUE(missing->isError);

    EXPECT_THROW(Change(manager, "UPDATE OptionData SET option_id = 1501 WHERE option_id = 77"), KeyError);
    // Setting the ids to rowid makes them unique, so the read can fail only because of the date
    // and not because of a repeated id.
    EXPECT_THROW(Change(manager, "UPDATE OptionData SET option_id = rowid, time_type = 1, time_date = 'soon'"),
                 ArgumentError);
}

TEST_F(OptionsTest, FixedRandomOptionRefersToAnotherGroup) {
    using enum E_FIXED_TYPE;
    // With a fix value of 1, the second number names another group instead of an option: group 2
    // gives FixedRandom, while group 4 and the missing group 77 give FixedSelect. The values 0 and
    // 2 both leave the row Random.
    const std::pair<ItemRandOptionData, E_FIXED_TYPE> cases[] = {
        {{9, 2, 1}, FixedRandom}, {{9, 4, 1}, FixedSelect}, {{9, 77, 1}, FixedSelect},
        {{9, 1, 0}, Random},      {{9, 1, 2}, Random},
    };
    for (const auto& [row, type] : cases) EXPECT_EQ(row.GetFixedType(), type) << row.option_id << " " << row.option_fix;
    const ItemRandOptionData fixed{9, 2, 1};
    EXPECT_EQ(fixed.GetAdditionalRandOptionList()[1].OptionData()->desc, "HP");
}

} // namespace
