#pragma once
#include "game/quest/DailyMissionType.h"
#include "sample/server/User.h"

#include <array>

/// The account's missions of this server day.
struct DailyMissions {
    static constexpr int Claimed = -1;
    std::array<int, 5> counts{}; // by DailyMissionType; the first only says whether the reward for all is claimed

    static DailyMissions& Of(User& user);
    /// One more, up to the mission's goal. Gives what the client is to know: the count, or that it is claimed.
    int Count(DailyMissionType type);
    LASTS(counts, day)

private:
    long long day = 0;
};
