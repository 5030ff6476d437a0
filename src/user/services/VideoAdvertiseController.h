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

/// What can be heard of an ad, on the main thread.
struct AdvertiseEvents {
    using Listener = std::function<void(AdReward::VideoAdError)>;
    Listener OnAdLoaded, OnAdFailedToLoad, OnAdOpening, OnAdStarted, OnAdClosed, OnAdRewarded, OnAdLeavingApplication,
        OnAdCompleted;
};

/// Gives up after so many failed loads in a row.
struct RetryStrategy {
    explicit RetryStrategy(int tryCount) : retryCount(tryCount) {}
    void Loaded() { failCount = 0; }
    bool FailedToLoad() { return ++failCount < retryCount; } // whether to load again
    int retryCount, failCount = 0;
};

/// Keeps one ad loaded, and shows it.
namespace VideoAdvertiseController {

/// May be called again: the new settings, listeners and strategy count from then on, and a new ad is loaded. Nothing
/// happens without an app id.
void Initialize(const AdSdkSettings& setting, AdvertiseEvents eventListeners, RetryStrategy failedStrategy);
void PreloadVideo();
bool IsLoaded();
AdReward::VideoAdError ShowVideo();

} // namespace VideoAdvertiseController
