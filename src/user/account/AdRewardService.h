#pragma once
#include "engine/Promise.h"
#include "ground/data/tables/events/AdvertisementData.h"

enum class ClientText : int;
struct ResultCode;

/// The reward for watching an ad.
struct AdRewardResultArgs {
    virtual ~AdRewardResultArgs() = default;
    virtual std::string ToString() const; // for logs
    bool IsSuccess = true;
};
/// Why there was no reward.
struct AdRewardErrorArgs : AdRewardResultArgs {
    explicit AdRewardErrorArgs(const ResultCode* resultCode = nullptr) : resultCode(resultCode) { IsSuccess = false; }
    std::string ToString() const override;
    const ResultCode* resultCode; // null if the server didn't reply
    ClientText ErrorLangID{};     // 0: no message for the player
};
struct InventoryExpendArgs : AdRewardResultArgs {
    std::string ToString() const override;
    int16_t count = 0;
    int64_t nextExpRemainTimeMS = 0;
};
struct HotTimeArgs : AdRewardResultArgs {
    std::string ToString() const override;
    int hotTime = 0; // milliseconds
};

/// Rewards for watching ads: a window offers one, shows the ad, and requests the reward when its handler is called.
namespace AdRewardService {

struct Status {
    bool exists = false;  // the server knows this reward
    int64_t cooltime = 0; // milliseconds until the next ad
    int showCount = 0, dailyQuota = 0;
};

void RequestAdvertiseInfo(); // called when entering the game

bool IsActivated(); // whether this edition has ads
bool IsLoaded();
bool HasReward(AdRewardType rewardType);
Status GetStatus(AdRewardType rewardType);
bool RemainCoolTime(AdRewardType rewardType);
bool ExceedDailyQuota(AdRewardType rewardType);
/// Whether an ad can be shown for this reward now.
bool IsPossibleReward(AdRewardType rewardType);

/// Both handlers are called on the main thread, and can be empty. Each call of this function replaces both.
void SetEventHandler(std::function<void()> rewardHandler, std::function<void()> adLoadHandler);
bool Show(); // false if no ad could be shown
/// Adds the reward to the account, even if the window has been closed.
Promise<std::shared_ptr<AdRewardResultArgs>> RequestReward(AdRewardType rewardType);

} // namespace AdRewardService
