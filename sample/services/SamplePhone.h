#pragma once
#include "sample/services/SampleAccounts.h"
#include "sample/services/SampleAds.h"
#include "sample/services/SampleNearby.h"
#include "sample/services/SampleNotifications.h"
#include "sample/services/SamplePublisher.h"
#include "sample/services/SampleTracking.h"
#include "sample/services/SampleWeb.h"

/// Stand-ins for all services that other companies offer on a phone, installed for this run.
struct SamplePhone {
    SamplePhone();
    std::shared_ptr<SampleAds> ads = std::make_shared<SampleAds>();
    std::shared_ptr<SampleSocialNetwork> social = std::make_shared<SampleSocialNetwork>();
    std::shared_ptr<SampleMessenger> messenger = std::make_shared<SampleMessenger>();
    std::shared_ptr<SampleGamesPlatform> games = std::make_shared<SampleGamesPlatform>();
    std::shared_ptr<SamplePublisher> publisher = std::make_shared<SamplePublisher>();
    std::shared_ptr<SampleWeb> web = std::make_shared<SampleWeb>();
    std::shared_ptr<SampleForum> forum = std::make_shared<SampleForum>();
    std::shared_ptr<SampleCloudMessaging> cloud = std::make_shared<SampleCloudMessaging>();
    std::shared_ptr<SampleAlarms> alarms = std::make_shared<SampleAlarms>();
    std::shared_ptr<SampleNearby> nearby = std::make_shared<SampleNearby>();
    std::shared_ptr<SampleAttribution> attribution = std::make_shared<SampleAttribution>();
    std::shared_ptr<SampleRichEvents> richEvents = std::make_shared<SampleRichEvents>();
};
