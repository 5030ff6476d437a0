#pragma once
#include "engine/Clock.h"
#include "engine/DateTime.h"

#include <cmath>
#include <cstdlib>

/// When a test plays that names no date, in UTC: `DATE="2027-12-31 14:50" ./test events`.
inline long long GivenDate() {
    const char* date = std::getenv("DATE");
    return date ? DateTime::Parse(date).ToUnixMilliseconds() : Clock::HeldDate;
}

/// The server's date by a phone whose clock is wrong by so many hours: `WRONG_BY=-26 ./test events`.
inline long long ServersDate(long long phones) {
    const char* hours = std::getenv("WRONG_BY");
    return phones - (hours ? std::llround(std::atof(hours) * 3'600'000) : 0);
}
