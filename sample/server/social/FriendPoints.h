#pragma once

#include <cstdint>

class User;

/// An account's friend points, and what it can still do today: `FriendPoints::Of(user)`.
struct FriendPoints {
    int points = 0;
    uint8_t sendsLeft = 30, farewellsLeft = 3; // today
    long long day = 0;
    static FriendPoints& Of(User& user);
};
