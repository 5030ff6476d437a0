#pragma once
#include "game/events/AchieveDataManager.h"
#include "ground/data/tables/events/AchieveDatas.h"
#include "sample/server/events/Achievements.h"
#include "user/records/DCharAchieve.h"

#include <gtest/gtest.h>

/// What counts each achievement of the account, and how far that is; -1 for a claimed one.
inline std::map<int, std::pair<int, int>> AchievementCounts() {
    std::map<int, std::pair<int, int>> counts;
    for (const auto& each : AchieveDataManager::Instance()->UserAchievementList())
        counts[each->data->id] = {each->isRewarded() ? -1 : each->count(), each->data->count};
    return counts;
}

/// Client and server have counted alike what the player did: `OnServer(ExpectSameDeeds)`.
inline void ExpectSameDeeds(::User& user) {
    const auto counted = AchievementCounts();
    AchieveDataManager::Instance()->SetUserAchieveData(Achievements::Of(user).Record());
    EXPECT_EQ(AchievementCounts(), counted);
}
