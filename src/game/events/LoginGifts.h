#pragma once
#include "ground/core/PerHero.h"
#include "ground/net/RequestGuards.h"

struct DailyRewardEventData;

/// What the account has been given for signing in.
struct KnownLoginGifts {
    std::shared_ptr<DailyRewardEventData> loginBonusEvent; // null without one
    int curRewardedStep = 0;                               // the last that was given; so for the two below

    std::shared_ptr<DailyRewardEventData> curAllocationEventData, nextAllocationEventData;
    int curAllocationRewardedStep = 0, serverAllocationRewardedStep = 0;
    bool hasNextSeason = false;
};

/// The two events that give something for each day of signing in: a login bonus, and seasons that follow each other.
/// The callbacks run also without an answer; then there is nothing to show.
class LoginGifts : public OfAccount<KnownLoginGifts> {
public:
    void RequestLoginBonusEventInfo(std::function<void(bool exists)> renderDailyBonus);
    void RequestAllocationEventInfo(std::function<void()> renderAllocationEvent);
    bool IsValidNextAllocationEventSeason() const;

    // The day's first join marks what its windows have to show; asking takes the mark away.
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
    // Still to be shown, also after a lost connection.
    PerAccount<bool> isReceivecLoginBonus = false, isReceivedAllocationBonus = false;
};
