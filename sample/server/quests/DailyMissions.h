#pragma once
#include "game/quest/DailyMissionType.h"
#include "sample/server/User.h"

#include <array>

/// An account's missions for the current day.
struct DailyMissions {
    static constexpr int Claimed = -1;
    std::array<int, 5> counts{}; // by DailyMissionType; the first one only says whether the reward for all was claimed

    static DailyMissions& Of(User& user);
    /// Adds one, up to the mission's goal. Returns the count, or Claimed, for the client.
    int Count(DailyMissionType type);
    SAVED_FIELDS(counts, day)

private:
    long long day = 0;
};
