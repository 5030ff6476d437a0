#pragma once
#include "sample/server/World.h"

/// Each account has a code, which others can enter once.
struct Invitations {
    std::string code; // eight hexadecimal digits
    int invited = 0;  // who have entered it
    uint8_t stepsTaken = 0;
    bool hasEntered = false; // a code of another
    static Invitations& Of(Account& account);
};
