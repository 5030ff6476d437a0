#include "sample/services/SamplePhone.h"

SamplePhone::SamplePhone() {
    VideoAdService::Install(ads);
    SocialNetworkService::Install(social);
    MessengerService::Install(messenger);
    GamesPlatformService::Install(games);
    PublisherBridge::Install(publisher);
    WebViewService::Install(web);
    ForumService::Install(forum);
    CloudMessagingService::Install(cloud);
    LocalNotificationService::Install(alarms);
    NearbyMessagesService::Install(nearby);
    AttributionService::Install(attribution);
    RichEventService::Install(richEvents);
}
