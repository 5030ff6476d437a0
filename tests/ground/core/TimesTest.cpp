/*
 * Checks conversions between millisecond stamps, dates and time zones, the remaining time until a
 * moment, and the text made from it. The clock is held at a known moment with an offset of nine
 * hours, so the expected values can be worked out by hand. Two tests move the moment or the zone
 * themselves. A short test of signed angles follows at the end.
 */
#include "ground/core/time/Times.h"

#include "engine/Clock.h"
#include "ground/core/util/VectorCalc.h"

#include <gtest/gtest.h>

namespace {

constexpr int64_t SomeMoment = 1551967449'100; // 2019-03-07 14:04:09.1 UTC

class TimesTest : public testing::Test {
protected:
    TimesTest() { Clock::Hold(SomeMoment, 9 * 3600); }
    ~TimesTest() override { Clock::BeginRun(); }
    TimeSpan left;
    std::string text;
};

TEST_F(TimesTest, StampsAreDates) {
    EXPECT_EQ(Times::TimeStampToDateTimeUtc(0), DateTime(1970, 1, 1));
    EXPECT_EQ(Times::TimeStampToDateTimeUtc(1500), DateTime(1970, 1, 1, 0, 0, 1, 500));
    EXPECT_EQ(Times::TimeStampToDateTimeUtc(90, Times::Seconds), DateTime(1970, 1, 1, 0, 1, 30));
    EXPECT_EQ(Times::TranslateUTCToLocalTime(SomeMoment), DateTime(2019, 3, 7, 23, 4, 9, 100));
    EXPECT_EQ(Times::TranslateUTCToLocalTime(DateTime(2019, 3, 7, 20)), DateTime(2019, 3, 8, 5));
    // A moment in the past gives a negative delay, here 2 milliseconds in ticks.
    EXPECT_EQ(Times::TimeStampToDelay(SomeMoment - 2), -2 * TimeSpan::PerMillisecond);
}

TEST_F(TimesTest, DatesAreConvertedToThePlayersTimeZone) {
    const DateTime midnight(2019, 3, 8); // on the server
    EXPECT_EQ(Times::OnDevice(midnight), midnight);
    Clock::Hold(SomeMoment, -8 * 3600);
    // The server's midnight is at UTC+9, which is 15:00 UTC on the day before; eight hours less
    // gives 7:00.
    EXPECT_EQ(Times::OnDevice(midnight), DateTime(2019, 3, 7, 7));
    EXPECT_EQ(Times::OnDevice(DateTime()), DateTime()) << "an unset date stays unset";
}

TEST_F(TimesTest, TimestampsCompareInWholeSecondsAndDatesExactly) {
    // The moment ends in 9.1 seconds and the stamp in 9.5, which is the same whole second, so
    // nothing is left. As dates, the same two are 400 milliseconds apart.
    EXPECT_FALSE(Times::TimeStampLeftUtc(SomeMoment + 400, 0, left));
    EXPECT_EQ(left, TimeSpan());
    EXPECT_TRUE(Times::DateTimeLeftUtc(Times::TimeStampToDateTimeUtc(SomeMoment + 400), 0, left));
    EXPECT_EQ(left.Milliseconds(), 400);
    EXPECT_TRUE(Times::TimeStampLeftUtc(SomeMoment + 1400, 0, left));
    // Only the decision uses whole seconds; the span keeps its milliseconds.
    EXPECT_EQ(left.TotalMilliseconds(), 1400);
    EXPECT_TRUE(Times::TimeStampLeftUtc(SomeMoment, 0, left, false, Times::Milliseconds, 2));
    // The last argument adds whole days to the stamp.
    EXPECT_EQ(left.TotalDays(), 2);
    EXPECT_TRUE(Times::TimeStampLeftUtc(SomeMoment, 5 * TimeSpan::PerSecond, left, true)); // the server is ahead
    EXPECT_EQ(left.TotalSeconds(), 5);
    EXPECT_FALSE(Times::TimeStampLeftUtc(SomeMoment - 5000, 0, left));
    EXPECT_FALSE(Times::DateTimeLeftUtcBool(DateTime::UtcNow()));
    EXPECT_TRUE(Times::DateTimeLeftUtcBool(DateTime::UtcNow(), 1, true));
}

TEST_F(TimesTest, FormatsAreFilled) {
    // 1 day, 2 hours, 3 minutes, 4 seconds and 7 milliseconds from now.
    const int64_t later = SomeMoment + (((24 + 2) * 60 + 3) * 60 + 4) * 1000LL + 7;
    // Hours are those within the day, so without a d the day is lost: 26 hours show as 02. Letters
    // that aren't fields are copied, which turns day into 1ay.
    const std::pair<const char*, const char*> spans[] = {
        {"hh:mm:ss", "02:03:04"}, {"d:hh", "1:02"}, {"dd h m s f", "01 2 3 4 7"}, {"day ff", "1ay 7"}};
    for (const auto& [format, expected] : spans) {
        EXPECT_TRUE(Times::TimeStampLeftUtcToString(later, 0, text, false, format));
        EXPECT_EQ(text, expected);
    }
    EXPECT_FALSE(Times::DateTimeLeftUtcToString(DateTime(2000, 1, 1), 0, text, false, "hh:mm"));
    // The text is filled even when no time is left, with zeros.
    EXPECT_EQ(text, "00:00");
    Times::TimeStampLocalToString(SomeMoment, text, "YY.MM.dd h:mm:ss");
    EXPECT_EQ(text, "2019.03.07 23:04:09");
    Times::DateTimeUtcToString(DateTime(2019, 1, 31, 23), TimeSpan::PerHour, text, "YYYY/M/d hh");
    // One hour added to 23:00 on 31 January moves the day and the month as well.
    EXPECT_EQ(text, "2019/2/1 00");
}

TEST(VectorCalcTest, AnglesHaveASign) {
    EXPECT_FLOAT_EQ(VectorCalc::ContAngle({1, 0, 0}, {0, 0, 1}), -90);
    EXPECT_FLOAT_EQ(VectorCalc::ContAngle({1, 0, 0}, {0, 0, -1}), 90);
    // Lengths don't matter, and opposite directions give positive 180.
    EXPECT_FLOAT_EQ(VectorCalc::ContAngle({2, 0, 0}, {-1, 0, 0}), 180);
    EXPECT_EQ(VectorCalc::AngleDir({1, 0, 0}, {0, 1, 0}, {0, 0, 1}), 1);
}

} // namespace
