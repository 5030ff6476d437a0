#pragma once
#include "ground/data/tables/items/GiftData.h"

#include <vector>

/// A reward for so many invited friends.
struct LineRewardData {
    enum ReceiveType { NotEnoughInviteCount = 0, NotEnoughRewardStep = 1, AlreadyReceive = 2, Possible = 3 };

    int inviteCount = 0, rewardStep = 0; // the first step is 0
    int rewardLimitLevel = 0;            // of the hero
    std::vector<GiftData> rewardList;
    int curInvitedCount = 0, curRewardStep = 0; // of the account

    ReceiveType GetReceiveType() const {
        if (curInvitedCount < inviteCount) return NotEnoughInviteCount;
        return curRewardStep < rewardStep   ? NotEnoughRewardStep
               : curRewardStep > rewardStep ? AlreadyReceive
                                            : Possible;
    }
};
