#pragma once
#include "sample/server/World.h"

/// Each account has a code, and can enter another account's code once.
struct Invitations {
    std::string code; // eight hexadecimal digits
    int invited = 0;  // accounts that have entered it
    uint8_t stepsTaken = 0;
    bool hasEntered = false; // someone else's code
    static Invitations& Of(Account& account);
};
