#pragma once
#include "sample/server/User.h"

/// Kept in the world: whether players see these offers on entering. ./play sets it on each start.
struct HotPackages {
    bool on = false;
    long long since = 0; // midnight before the first player saw them
};
void TellOfHotPackages(User& user, GSObject& join);
