#pragma once
#include "engine/DateTime.h"

/// Converts server timestamps (counted from 1970-01-01 UTC), and calculates the time left until a moment.
/// `multiplyTicks` is the timestamp's unit in ticks; `delay` is how far the server's clock is ahead, in ticks. With
/// `reverse`, the time since a moment is calculated instead.
namespace Times {

inline constexpr int64_t Milliseconds = TimeSpan::PerMillisecond, Seconds = TimeSpan::PerSecond;

DateTime TranslateUTCToLocalTime(DateTime date);
DateTime TranslateUTCToLocalTime(int64_t millisecond);
/// Converts server time (UTC+9) to the device's local time, which is what players know.
DateTime OnDevice(DateTime serverTime);
DateTime TimeStampToDateTimeUtc(int64_t time, int64_t multiplyTicks = Milliseconds);
/// Ticks from now to the timestamp.
int64_t TimeStampToDelay(int64_t toTimeStamp, int64_t multiplyTicks = Milliseconds);

// Whether the moment is in the future (with reverse, in the past), and how far away it is; zero if it isn't.
bool DateTimeLeftUtcBool(DateTime to, int64_t delay = 0, bool reverse = false);
bool DateTimeLeftUtc(DateTime to, int64_t delay, TimeSpan& outTime, bool reverse = false);
/// Compares in steps of 1000 units of the timestamp: in whole seconds if it is in milliseconds.
bool TimeStampLeftUtc(int64_t toTimeStamp, int64_t delay, TimeSpan& outTime, bool reverse = false,
                      int64_t multiplyTicks = Milliseconds, int plusDay = 0);

// These return the result as text. They replace every d, h, m, s and f in the format, even inside words: "dd" by two
// digits, "d" by as many as needed.
bool DateTimeLeftUtcToString(DateTime to, int64_t delay, std::string& outText, bool reverse, std::string_view format);
bool TimeStampLeftUtcToString(int64_t to, int64_t delay, std::string& outText, bool reverse, std::string_view format,
                              int64_t multiplyTicks = Milliseconds, int plusDay = 0);

// Format dates. Here the format can also contain YYYY, YY, MM and M.
void DateTimeUtcToString(DateTime to, int64_t delay, std::string& outText, std::string_view format);
void TimeStampLocalToString(int64_t to, std::string& outText, std::string_view format); // from milliseconds

} // namespace Times
