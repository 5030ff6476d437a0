#pragma once
#include "user/services/AdSdkSettingConfig.h"

#include <functional>

namespace AdReward {
enum class VideoAdError : int {
    None = 0,
    NotInitilized = 1,
    NotYetLoaded = 2,
    FailToLoad = 3,
    UserCancled = 4,
    AlreadyShowRequested = 5,
    Error = 1024,
};
}

/// Events of an ad, fired on the main thread.
struct AdvertiseEvents {
    using Listener = std::function<void(AdReward::VideoAdError)>;
    Listener OnAdLoaded, OnAdFailedToLoad, OnAdOpening, OnAdStarted, OnAdClosed, OnAdRewarded, OnAdLeavingApplication,
        OnAdCompleted;
};

/// Gives up after several failed loads in a row.
struct RetryStrategy {
    explicit RetryStrategy(int tryCount) : retryCount(tryCount) {}
    void Loaded() { failCount = 0; }
    bool FailedToLoad() { return ++failCount < retryCount; } // returns whether to try again
    int retryCount, failCount = 0;
};

/// Keeps one ad loaded and shows it on request.
namespace VideoAdvertiseController {

/// Can be called again: the new settings, listeners and strategy apply from then on, and a new ad is loaded.
/// Without an app id, this turns ads off.
void Initialize(const AdSdkSettings& setting, AdvertiseEvents eventListeners, RetryStrategy failedStrategy);
void PreloadVideo();
bool IsLoaded();
AdReward::VideoAdError ShowVideo();

} // namespace VideoAdvertiseController
