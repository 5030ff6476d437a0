#include "engine/DateTime.h"

#include "engine/Clock.h"
#include "engine/Errors.h"

#include <gtest/gtest.h>

namespace {

struct DateTimeTest : testing::Test {
    DateTimeTest() { Clock::Hold(1451700245678, 9 * 3600); } // 2016-01-02 02:04:05.678 UTC
    ~DateTimeTest() { Clock::BeginRun(); }
};

TEST_F(DateTimeTest, NowFollowsTheClockAndTheZone) {
    EXPECT_EQ(DateTime::UtcNow().ToString("yyyy-MM-dd HH:mm:ss.fff"), "2016-01-02 02:04:05.678");
    EXPECT_EQ(DateTime::Now().ToString(), "01/02/2016 11:04:05");
    EXPECT_EQ(DateTime::Now().ToUniversalTime(), DateTime::UtcNow());
    EXPECT_EQ(DateTime::Today(), DateTime(2016, 1, 2));
    EXPECT_EQ(DateTime::Now().ToString("o"), "2016-01-02T11:04:05.6780000+09:00");
    EXPECT_EQ(DateTime::UtcNow().ToUnixMilliseconds(), 1451700245678);
}

TEST(TimeZoneTest, PlayersTravelBetweenZonesWithSummerTime) {
    const struct {
        const char* zone;
        int january, july; // minutes ahead of UTC
    } places[] = {{"NST3:30NDT,M3.2.0,M11.1.0", -210, -150},       // St. John's
                  {"LHST-10:30LHDT-11,M10.1.0,M4.1.0", 660, 630}, // Lord Howe Island, with half an hour of summer time
                  {"<+0545>-5:45", 345, 345},                      // Kathmandu
                  {"UTC", 0, 0}};
    for (const auto& [zone, january, july] : places) {
        SCOPED_TRACE(zone);
        setenv("TZ", zone, 1);
        const auto ahead = [](DateTime utc) { return (utc.ToLocalTime() - utc).TotalMinutes(); };
        EXPECT_EQ(ahead(DateTime(2027, 1, 1)), january);
        EXPECT_EQ(ahead(DateTime(2027, 7, 1)), july);
        for (DateTime utc(2027, 1, 1); utc.Year() == 2027; utc = utc.AddMinutes(30)) {
            const DateTime local = utc.ToLocalTime();
            ASSERT_EQ(local.ToUniversalTime().ToLocalTime(), local) << utc.ToString();
        }
    }
    unsetenv("TZ");
}

TEST_F(DateTimeTest, CountsThroughTheCalendar) {
    EXPECT_EQ(DateTime(2016, 1, 31).AddMonths(1), DateTime(2016, 2, 29));
    EXPECT_EQ(DateTime(2016, 2, 29).AddMonths(-12), DateTime(2015, 2, 28));
    EXPECT_EQ(DateTime(2015, 12, 31, 23, 59, 59).AddSeconds(1.5), DateTime(2016, 1, 1, 0, 0, 0, 500));
    EXPECT_EQ((DateTime(2016, 3, 1) - DateTime(2016, 2, 1)).TotalDays(), 29);
    EXPECT_EQ(DateTime(2016, 2, 29).DayOfWeek(), DayOfWeek::Monday);
    EXPECT_EQ(DateTime::MaxValue().ToString(), "12/31/9999 23:59:59");
    EXPECT_EQ(DateTime().DayOfWeek(), DayOfWeek::Monday);
    EXPECT_THROW(DateTime::MaxValue().AddDays(1), OutOfRangeError);
    EXPECT_THROW(DateTime(2015, 2, 29), OutOfRangeError);
    EXPECT_THROW(TimeSpan::FromDays(NAN), OutOfRangeError);
}

TEST_F(DateTimeTest, ReadsTheUsualForms) {
    const std::pair<const char*, DateTime> cases[] = {
        {"2016-01-31 23:59:59", {2016, 1, 31, 23, 59, 59}}, {" 2016-1-5 ", {2016, 1, 5}},
        {"2016/01/31 0:00", {2016, 1, 31}},                 {"2016.01.31", {2016, 1, 31}},
        {"1/31/2016 11:59:58 PM", {2016, 1, 31, 23, 59, 58}}, {"1/31/2016 12:30 AM", {2016, 1, 31, 0, 30}},
        {"2016-01-31T10:00:00.5", {2016, 1, 31, 10, 0, 0, 500}}, {"2016-01-31T10:00:00Z", {2016, 1, 31, 19}},
        {"2016-01-31 10:00 +01:00", {2016, 1, 31, 18}},     {"Sun, 31 Jan 2016 10:00:00 GMT", {2016, 1, 31, 19}},
        {"January 31, 2016", {2016, 1, 31}},                {"23:59", {2016, 1, 2, 23, 59}},
        {"12/31", {2016, 12, 31}},
    };
    for (const auto& [text, expected] : cases) {
        DateTime read;
        EXPECT_TRUE(DateTime::TryParse(text, read)) << text;
        EXPECT_EQ(read, expected) << text << " read as " << read.ToString();
    }
    DateTime read;
    for (const char* text : {"", "0", "2016", "2016-02-30", "2016-01-01 24:00:00", "2016-13-01", "31/31/2016", "soon",
                             "2016-01-01 10:00 10:00", "2016-01-01 13:00 PM", "99999999999-1-1", "1-1-1-1", "Z"})
        EXPECT_FALSE(DateTime::TryParse(text, read)) << text;
    EXPECT_THROW(DateTime::Parse("soon"), ArgumentError);
}

TEST_F(DateTimeTest, Patterns) {
    const DateTime time(2016, 1, 2, 15, 4, 5);
    EXPECT_EQ(time.ToString("yyyy-MM-dd\nHH:mm:ss"), "2016-01-02\n15:04:05");
    EXPECT_EQ(time.ToString("yy.M.d h:m tt 'day' ddd MMMM"), "16.1.2 3:4 PM day Sat January");
    const TimeSpan span(1, 2, 3, 4);
    EXPECT_EQ(span.ToString(), "1.02:03:04");
    EXPECT_EQ(span.ToString("hh:mm:ss"), "02:03:04");
    EXPECT_EQ((-TimeSpan(0, 0, 1, 0, 500)).ToString(), "-00:01:00.5000000");
}

TEST_F(DateTimeTest, LineBreaksAreAllowedAndTooLongNumbersAreInvalid) {
    DateTime read;
    EXPECT_TRUE(DateTime::TryParse("2016-01-31 10:00\r\n", read));
    EXPECT_TRUE(DateTime::TryParse("2016-01-31 10:00:00.123456789012", read));
    for (const char* text : {"2016-01-31 99999999999:00", "2016-01-31 10:99999999999", "2016-01-31 10:00 +99999999999"})
        EXPECT_FALSE(DateTime::TryParse(text, read)) << text;
}

} // namespace
