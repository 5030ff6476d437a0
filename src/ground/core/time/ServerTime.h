#pragma once
#include "engine/DateTime.h"
#include "engine/Signal.h"
#include "ground/core/FromAbove.h"

/// What the server's clock shows, nine hours east of UTC, whatever the zone; the device's own time until it is known.
/// What has its day, its season or its end there is compared with this.
DateTime ServerTime();
/// The milliseconds that its answers take.
inline constinit FromAbove<float()> ServerLatency;

/// At the end of each of the server's days.
Signal<>& DayResetAction();

/// Milliseconds since 1970 UTC; none above 0 changes nothing.
void SetServerDayTime(int64_t serverTime, int8_t zoneOffset);
int8_t GetTimeZoneOffset(); // in hours

/// Dates from the server's numbers.
namespace CommonUtil {

DateTime LongToDateTime(int64_t milliseconds); // since 1970 UTC, as the time nine hours east of it
DateTime LongToAddDateTime(DateTime t, int64_t milliseconds);
DateTime IntToDateTime(int seconds); // since 2012

} // namespace CommonUtil
