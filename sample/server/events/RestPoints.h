#pragma once
#include "sample/server/User.h"

/// An account's rest points, which grow by one per minute while it is offline.
struct RestPoints {
    static RestPoints& Of(User& user); // up to date for today

    int16_t points = 0, takenToday = 0;
    long long day = 0, leftAt = 0;
};
