#pragma once
#include "sample/server/User.h"

/// Kept in the world: whether those who enter are told of its offers. ./play says so with each start.
struct HotPackages {
    bool on = false;
    long long since = 0; // the server's midnight before the first one heard of them
};
void TellOfHotPackages(User& user, GSObject& join);
