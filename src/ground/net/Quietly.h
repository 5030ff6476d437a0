#pragma once
#include "engine/PerRun.h"

/// While one of these exists, requests don't block the player's input, and neither do requests that their replies lead
/// to. Use it for requests that the player didn't make, such as after news of others: they may be fighting.
class Quietly {
public:
    Quietly() { ++*count; }
    ~Quietly() { --*count; }
    Quietly(const Quietly&) = delete;
    Quietly& operator=(const Quietly&) = delete;
    static bool IsOn() { return count > 0; }

private:
    static inline PerRun<int> count;
};
