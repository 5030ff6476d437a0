/*
 * Keeps a video ad loaded ahead of time and passes the ad service's events on to the app's
 * listeners. Initialize puts settings, listeners and retry strategy into one shared state, hooks
 * up the service and starts the first load. From then on Handle drives the cycle: a closed ad
 * loads the next one, and a failed load is repeated if the strategy agrees.
 */
#include "app/services/ads/VideoAdvertiseController.h"

#include "app/services/ads/AdSdkSettingSelector.h"
#include "app/services/ads/VideoAdService.h"
#include "engine/Engine.h"
#include "ground/core/Debugs.h"

using AdReward::VideoAdError;
using Event = VideoAdService::Event;

namespace {

struct State {
    AdSdkSettings setting;
    AdvertiseEvents eventListeners;
    RetryStrategy failedStrategy{0};
    bool initialized = false;
};
PerRun<State> state;

struct Row {
    Event event;
    const char* name;
    AdvertiseEvents::Listener AdvertiseEvents::*listener;
};
// Handle dereferences what it finds here without comparing it to the end, so an Event that can
// arrive needs a row.
constexpr Row rows[] = {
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
    const Row& row = *std::ranges::find(rows, event, &Row::event);
    Debugs::LogFormat("HandleRewardBasedVideo{0}: event({1})", row.name, text);
    const auto listener = state->eventListeners.*row.listener; // it may replace them
    if (listener) listener(event == Event::FailedToLoad ? VideoAdError::FailToLoad : VideoAdError::None);
    if (event == Event::Loaded) state->failedStrategy.Loaded();
    // The conditions stop early, so the strategy is asked about a failed load but not about a
    // closed ad, which loads the next one at once.
    const bool loadsAgain = event == Event::Closed || (event == Event::FailedToLoad && state->failedStrategy.FailedToLoad());
    if (loadsAgain) VideoAdvertiseController::PreloadVideo();
}

VideoAdService::Request CreateAdRequest() {
    const AdSdkSettings& setting = state->setting;
    VideoAdService::Request request{.unitId = setting.AdMob.UnitId};
    // One of the two is enough: settings marked as a test count on a live server too.
    if (setting.IsTest || AdSdkSettingSelector::IsQAMode()) {
        request.testDevice = AdSdkSettingSelector::GetTestDeviceId();
        Debugs::LogWarning("AdMob add test device(" + request.testDevice + ").");
    }
    // An empty user id leaves the network's part of the request at its default.
    if (!setting.Vungle.UserId.empty())
        request.vungle = {.sound = false, .userId = setting.Vungle.UserId, .placements = setting.Vungle.Placements};
    if (!setting.AdColony.UserId.empty())
        request.adColony = {.userId = setting.AdColony.UserId, .zoneId = setting.AdColony.ZoneId, .prePopup = false,
                            .postPopup = false, .testMode = setting.IsTest, .gdprConsent = setting.AdColony.GDPRConsent};
    return request;
}

} // namespace

void VideoAdvertiseController::Initialize(const AdSdkSettings& setting, AdvertiseEvents eventListeners,
                                          RetryStrategy failedStrategy) {
    Debugs::LogFormat("Initialize: setting({0})", setting.AdMob.AppId);
    // Without an app id the flag goes down, and PreloadVideo, IsLoaded and ShowVideo all refuse
    // because of it.
    if (setting.AdMob.AppId.empty()) {
        state->initialized = false;
        return;
    }
    state->setting = setting;
    state->eventListeners = std::move(eventListeners);
    state->failedStrategy = failedStrategy;
    VideoAdService& service = VideoAdService::Instance();
    // A repeated call replaces the state above but doesn't start the service again, unless the
    // earlier start failed or an empty app id cleared the flag.
    if (!state->initialized) state->initialized = service.Initialize(setting.AdMob.AppId);
    // Event and text are captured by copy, since Handle runs later, when the reference passed in
    // may be gone.
    service.listener = [](Event event, const std::string& text) { Engine::Post([=] { Handle(event, text); }); };
    PreloadVideo();
}

void VideoAdvertiseController::PreloadVideo() {
    if (state->initialized) VideoAdService::Instance().Load(CreateAdRequest());
}

bool VideoAdvertiseController::IsLoaded() { return state->initialized && VideoAdService::Instance().IsLoaded(); }

VideoAdError VideoAdvertiseController::ShowVideo() {
    if (!state->initialized) return VideoAdError::NotInitilized;
    if (!IsLoaded()) return VideoAdError::NotYetLoaded;
    VideoAdService::Instance().Show();
    return VideoAdError::None;
}
