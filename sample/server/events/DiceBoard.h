#pragma once
#include "sample/server/User.h"

/// An account on the dice board, and how long it has played today.
struct DiceBoard {
    static DiceBoard& Of(User& user); // as it is today

    long long day = 0, connected = 0, since = 0; // milliseconds before, and the moment from which more are counted
    uint8_t freeUsed = 0, paidUsed = 0, pos = 0;
    int laps = 0;
    int next = 0; // what the next throw will show, for tests; 0: by chance

    int Seconds(const World& world) const;
    void Restart(const World& world);
};
