/*
 * Requests rewarded videos one after another and passes their events to the game's listeners.
 * Initialize stores everything in adState, starts the service and asks for the first ad. Events
 * can arrive on any thread, so they are posted to the engine and reach Handle from there. Handle
 * informs the listener, then requests the next ad after a closed one or, within the retry limit,
 * after a failed load.
 */
#include "user/services/VideoAdvertiseController.h"

#include "engine/Engine.h"
#include "ground/core/Debugs.h"
#include "user/services/AdSdkSettingSelector.h"
#include "user/services/VideoAdService.h"

using AdReward::VideoAdError;
using Event = VideoAdService::Event;

namespace {

struct AdState {
    AdSdkSettings setting;
    AdvertiseEvents eventListeners;
    // With a limit of 0, the first failure already ends the retries, as 1 < 0 is false.
    RetryStrategy failedStrategy{0};
    // Set once the service has accepted the app id; loading and showing depend on it.
    bool initialized = false;
};
PerRun<AdState> adState;

struct PlaceRow {
    Event event;
    const char* name;
    AdvertiseEvents::Listener AdvertiseEvents::*listener;
};
// Every Event needs a row, because Handle uses the result of its search without a check for the
// end.
constexpr PlaceRow placeRows[] = {
    {Event::Loaded, "Loaded", &AdvertiseEvents::OnAdLoaded},
    {Event::FailedToLoad, "FailedToLoad", &AdvertiseEvents::OnAdFailedToLoad},
    {Event::Opening, "Opened", &AdvertiseEvents::OnAdOpening},
    {Event::Started, "Started", &AdvertiseEvents::OnAdStarted},
    {Event::Closed, "Closed", &AdvertiseEvents::OnAdClosed},
    {Event::Rewarded, "Rewarded", &AdvertiseEvents::OnAdRewarded},
    {Event::LeavingApplication, "LeftApplication", &AdvertiseEvents::OnAdLeavingApplication},
    {Event::Completed, "Completed", &AdvertiseEvents::OnAdCompleted},
};

void Handle(Event event, const std::string& text) {
    const PlaceRow& row = *std::ranges::find(placeRows, event, &PlaceRow::event);
    Debugs::LogFormat("HandleRewardBasedVideo{0}: event({1})", row.name, text);
    const auto listener = adState->eventListeners.*row.listener; // copied, as it may replace the listeners
    if (listener) listener(event == Event::FailedToLoad ? VideoAdError::FailToLoad : VideoAdError::None);
    // The listener has already run. If it called Initialize, the new strategy is the one that
    // counts from here on.
    if (event == Event::Loaded) adState->failedStrategy.Loaded();
    // FailedToLoad() also counts, so it is evaluated only for failed loads. With a limit of 3, the
    // first and second failure in a row load again, and the third doesn't.
    const bool loadsAgain =
        event == Event::Closed || (event == Event::FailedToLoad && adState->failedStrategy.FailedToLoad());
    if (loadsAgain) VideoAdvertiseController::PreloadVideo();
}

VideoAdService::Request CreateAdRequest() {
    const AdSdkSettings& setting = adState->setting;
    VideoAdService::Request request{.unitId = setting.AdMob.UnitId};
    if (setting.IsTest || AdSdkSettingSelector::IsQAMode()) {
        request.testDevice = AdSdkSettingSelector::GetTestDeviceId();
        Debugs::LogWarning("AdMob add test device(" + request.testDevice + ").");
    }
    // Without a user id the optional stays unset, and the request carries nothing for this
    // network.
    if (!setting.Vungle.UserId.empty())
        request.vungle = {.sound = false, .userId = setting.Vungle.UserId, .placements = setting.Vungle.Placements};
    if (!setting.AdColony.UserId.empty())
        request.adColony = {.userId = setting.AdColony.UserId,
                            .zoneId = setting.AdColony.ZoneId,
                            .prePopup = false,
                            .postPopup = false,
                            .testMode = setting.IsTest,
                            .gdprConsent = setting.AdColony.GDPRConsent};
    return request;
}

} // namespace

void VideoAdvertiseController::Initialize(const AdSdkSettings& setting, AdvertiseEvents eventListeners,
                                          RetryStrategy failedStrategy) {
    Debugs::LogFormat("Initialize: setting({0})", setting.AdMob.AppId);
    // Only the flag changes. The old listeners stay, so an ad that is still open can report its
    // end, but PreloadVideo then requests no other.
    if (setting.AdMob.AppId.empty()) {
        adState->initialized = false;
        return;
    }
    adState->setting = setting;
    adState->eventListeners = std::move(eventListeners);
    adState->failedStrategy = failedStrategy;
    VideoAdService& service = VideoAdService::Instance();
    // Skipped after a success, while a failed start is tried again at the next call.
    if (!adState->initialized) adState->initialized = service.Initialize(setting.AdMob.AppId);
    // Set before the first load so that its events find a listener. The text is copied, as the
    // posted call runs after this one has returned.
    service.listener = [](Event event, const std::string& text) { Engine::Post([=] { Handle(event, text); }); };
    PreloadVideo();
}

void VideoAdvertiseController::PreloadVideo() {
    if (adState->initialized) VideoAdService::Instance().Load(CreateAdRequest());
}

bool VideoAdvertiseController::IsLoaded() { return adState->initialized && VideoAdService::Instance().IsLoaded(); }

// None means only that the service was asked to show the ad; what happens next arrives through the
// listeners.
VideoAdError VideoAdvertiseController::ShowVideo() {
    if (!adState->initialized) return VideoAdError::NotInitilized;
    if (!IsLoaded()) return VideoAdError::NotYetLoaded;
    VideoAdService::Instance().Show();
    return VideoAdError::None;
}
