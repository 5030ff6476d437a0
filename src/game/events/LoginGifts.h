#pragma once
#include "ground/core/PerHero.h"
#include "ground/net/RequestGuards.h"

struct DailyRewardEventData;

/// The rewards that the account got for signing in.
struct KnownLoginGifts {
    std::shared_ptr<DailyRewardEventData> loginBonusEvent; // null if there is no such event
    int curRewardedStep = 0;                               // "...RewardedStep": the last step that was rewarded

    std::shared_ptr<DailyRewardEventData> curAllocationEventData, nextAllocationEventData;
    int curAllocationRewardedStep = 0, serverAllocationRewardedStep = 0;
    bool hasNextSeason = false;
};

/// Two events with a reward for each day of signing in: a login bonus, and consecutive seasons. The callbacks are
/// called even if there is no reply; then there is nothing to show.
class LoginGifts : public OfAccount<KnownLoginGifts> {
public:
    void RequestLoginBonusEventInfo(std::function<void(bool exists)> renderDailyBonus);
    void RequestAllocationEventInfo(std::function<void()> renderAllocationEvent);
    bool IsValidNextAllocationEventSeason() const;

    // The server's message for a new day marks the windows to show. Check… returns whether a window is marked, and
    // removes the mark.
    void MarkLoginBonusReward() { *isReceivecLoginBonus = true; }
    void MarkAllocEventReward() { *isReceivedAllocationBonus = true; }
    bool CheckLoginBonusReward() { return std::exchange(*isReceivecLoginBonus, false); }
    bool CheckAllocEventReward() { return std::exchange(*isReceivedAllocationBonus, false); }

protected:
    void ForgetLoginGifts() { static_cast<KnownLoginGifts&>(*this) = {}; }
    RequestGuards asking;

private:
    void TakeLoginBonus(const Record& reply);
    void TakeAllocation(const Record& reply);
    // The windows haven't been shown yet. Kept after a reconnect.
    PerAccount<bool> isReceivecLoginBonus = false, isReceivedAllocationBonus = false;
};
