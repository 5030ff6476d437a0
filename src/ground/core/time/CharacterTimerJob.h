#pragma once
#include "engine/DateTime.h"

#include <functional>

/// An action for the player's own character that runs when the server's clock reaches a given time.
struct CharacterTimerJob {
    std::string key;
    DateTime dateTime;
    std::function<void()> action;
};
