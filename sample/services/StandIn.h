#pragma once
#include <string>
#include <vector>

/// What all stand-ins for outside services have: they note what they are asked, and tests make them fail.
struct StandIn {
    enum class Mood { Works, Cancels, Fails, Hangs };
    Mood mood = Mood::Works;
    std::vector<std::string> calls;
};
