#pragma once
#include "engine/DateTime.h"

/// Server time stamps (counts since 1970-01-01 UTC), and how long it is until a moment. `multiplyTicks` is the stamp's
/// unit in ticks; `delay` is the server clock's lead in ticks. With `reverse`, times since a moment are asked for.
namespace Times {

inline constexpr int64_t Milliseconds = TimeSpan::PerMillisecond, Seconds = TimeSpan::PerSecond;

DateTime TranslateUTCToLocalTime(DateTime date);
DateTime TranslateUTCToLocalTime(int64_t millisecond);
/// What the player's own clock says when the server's, nine hours east of UTC, says that: he knows the days of his own.
DateTime OnDevice(DateTime serverTime);
DateTime TimeStampToDateTimeUtc(int64_t time, int64_t multiplyTicks = Milliseconds);
/// Ticks from now to the stamp.
int64_t TimeStampToDelay(int64_t toTimeStamp, int64_t multiplyTicks = Milliseconds);

// Whether the moment lies ahead (behind, with reverse), and by how much; zero if it doesn't.
bool DateTimeLeftUtcBool(DateTime to, int64_t delay = 0, bool reverse = false);
bool DateTimeLeftUtc(DateTime to, int64_t delay, TimeSpan& outTime, bool reverse = false);
/// Tells apart no less than 1000 units of the stamp: whole seconds for milliseconds.
bool TimeStampLeftUtc(int64_t toTimeStamp, int64_t delay, TimeSpan& outTime, bool reverse = false,
                      int64_t multiplyTicks = Milliseconds, int plusDay = 0);

// The same as a text. Every d, h, m, s and f of the format is replaced, wherever it stands: "dd" by two digits, "d" by
// as many as it takes.
bool DateTimeLeftUtcToString(DateTime to, int64_t delay, std::string& outText, bool reverse, std::string_view format);
bool TimeStampLeftUtcToString(int64_t to, int64_t delay, std::string& outText, bool reverse, std::string_view format,
                              int64_t multiplyTicks = Milliseconds, int plusDay = 0);

// Dates as texts, with YYYY, MM and M besides.
void DateTimeUtcToString(DateTime to, int64_t delay, std::string& outText, std::string_view format);
void TimeStampLocalToString(int64_t to, std::string& outText, std::string_view format); // from milliseconds

} // namespace Times
