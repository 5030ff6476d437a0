#pragma once
#include "sample/server/World.h"

/// When the tower is open. Each season is followed by a day's break, after which all records start over.
struct TowerSeason {
    static constexpr int id = 10; // the first digits of `floor_seq` in InfiniteTowerData
    static constexpr long long day = 24 * 3'600'000LL, length = 14 * day, rest = day;

    int number = 0;
    long long endsAt = 0;
    bool isLast = false;

    /// The current or last season. If a new one is due, it starts with this call.
    static TowerSeason& Of(World& world) {
        TowerSeason& season = world.Of<TowerSeason>();
        const bool isNextDue = season.number == 0 || (!season.isLast && world.Now() >= season.NextAt());
        if (isNextDue) season = {season.number + 1, world.Now() + length};
        return season;
    }
    static bool IsOn(World& world) { return world.Now() < Of(world).endsAt; }
    long long NextAt() const { return endsAt + rest; }
};
