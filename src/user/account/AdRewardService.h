#pragma once
#include "engine/Promise.h"
#include "ground/data/tables/events/AdvertisementData.h"

enum class ClientText : int;
struct ResultCode;

/// What a watched ad gave.
struct AdRewardResultArgs {
    virtual ~AdRewardResultArgs() = default;
    virtual std::string ToString() const; // for logs
    bool IsSuccess = true;
};
/// Why it gave nothing.
struct AdRewardErrorArgs : AdRewardResultArgs {
    explicit AdRewardErrorArgs(const ResultCode* resultCode = nullptr) : resultCode(resultCode) { IsSuccess = false; }
    std::string ToString() const override;
    const ResultCode* resultCode; // null: the server didn't answer
    ClientText ErrorLangID{};     // 0: the player is told nothing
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

/// Rewards for watching ads: a window offers one, shows the ad, and asks for the reward when its handler is called.
namespace AdRewardService {

struct Status {
    bool exists = false;  // the server knows of such a reward
    int64_t cooltime = 0; // milliseconds until the next ad
    int showCount = 0, dailyQuota = 0;
};

void RequestAdvertiseInfo(); // on entering the game

bool IsActivated(); // this edition has ads
bool IsLoaded();
bool HasReward(AdRewardType rewardType);
Status GetStatus(AdRewardType rewardType);
bool RemainCoolTime(AdRewardType rewardType);
bool ExceedDailyQuota(AdRewardType rewardType);
/// All that has to hold for showing one now.
bool IsPossibleReward(AdRewardType rewardType);

/// Both run on the main thread; either may be empty. Each call replaces both.
void SetEventHandler(std::function<void()> rewardHandler, std::function<void()> adLoadHandler);
bool Show(); // whether it is being shown
/// Gives the reward to the account, whether or not its window is still there.
Promise<std::shared_ptr<AdRewardResultArgs>> RequestReward(AdRewardType rewardType);

} // namespace AdRewardService
