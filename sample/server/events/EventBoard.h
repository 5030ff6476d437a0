#pragma once
#include "sample/server/events/GoalEvents.h"

#include <numeric>

/// The current events: `EventCalendar::Of(world)`. A round of events lasts two weeks, then the next round starts. When
/// a world is new, its first round has already been running for three days.
struct EventCalendar {
    static std::vector<Record>& Of(World& world);
    static const GSObject* Find(World& world, E_GAME_EVENT_TYPE kind); // null if there is none
};

/// Kept in the world: the address of the pictures that need a full URL; empty if they aren't served.
struct EventPictures {
    using NotSaved = void;
    std::string address;
};

/// What an account has already drawn from the event's prize box: `user.account->Of<EventBox>()`.
struct EventBox {
    std::array<int16_t, 10> drawn{};
    int Total() const { return std::accumulate(drawn.begin(), drawn.end(), 0); }
};
