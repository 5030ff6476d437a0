#pragma once
#include "user/services/OutsideService.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

enum class CloudMessagingType : int;

/// Receives push messages from the server, even while the game is closed.
class CloudMessagingService : public OutsideService<CloudMessagingService> {
public:
    struct Settings {
        CloudMessagingType type{};
        std::vector<std::string> senderIds; // only for GCM
        std::string appId;                  // only for OneSignal
        bool showsInFront = false, sharesLocation = false;
    };
    struct Listener { // may be called on any thread
        std::function<void(const std::string& token)> onToken;
        std::function<void(const std::string& errorId)> onError;
        std::function<void(const std::map<std::string, std::string>& data)> onMessage;
    };
    virtual void Begin(const Settings&, Listener) {}
    virtual void Subscribe(const std::string& /*topic*/) {}
};

/// Schedules notifications, which also appear while the game is closed.
class LocalNotificationService : public OutsideService<LocalNotificationService> {
public:
    struct Notification {
        int id = 0;
        int64_t delay = 0; // milliseconds
        std::string title, message, ticker;
        bool sound = false, vibrate = false, light = false;
        std::string largeIcon, smallIcon;
        int color = 0; // 0xRRGGBB
    };
    virtual void Schedule(const Notification&) {}
    virtual void Cancel(int /*id*/) {}
    virtual void CancelAll() {}
};
