#pragma once
#include "sample/server/User.h"

/// The gifts for signing in day after day: a bonus of a week, and seasons of an allocation, of which the account is in one
/// until it moves on to the next: `user.account->Of<LoginRewards>()`.
struct LoginRewards {
    int bonusDays = 0; // rewarded so far
    int season = 0, seasonDays = 0;
};

/// Mails the gifts of a new day, and tells of them in its message.
void GrantLoginRewards(User& user, GSObject& newDay);
