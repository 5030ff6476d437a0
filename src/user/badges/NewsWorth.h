#pragma once
#include "engine/Clock.h"

#include <functional>
#include <limits>

/// How long a piece of news may wait, and what makes it untrue: then it is dropped, and never shown late.
///     NotificationInfo info{type, id, seconds, text};
///     info.worth = {10, [=] { return quest->Count() == count; }};
class NewsWorth {
public:
    static constexpr float Forever = std::numeric_limits<float>::infinity();
    static constexpr float ReadIn = 2; // seconds; what was seen for so long doesn't come back once something covers it

    NewsWorth(float seconds = Forever, std::function<bool()> isTrue = {})
        : until(Clock::RealTime() + seconds), isTrue(std::move(isTrue)) {}
    bool IsTrue() const { return !isTrue || isTrue(); }
    bool IsWorthTelling() const { return Clock::RealTime() < until && IsTrue(); }

private:
    double until;
    std::function<bool()> isTrue;
};
