#pragma once
#include "sample/server/User.h"

/// An account's progress on the dice board, and how long it has played today since its last free throw.
struct DiceBoard {
    static DiceBoard& Of(User& user); // up to date for today

    long long day = 0, connected = 0, since = 0; // connected: milliseconds played before `since`
    uint8_t freeUsed = 0, paidUsed = 0, pos = 0;
    int laps = 0;
    int next = 0; // the next throw, for tests; 0: random

    int Seconds(const World& world) const;
    void Restart(const World& world);
};
