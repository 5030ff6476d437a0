#pragma once
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "sample/server/User.h"

/// The player's progress in one season of goals. Each goal is a row in the season's group of achievements.
struct GoalSeason {
    int season = 0, next = 0; // next: the goal to claim; -1: none left
    int reached = 0;
};
struct GoalSeasons {
    std::vector<GoalSeason> all;
    static GoalSeasons& Of(User& user); // includes seasons that have started since the last call
};
void CountGoals(User& user, int content, int times);

/// How much an account has bought or spent, for the events that count it: `user.account->Of<EventScores>()`.
struct EventScore {
    int reached = 0;
    uint32_t claimed = 0; // one bit per step
};
using EventScores = std::map<E_GAME_EVENT_TYPE, EventScore>;
