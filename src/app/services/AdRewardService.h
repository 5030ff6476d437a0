#pragma once
#include "engine/Pending.h"
#include "engine/Promise.h"
#include "ground/data/tables/events/AdvertisementData.h"

enum class ClientText : int;

/// What a watched ad gave.
struct AdRewardResultArgs {
    virtual ~AdRewardResultArgs() = default;
    bool IsSuccess = true;
};
/// Why it gave nothing.
struct AdRewardErrorArgs : AdRewardResultArgs {
    AdRewardErrorArgs() { IsSuccess = false; }
    ClientText ErrorLangID{}; // 0: the player is told nothing
};

/// Rewards for watching ads: a window offers one, shows the ad, and asks for the reward when its handler is called.
namespace AdRewardService {

struct Status {
    bool exists = false; // the server knows of such a reward
    int64_t cooltime = 0; // milliseconds until the next ad
    int showCount = 0, dailyQuota = 0;
};

inline void RequestAdvertiseInfo() { PENDING("rewarded ads"); } // on entering the game

inline bool IsActivated() { return PENDING("rewarded ads", false); } // this edition has ads
inline bool IsLoaded() { return PENDING("rewarded ads", false); }
inline bool HasReward(AdRewardType) { return PENDING("rewarded ads", false); }
inline Status GetStatus(AdRewardType) { return PENDING("rewarded ads", Status{}); }
inline bool RemainCoolTime(AdRewardType) { return PENDING("rewarded ads", false); }
inline bool ExceedDailyQuota(AdRewardType) { return PENDING("rewarded ads", false); }
/// All that has to hold for showing one now.
inline bool IsPossibleReward(AdRewardType) { return PENDING("rewarded ads", false); }

/// Both run on the main thread; either may be empty. Each call replaces both.
inline void SetEventHandler(std::function<void()> rewardHandler, std::function<void()> adLoadHandler) {
    PENDING("rewarded ads");
}
inline bool Show() { return PENDING("rewarded ads", false); } // whether it is being shown
inline Promise<std::shared_ptr<AdRewardResultArgs>> RequestReward(AdRewardType) {
    return PENDING("rewarded ads", Promise<std::shared_ptr<AdRewardResultArgs>>::Resolved(
                                       std::make_shared<AdRewardErrorArgs>()));
}

} // namespace AdRewardService
