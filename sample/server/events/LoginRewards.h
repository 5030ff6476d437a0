#pragma once
#include "sample/server/User.h"

/// The gifts for signing in daily: the attendance board, a one-week bonus, then seasons of the login calendar:
/// `user.account->Of<LoginRewards>()`. A season lasts two weeks from its first gift, independent of other events, so
/// that every player can finish it. After one week, the account can switch to the next season.
struct LoginRewards {
    static constexpr int16_t Board = 1;
    long long day = 0;     // the last day on which gifts were given
    uint8_t attended = 0;  // the day reached on the attendance board
    bool isNew = true;     // whether the account's first gift is still to come
    bool isPaused = false; // true in tests that want no popups
    int bonusDays = 0;     // how many days of the one-week bonus were rewarded
    int season = 0, seasonDays = 0;
    long long seasonBegan = 0; // the day of the season's first gift
};

/// Mails the gifts of a new day, and adds them to `newDay`, the message about that day. Returns false if there are
/// none, because they were already given today.
bool GrantLoginRewards(User& user, GSObject& newDay);
/// Like GrantLoginRewards, but sends a message of its own after the reply. Called when a client reads its account,
/// because it forgets earlier messages then, and at a join, for players who selected their hero around midnight.
void GreetNewDay(User& user);
/// Writes the start and end of the account's current season into `event`, the client's data about it.
void PutSeasonTimes(User& user, GSObject& event);
