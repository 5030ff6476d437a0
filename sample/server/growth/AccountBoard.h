#pragma once
#include "sample/server/account/Belongings.h"

enum class OptionType : int;

/// The stat circles that an account has learned, and the points to learn more.
struct AccountBoard {
    static AccountBoard& Of(User& user); // known to all of its characters from then on

    int honour = 0;
    std::array<int, 4> learned{}; // circle 1 is the first bit
    bool Has(int circle) const { return learned.at((circle - 1) / 32) >> ((circle - 1) & 31) & 1; }
    void Learn(int circle) { learned.at((circle - 1) / 32) |= static_cast<int>(1u << ((circle - 1) & 31)); }
};

/// What the account's board and its own health add to a character's stat.
int BonusOf(const OwnedCharacter& character, OptionType stat);
