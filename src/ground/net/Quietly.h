#pragma once
#include "engine/PerRun.h"

/// Lives while news of others lead to requests that the player hasn't asked for. They don't turn his input off, nor do
/// those that their answers lead to: he may be fighting.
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
