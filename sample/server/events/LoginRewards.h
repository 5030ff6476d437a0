#pragma once
#include "sample/server/User.h"

/// The gifts for signing in day after day: those of the attendance board, a bonus of a week, and then seasons of an
/// allocation: `user.account->Of<LoginRewards>()`. A season lasts for two weeks from its first gift, whatever other
/// events do, so that whoever has begun it can finish it. After one week the account may move on to the next.
struct LoginRewards {
    static constexpr int16_t Board = 1;
    long long day = 0;     // of the last gifts
    uint8_t attended = 0;  // days of the board
    bool isNew = true;     // until the first gift
    bool isPaused = false; // for tests that want to meet no window
    int bonusDays = 0;     // rewarded so far
    int season = 0, seasonDays = 0;
    long long seasonBegan = 0; // the day of its first gift
};

/// Mails the gifts of a new day, and tells of them in its message. False if it has been done today.
bool GrantLoginRewards(User& user, GSObject& newDay);
/// The same in a message of its own, after the reply. A sign-in does it, for the client forgets such news when it reads
/// the account; else a join, for whoever chose his hero meanwhile.
void GreetNewDay(User& user);
/// When the account's season begins and ends, into the record of its event.
void PutSeasonTimes(User& user, GSObject& event);
