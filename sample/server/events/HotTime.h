#pragma once
#include "sample/server/User.h"

struct BasisType;

/// The time during which an account gets higher rewards from monsters in the field.
struct HotTime {
    static HotTime& Of(User& user); // up to date for today

    long long endsAt = 0, day = 0;
    bool isFree = true;
    uint8_t charges = 0; // how many hot times were paid for today

    int Left(const World& world) const { return static_cast<int>(std::max(endsAt - world.Now(), 0LL)); }
    void Add(const World& world, int milliseconds) { endsAt = world.Now() + Left(world) + milliseconds; }
};

/// The amount, plus the bonus if a hot time is active.
int WithHotTime(User& user, int amount, const BasisType* rate);
