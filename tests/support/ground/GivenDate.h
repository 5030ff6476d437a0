#pragma once
#include "engine/Clock.h"
#include "engine/DateTime.h"

#include <cmath>
#include <cstdlib>

/// The date (UTC) of tests that don't set one: `DATE="2027-12-31 14:50" ./test events`.
inline long long GivenDate() {
    const char* date = std::getenv("DATE");
    return date ? DateTime::Parse(date).ToUnixMilliseconds() : Clock::HeldDate;
}

/// The phone's time zone, in seconds ahead of UTC: `ZONE=-3.5 ./test events`.
inline int GivenZone() {
    const char* hours = std::getenv("ZONE");
    return hours ? static_cast<int>(std::lround(std::atof(hours) * 3600)) : 0;
}

/// The server's time when the phone's clock is wrong by some hours: `WRONG_BY=-26 ./test events`.
inline long long ServersDate(long long phones) {
    const char* hours = std::getenv("WRONG_BY");
    return phones - (hours ? std::llround(std::atof(hours) * 3'600'000) : 0);
}
