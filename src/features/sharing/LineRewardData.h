#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <vector>

/// The reward for inviting a certain number of friends.
struct LineRewardData {
    enum ReceiveType { NotEnoughInviteCount = 0, NotEnoughRewardStep = 1, AlreadyReceive = 2, Possible = 3 };

    int inviteCount = 0, rewardStep = 0; // rewardStep starts at 0
    int rewardLimitLevel = 0;            // level that the hero needs
    std::vector<GiftData> rewardList;
    int curInvitedCount = 0, curRewardStep = 0; // the account's progress

    ReceiveType GetReceiveType() const {
        if (curInvitedCount < inviteCount) return NotEnoughInviteCount;
        return curRewardStep < rewardStep   ? NotEnoughRewardStep
               : curRewardStep > rewardStep ? AlreadyReceive
                                            : Possible;
    }
};
