#pragma once
#include "sample/server/User.h"

/// Kept in the world: whether those who enter are told of its offers. ./play turns it on.
struct HotPackages {
    using OfThisRun = void;
    bool on = false;
    long long since = 0; // the server's midnight before the first one heard of them
};
void TellOfHotPackages(User& user, GSObject& join);
