#pragma once
#include "sample/server/User.h"

/// The gifts for signing in daily: the attendance board, a one-week bonus, then seasons of the login calendar:
/// `user.account->Of<LoginRewards>()`. A season lasts two weeks from its first gift, independent of other events, so
/// that every player can finish it. After one week, the account can switch to the next season.
struct LoginRewards {
    static constexpr int16_t Board = 1;
    long long day = 0;     // of the latest gifts
    uint8_t attended = 0;  // days on the board
    bool isNew = true;     // until the first gift
    bool isPaused = false; // for tests that want no popups
    int bonusDays = 0;     // days rewarded so far
    int season = 0, seasonDays = 0;
    long long seasonBegan = 0; // the day of its first gift
};

/// Mails the gifts of a new day, and reports them in its message. Returns false if this was already done today.
bool GrantLoginRewards(User& user, GSObject& newDay);
/// Like GrantLoginRewards, but in a separate message after the reply. Called at sign-in, because the client forgets
/// such news when it reads the account, and at a join, for players who selected their hero around midnight.
void GreetNewDay(User& user);
/// Writes the start and end of the account's season into its event's record.
void PutSeasonTimes(User& user, GSObject& event);
