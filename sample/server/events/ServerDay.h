#pragma once
#include "sample/server/World.h"

/// The server numbers its days. They start at midnight in UTC+9.
inline constexpr long long DayLength = 24 * 3'600'000LL, ZoneShift = 9 * 3'600'000LL;
inline long long ServerDayAt(long long time) { return (time + ZoneShift) / DayLength; }
inline long long ServerDay(const World& world) { return ServerDayAt(world.Now()); }
inline long long DayStart(long long day) { return day * DayLength - ZoneShift; }
