#pragma once
#include "sample/server/User.h"

/// Kept in the world: whether those who enter are told of its offers. ./play turns it on.
struct HotPackages {
    bool on = false;
};
void TellOfHotPackages(User& user, GSObject& join);
