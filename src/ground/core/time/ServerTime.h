#pragma once
#include "engine/DateTime.h"

/// What the server's clock shows, nine hours east of UTC, whatever the zone; the device's own time until it is known.
/// What has its day, its season or its end there is compared with this.
DateTime ServerTime();

/// Milliseconds since 1970 UTC; none above 0 changes nothing.
void SetServerDayTime(int64_t serverTime, int8_t zoneOffset);
int8_t GetTimeZoneOffset(); // in hours
