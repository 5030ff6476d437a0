#pragma once
#include "engine/DateTime.h"

#include <functional>

/// What is to happen to the own character when the server's clock reaches a time.
struct CharacterTimerJob {
    std::string key;
    DateTime dateTime;
    std::function<void()> action;
};
