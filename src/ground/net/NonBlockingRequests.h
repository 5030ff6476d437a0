#pragma once
#include "engine/PerRun.h"

/// While one of these exists, requests don't block the player's input, and neither do requests that their replies lead
/// to. Use it for requests that the player didn't trigger, so that they don't interrupt a fight.
class NonBlockingRequests {
public:
    NonBlockingRequests() { ++*count; }
    ~NonBlockingRequests() { --*count; }
    NonBlockingRequests(const NonBlockingRequests&) = delete;
    NonBlockingRequests& operator=(const NonBlockingRequests&) = delete;
    static bool IsOn() { return count > 0; }

private:
    static inline PerRun<int> count;
};
