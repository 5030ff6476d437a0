#pragma once
#include <string>
#include <vector>

/// Common to all stand-ins for external services: they record their calls, and tests can make them fail.
struct StandIn {
    enum class Mood { Works, Cancels, Fails, Hangs };
    Mood mood = Mood::Works;
    std::vector<std::string> calls;
};
