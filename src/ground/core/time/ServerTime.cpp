#include "ground/core/time/ServerTime.h"

#include "engine/Clock.h"
#include "ground/core/PerHero.h"
#include "ground/data/texts/CommonUtilText.h"
#include "ground/net/NetworkManager.h"

namespace {
struct ServerClock {
    bool isInitServerTime = false;
    DateTime serverDayTime;
    double savedTime = 0; // the real time of that
    int8_t timeZoneOffset = 0;
};
PerAccount<ServerClock> serverClock; // the next one may play on another server
} // namespace

void SetServerDayTime(int64_t serverTime, int8_t zoneOffset) {
    if (serverTime <= 0) return;
    serverClock = {true, CommonUtil::LongToDateTime(serverTime), Clock::ExactRealTime(), zoneOffset};
}

DateTime ServerTime() {
    if (!serverClock->isInitServerTime) return DateTime::Now();
    const double latency = NetworkManager::Instance()->GetLatencyOfCurrentNode() / 1000.0;
    return serverClock->serverDayTime.AddSeconds(Clock::ExactRealTime() - serverClock->savedTime + latency);
}

int8_t GetTimeZoneOffset() { return serverClock->timeZoneOffset; }
