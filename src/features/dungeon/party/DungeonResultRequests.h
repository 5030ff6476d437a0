#pragma once
#include "features/dungeon/party/DungeonMember.h"
#include "ground/ui/framework/manager/UICreateData.h"

// Requests for the result screens of a party dungeon. Each screen passes the results to the next.

struct Window_MultiDungeonResult : ScreenRequest {
    explicit Window_MultiDungeonResult(DungeonRewards rewardList);
    DungeonRewards rewardList;
};
struct Window_MultiDungeonResult_Ranking : UICreateData {
    explicit Window_MultiDungeonResult_Ranking(DungeonRewards rewardList) : rewardList(std::move(rewardList)) {}
    DungeonRewards rewardList;
};
struct Window_MultiDungeonResult_RewardSelect : UICreateData {
    explicit Window_MultiDungeonResult_RewardSelect(DungeonRewards rewardList) : rewardList(std::move(rewardList)) {}
    DungeonRewards rewardList; // sorted by rank
};
