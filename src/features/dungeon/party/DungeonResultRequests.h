#pragma once
#include "features/dungeon/party/DungeonMember.h"
#include "ground/ui/framework/manager/UICreateData.h"

// What the screens of a finished party dungeon are opened with: each hands the results on to the next.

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
    DungeonRewards rewardList; // by rank
};
