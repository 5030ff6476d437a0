#pragma once
#include <compare>
#include <cstdint>
#include <string>
#include <string_view>

/// A length of time in ticks of 100 ns.
class TimeSpan {
public:
    static constexpr int64_t PerMillisecond = 10'000, PerSecond = 10'000'000, PerMinute = 60 * PerSecond,
                             PerHour = 60 * PerMinute, PerDay = 24 * PerHour;

    constexpr TimeSpan() = default;
    explicit constexpr TimeSpan(int64_t ticks) : ticks(ticks) {}
    constexpr TimeSpan(int hours, int minutes, int seconds) : TimeSpan(0, hours, minutes, seconds) {}
    constexpr TimeSpan(int days, int hours, int minutes, int seconds, int milliseconds = 0)
        : ticks(days * PerDay + hours * PerHour + minutes * PerMinute + seconds * PerSecond +
                milliseconds * PerMillisecond) {}
    static TimeSpan FromMilliseconds(double value);
    static TimeSpan FromSeconds(double value);
    static TimeSpan FromMinutes(double value);
    static TimeSpan FromHours(double value);
    static TimeSpan FromDays(double value);

    constexpr int64_t Ticks() const { return ticks; }
    constexpr int Days() const { return static_cast<int>(ticks / PerDay); }
    constexpr int Hours() const { return static_cast<int>(ticks / PerHour % 24); }
    constexpr int Minutes() const { return static_cast<int>(ticks / PerMinute % 60); }
    constexpr int Seconds() const { return static_cast<int>(ticks / PerSecond % 60); }
    constexpr int Milliseconds() const { return static_cast<int>(ticks / PerMillisecond % 1000); }
    constexpr double TotalDays() const { return static_cast<double>(ticks) / PerDay; }
    constexpr double TotalHours() const { return static_cast<double>(ticks) / PerHour; }
    constexpr double TotalMinutes() const { return static_cast<double>(ticks) / PerMinute; }
    constexpr double TotalSeconds() const { return static_cast<double>(ticks) / PerSecond; }
    constexpr double TotalMilliseconds() const { return static_cast<double>(ticks) / PerMillisecond; }

    constexpr TimeSpan operator-() const { return TimeSpan(-ticks); }
    constexpr TimeSpan operator+(TimeSpan b) const { return TimeSpan(ticks + b.ticks); }
    constexpr TimeSpan operator-(TimeSpan b) const { return TimeSpan(ticks - b.ticks); }
    constexpr auto operator<=>(const TimeSpan&) const = default;

    /// "[-][days.]hh:mm:ss[.fffffff]", or a pattern of the letters d h m s f, such as "hh:mm:ss" (hours without full
    /// days).
    std::string ToString(std::string_view pattern = {}) const;

private:
    int64_t ticks = 0;
};

enum class DateTimeKind { Unspecified, Utc, Local };
enum class DayOfWeek { Sunday, Monday, Tuesday, Wednesday, Thursday, Friday, Saturday };
std::string_view EnumName(DayOfWeek day);

/// A point in time between the years 1 and 9999, in ticks of 100 ns since the year 1. Comparisons use only the ticks
/// and ignore whether a time is local or UTC. A result outside these years throws OutOfRangeError.
class DateTime {
public:
    constexpr DateTime() = default;
    explicit DateTime(int64_t ticks, DateTimeKind kind = DateTimeKind::Unspecified);
    DateTime(int year, int month, int day, int hour = 0, int minute = 0, int second = 0, int millisecond = 0,
             DateTimeKind kind = DateTimeKind::Unspecified);
    static DateTime MinValue() { return {}; }
    static DateTime MaxValue();

    static DateTime Now(); // local time of the device
    static DateTime UtcNow();
    static DateTime Today();
    static DateTime FromUnixMilliseconds(int64_t milliseconds); // since 1970-01-01, as UTC
    int64_t ToUnixMilliseconds() const;                         // treats the ticks as UTC

    /// Parses the usual formats: "2016-01-31 23:59:59", "2016/1/31", "1/31/2016 11:59 PM", "2016-01-31T23:59:59.5Z",
    /// "31 Jan 2016", "23:59" (today). A date with a time zone is converted to local time.
    static bool TryParse(std::string_view text, DateTime& result);
    static DateTime Parse(std::string_view text); // throws ArgumentError

    int64_t Ticks() const { return ticks; }
    DateTimeKind Kind() const { return kind; }
    int Year() const;
    int Month() const;
    int Day() const;
    int Hour() const { return TimeOfDay().Hours(); }
    int Minute() const { return TimeOfDay().Minutes(); }
    int Second() const { return TimeOfDay().Seconds(); }
    ::DayOfWeek DayOfWeek() const { return static_cast<::DayOfWeek>((ticks / TimeSpan::PerDay + 1) % 7); }
    DateTime Date() const { return DateTime(ticks - ticks % TimeSpan::PerDay, kind); }
    TimeSpan TimeOfDay() const { return TimeSpan(ticks % TimeSpan::PerDay); }

    DateTime AddMonths(int months) const; // if the new month is too short for the day, its last day
    DateTime AddDays(double days) const { return *this + TimeSpan::FromDays(days); }
    DateTime AddHours(double hours) const { return *this + TimeSpan::FromHours(hours); }
    DateTime AddMinutes(double minutes) const { return *this + TimeSpan::FromMinutes(minutes); }
    DateTime AddSeconds(double seconds) const { return *this + TimeSpan::FromSeconds(seconds); }
    DateTime AddMilliseconds(double milliseconds) const { return *this + TimeSpan::FromMilliseconds(milliseconds); }
    DateTime operator+(TimeSpan span) const;
    DateTime operator-(TimeSpan span) const { return *this + -span; }
    TimeSpan operator-(DateTime other) const { return TimeSpan(ticks - other.ticks); }
    bool operator==(const DateTime& b) const { return ticks == b.ticks; }
    auto operator<=>(const DateTime& b) const { return ticks <=> b.ticks; }

    DateTime ToLocalTime() const;     // treats any time that isn't local as UTC
    DateTime ToUniversalTime() const; // treats any time that isn't UTC as local

    static int DaysInMonth(int year, int month);
    static bool IsLeapYear(int year) { return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0); }

    /// "MM/dd/yyyy HH:mm:ss", or a pattern of the letters y M d H h m s f t z and 'quoted' text, such as "yyyy-MM-dd
    /// HH:mm".
    std::string ToString(std::string_view pattern = {}) const;

private:
    int64_t ticks = 0;
    DateTimeKind kind = DateTimeKind::Unspecified;
};
