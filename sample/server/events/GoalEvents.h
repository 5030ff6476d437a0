#pragma once
#include "game/events/E_GAME_EVENT_TYPE.h"
#include "sample/server/User.h"

/// The player's way through one season of goals, each a row of its group of achievements.
struct GoalSeason {
    int season = 0, next = 0; // the goal to be claimed; -1: none is left
    int reached = 0;
};
struct GoalSeasons {
    std::vector<GoalSeason> all;
    static GoalSeasons& Of(User& user); // with those that have begun meanwhile
};
void CountGoals(User& user, int content, int times);

/// What an account has charged and spent for the events that ask for it: `user.account->Of<EventScores>()`.
struct EventScore {
    int reached = 0;
    uint32_t claimed = 0; // a bit for each step
};
using EventScores = std::map<E_GAME_EVENT_TYPE, EventScore>;
