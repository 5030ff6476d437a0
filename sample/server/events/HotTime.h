#pragma once
#include "sample/server/User.h"

struct BasisType;

/// The hours in which monsters of the field give an account more.
struct HotTime {
    static HotTime& Of(User& user); // as it is today

    long long endsAt = 0, day = 0;
    bool isFree = true;
    uint8_t charges = 0; // paid today

    int Left(const World& world) const { return static_cast<int>(std::max(endsAt - world.Now(), 0LL)); }
    void Add(const World& world, int milliseconds) { endsAt = world.Now() + Left(world) + milliseconds; }
};

/// With what the hot time adds, if one runs.
int WithHotTime(User& user, int amount, const BasisType* rate);
