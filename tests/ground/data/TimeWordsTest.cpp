#include "ground/data/texts/TimeWords.h"

#include "ground/data/tables/constants/OptionValues.h"
#include "ground/data/tables/items/OptionType.h"
#include "ground/data/texts/LanguageDataManager.h"
#include "tests/support/ground/ChangedWorld.h"

class TimeWordsTest : public SampleWorld {};

TEST_F(TimeWordsTest, DurationShowsItsTwoLargestUnitsWithoutZeros) {
    const std::pair<TimeSpan, const char*> cases[] = {
        {{2, 3, 4, 5}, "2 d 3 h"}, {{1, 0, 30, 0}, "1 d"},       {{26, 0, 0}, "1 d 2 h"}, {{5, 0, 0}, "5 h"},
        {{0, 4, 59}, "4 min 59 s"}, {{0, 0, 59}, "59 s"},         {{}, "0 s"},             {{-1, 0, 0}, "0 s"},
        {TimeSpan(1), "1 s"},       {TimeSpan(TimeSpan::PerHour - 1), "1 h"},
    };
    for (const auto& [time, text] : cases) EXPECT_EQ(TimeWords::Lasting(time), text);
    EXPECT_EQ(TimeWords::Filled(262879, {0, 4, 0}), "4 min left");
}

TEST_F(TimeWordsTest, PeriodEndingAtMidnightLastsUntilThePreviousDay) {
    EXPECT_EQ(TimeWords::Date({2026, 3, 5}), "2026-03-05");
    EXPECT_EQ(TimeWords::Moment({2026, 3, 5, 18, 5}), "2026-03-05 18:05");
    EXPECT_EQ(TimeWords::Date(TimeWords::LastDay({2026, 3, 1})), "2026-02-28");
    EXPECT_EQ(TimeWords::Date(TimeWords::LastDay({2026, 3, 1, 12})), "2026-03-01");
}

/// Downloaded texts may use other placeholders.
struct CountedTextsTest : ChangedWorld {};
TEST_F(CountedTextsTest, TextCanCountInMinutes) {
    Change(OrvaneDataManager::languageDataManager,
           "UPDATE LanguageData SET language = '{minute}:{second}' WHERE id = 262861");
    EXPECT_EQ(TimeWords::FilledByMinutes(262861, {2, 0, 5}), "120:05");
    EXPECT_EQ(TimeWords::FilledByMinutes(262863, {2, 0, 0}), "Start the hot time now? It lasts 2 h.");
}

TEST_F(TimeWordsTest, ChancesAreTenthsOfAPercent) {
    EXPECT_EQ(Constants::GetOptionValueText(OptionType::CRTCAL_PER, 50), "5%");
    EXPECT_EQ(Constants::GetOptionValueText(OptionType::CRTCAL_DMG, 1505), "150.5%");
    EXPECT_EQ(Constants::GetOptionValueText(OptionType::BAS_ATK, 12000), "12,000");
}
