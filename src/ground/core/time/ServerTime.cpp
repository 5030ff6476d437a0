#include "ground/core/time/ServerTime.h"

#include "engine/Clock.h"
#include "ground/core/PerHero.h"

namespace {
struct ServerClock {
    bool isInitServerTime = false;
    DateTime serverDayTime;
    double savedTime = 0; // the real time when it was set
    int8_t timeZoneOffset = 0;
};
PerAccount<ServerClock> serverClock; // the next account may play on another server
} // namespace

void SetServerDayTime(int64_t serverTime, int8_t zoneOffset) {
    if (serverTime <= 0) return;
    serverClock = {true, CommonUtil::LongToDateTime(serverTime), Clock::RealTime(), zoneOffset};
}

DateTime ServerTime() {
    if (!serverClock->isInitServerTime) return DateTime::Now();
    const double latency = ServerLatency() / 1000.0;
    return serverClock->serverDayTime.AddSeconds(Clock::RealTime() - serverClock->savedTime + latency);
}

int8_t GetTimeZoneOffset() { return serverClock->timeZoneOffset; }

static PerRun<Signal<>> dayReset;
Signal<>& DayResetAction() { return *dayReset; }

DateTime CommonUtil::LongToDateTime(int64_t milliseconds) {
    return LongToAddDateTime(DateTime(1970, 1, 1, 9), milliseconds);
}
DateTime CommonUtil::LongToAddDateTime(DateTime t, int64_t milliseconds) {
    return t.AddMilliseconds(static_cast<double>(milliseconds));
}
DateTime CommonUtil::IntToDateTime(int seconds) { return DateTime(2012, 1, 1).AddSeconds(seconds); }
