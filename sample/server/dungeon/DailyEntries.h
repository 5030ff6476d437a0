#pragma once
#include "sample/server/events/ServerDay.h"

/// A character's entries into a dungeon, limited per day.
struct DailyEntries {
    long long day = -1;
    int left = 0, bought = 0;

    void Renew(const World& world, int full) {
        if (std::exchange(day, ServerDay(world)) != ServerDay(world)) {
            left = full;
            bought = 0;
        }
    }
};
