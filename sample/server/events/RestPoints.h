#pragma once
#include "sample/server/User.h"

/// They grow by one a minute while the account is away.
struct RestPoints {
    static RestPoints& Of(User& user); // as they are today

    int16_t points = 0, takenToday = 0;
    long long day = 0, leftAt = 0;
};
