#pragma once
#include "sample/services/StandIn.h"
#include "user/services/NotificationServices.h"

/// Gives this phone a token, but never sends a notification.
class SampleCloudMessaging : public CloudMessagingService, public StandIn {
public:
    void Begin(const Settings& newSettings, Listener newListener) override {
        settings = newSettings;
        listener = std::move(newListener);
        if (mood == Mood::Works) listener.onToken("sample-push-token");
        if (mood == Mood::Fails && listener.onError) listener.onError("SERVICE_NOT_AVAILABLE");
    }
    void Subscribe(const std::string& topic) override { calls.push_back(topic); }
    Settings settings;
    Listener listener;
};

class SampleAlarms : public LocalNotificationService, public StandIn {
public:
    void Schedule(const Notification& notification) override { scheduled.push_back(notification); }
    void Cancel(int id) override { calls.push_back("cancel " + std::to_string(id)); }
    void CancelAll() override { calls.push_back("cancel all"); }
    std::vector<Notification> scheduled;
};
