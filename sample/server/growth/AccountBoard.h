#pragma once
#include "sample/server/account/Belongings.h"

/// The stat circles that an account has learned, and the points for learning more.
struct AccountBoard {
    static AccountBoard& Of(User& user);

    int honour = 0;
    std::array<int, 4> learned{}; // one bit per circle, from circle 1
    bool Has(int circle) const { return learned.at((circle - 1) / 32) >> ((circle - 1) & 31) & 1; }
    void Learn(int circle) { learned.at((circle - 1) / 32) |= static_cast<int>(1u << ((circle - 1) & 31)); }
};
