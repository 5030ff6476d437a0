#pragma once
#include "engine/Clock.h"

#include <functional>
#include <limits>

/// How long a notification may wait, and whether it is still true. If not, it is dropped instead of being shown late.
///     NotificationInfo info{type, id, seconds, text};
///     info.worth = {10, [=] { return quest->Count() == count; }};
class NewsWorth {
public:
    static constexpr float Forever = std::numeric_limits<float>::infinity();
    // seconds that it takes to read a notification: once visible this long, it isn't shown again after being covered
    static constexpr float ReadIn = 2;

    NewsWorth(float seconds = Forever, std::function<bool()> isTrue = {})
        : until(Clock::RealTime() + seconds), isTrue(std::move(isTrue)) {}
    bool IsTrue() const { return !isTrue || isTrue(); }
    bool IsWorthTelling() const { return Clock::RealTime() < until && IsTrue(); }

private:
    double until;
    std::function<bool()> isTrue;
};
