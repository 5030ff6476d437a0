#pragma once
#include "features/sharing/LineRewardData.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/Presenter.h"

/// Friends enter this account's code, and each number of them brings a reward. One friend's code can be entered here.
class ShareToLinePresenter : public Presenter {
public:
    void SendLineFriendCodeReward(uint8_t rewardStep); // the first step is 1
    void SendSendInviteCode(const std::string& inputCode);
    void SendShareToLine();

    const std::string& GetInvitationCode() const { return inviteCode; } // empty until it is known
    int GetInvitedCount() const { return invitedCount; }
    int GetMaxInviteCount() const { return maxInviteCount; }
    const std::vector<GiftData>& GetSendReward() const { return sendRewardList; }
    const std::vector<LineRewardData>& GetInvitedRewardList() const { return invitedRewardList; }
    int GetInviteLimiteLevel() const { return rewardLimitLevel; }
    bool GetCanSendInviteCode() const { return canSendInviteCode; }

protected:
    void AddEvent() override {}
    void RemoveEvent() override {}
    void Initialize() override; // it shows once the server has answered, whatever it says

private:
    void SetProgress(int invited, int steps);
    int invitedCount = 0, rewardStep = 0, maxInviteCount = 0, rewardLimitLevel = 0;
    std::string inviteCode;
    bool canSendInviteCode = false;
    std::vector<GiftData> sendRewardList;
    std::vector<LineRewardData> invitedRewardList;
    RequestGuard guard;
};
