#pragma once
#include "sample/server/events/GoalEvents.h"

#include <numeric>

/// The events that run: `EventCalendar::Of(world)`. There is one of each kind, for two weeks, and then the next. The first
/// began three days before the world did.
struct EventCalendar {
    static std::vector<Record>& Of(World& world);
    static const GSObject* Find(World& world, E_GAME_EVENT_TYPE kind); // null if none runs
};

/// Kept in the world: where the pictures that need a whole address are, if any are served.
struct EventPictures {
    using OfThisRun = void;
    std::string address;
};

/// The box of an account: `user.account->Of<EventBox>()`.
struct EventBox {
    std::array<int16_t, 10> drawn{};
    int Total() const { return std::accumulate(drawn.begin(), drawn.end(), 0); }
};
