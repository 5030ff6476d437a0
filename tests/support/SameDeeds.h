#pragma once
#include "game/events/AchieveDataManager.h"
#include "ground/data/tables/events/AchieveDatas.h"
#include "sample/server/events/Achievements.h"
#include "user/records/DCharAchieve.h"

#include <gtest/gtest.h>

/// For each achievement of the account: the count so far (-1 if already claimed) and the count required.
inline std::map<int, std::pair<int, int>> AchievementCounts() {
    std::map<int, std::pair<int, int>> counts;
    for (const auto& each : AchieveDataManager::Instance()->UserAchievementList())
        counts[each->data->id] = {each->isRewarded() ? -1 : each->count(), each->data->count};
    return counts;
}

/// Checks that client and server have counted the same progress in achievements. Use `OnServer(ExpectSameDeeds)`.
inline void ExpectSameDeeds(::User& user) {
    const auto counted = AchievementCounts();
    AchieveDataManager::Instance()->SetUserAchieveData(Achievements::Of(user).Record());
    EXPECT_EQ(AchievementCounts(), counted);
}
