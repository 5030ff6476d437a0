#pragma once
#include "features/sharing/LineRewardData.h"
#include "ground/net/RequestGuard.h"
#include "ground/ui/framework/windows/Presenter.h"

/// Shows this account's invitation code, with rewards for each number of friends who enter it. The player can also
/// enter one friend's code.
class ShareToLinePresenter : public Presenter {
public:
    void SendLineFriendCodeReward(uint8_t rewardStep); // rewardStep starts at 1
    void SendSendInviteCode(const std::string& inputCode);
    void SendShareToLine();

    const std::string& GetInvitationCode() const { return inviteCode; } // empty until the server has replied
    int GetInvitedCount() const { return invitedCount; }
    int GetMaxInviteCount() const { return maxInviteCount; }
    const std::vector<GiftData>& GetSendReward() const { return sendRewardList; }
    const std::vector<LineRewardData>& GetInvitedRewardList() const { return invitedRewardList; }
    int GetInviteLimiteLevel() const { return rewardLimitLevel; }
    bool GetCanSendInviteCode() const { return canSendInviteCode; }

protected:
    void AddEvent() override {}
    void RemoveEvent() override {}
    void Initialize() override; // the window appears once the server has replied, even with an error

private:
    void SetProgress(int invited, int steps);
    int invitedCount = 0, rewardStep = 0, maxInviteCount = 0, rewardLimitLevel = 0;
    std::string inviteCode;
    bool canSendInviteCode = false;
    std::vector<GiftData> sendRewardList;
    std::vector<LineRewardData> invitedRewardList;
    RequestGuard guard;
};
