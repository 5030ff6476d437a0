#pragma once
#include "sample/server/User.h"

/// Kept in the world: whether players see advertised packages when they enter the game. ./play sets this on each start.
struct HotPackages {
    bool on = false;
    long long since = 0; // the start of the day on which a player first saw the packages
};
void TellOfHotPackages(User& user, GSObject& join);
