#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/Presenter.h"

/// Lets the player post about the game. The server gives a reward for it from time to time.
class ShareToFacebookPresenter : public Presenter {
public:
    void OnTryPostToFacebook();
    const std::vector<GiftData>& GetRewardInfo() const { return rewardList; }
    int64_t GetNextRewardTime() const { return nextRewardTime; } // in seconds, as of the last reply; -1 if unknown

protected:
    void AddEvent() override {}
    void RemoveEvent() override {}
    void Initialize() override; // the window appears once the server has replied, even with an error

private:
    void RequestReward();
    void SetNextRewardTime(const Record& reply);
    std::vector<GiftData> rewardList;
    int64_t nextRewardTime = -1;
    RequestGuard guard;
};
