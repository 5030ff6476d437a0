#pragma once
#include "engine/DateTime.h"
#include "engine/Signal.h"
#include "ground/core/Hook.h"

/// The server's time, always at UTC+9; until it is known, the device's own time. Compare dates from the server with
/// this, such as days, seasons and end times.
DateTime ServerTime();
/// How long the server's replies take, in milliseconds.
inline constinit Hook<float()> ServerLatency;

/// Raised at the end of each server day.
Signal<>& DayResetAction();

/// Takes milliseconds since 1970 UTC; ignores 0 and less.
void SetServerDayTime(int64_t serverTime, int8_t zoneOffset);
int8_t GetTimeZoneOffset(); // in hours

/// Converts the server's numbers to dates.
namespace CommonUtil {

DateTime LongToDateTime(int64_t milliseconds); // since 1970 UTC; the result is in UTC+9
DateTime LongToAddDateTime(DateTime t, int64_t milliseconds);
DateTime IntToDateTime(int seconds); // since 2012

} // namespace CommonUtil
