#pragma once
#include "sample/server/events/ServerDay.h"

/// A daily number of entries that a character has.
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
