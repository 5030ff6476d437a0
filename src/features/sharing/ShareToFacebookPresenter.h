#pragma once
#include "ground/data/tables/items/GiftData.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/Presenter.h"

/// Posts about the game, which the server rewards every now and then.
class ShareToFacebookPresenter : public Presenter {
public:
    void OnTryPostToFacebook();
    const std::vector<GiftData>& GetRewardInfo() const { return rewardList; }
    int64_t GetNextRewardTime() const { return nextRewardTime; } // in seconds, as last told; -1: not known

protected:
    void AddEvent() override {}
    void RemoveEvent() override {}
    void Initialize() override; // it shows once the server has answered, whatever it says

private:
    void RequestReward();
    void SetNextRewardTime(const Record& reply);
    std::vector<GiftData> rewardList;
    int64_t nextRewardTime = -1;
    RequestGuard guard;
};
