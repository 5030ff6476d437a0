#pragma once
#include "user/services/OutsideService.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// Shows video ads for rewards. It holds one loaded ad at a time, and the app has to request each one.
class VideoAdService : public OutsideService<VideoAdService> {
public:
    enum class Event { Loaded, FailedToLoad, Opening, Started, Closed, Rewarded, LeavingApplication, Completed };
    struct Vungle {
        bool sound = true;
        std::string userId;
        std::vector<std::string> placements;
    };
    struct AdColony {
        std::string userId, zoneId;
        bool prePopup = true, postPopup = true, testMode = false;
        std::string gdprConsent; // empty: not required
    };
    struct Request {
        std::string unitId, testDevice;
        std::optional<Vungle> vungle;
        std::optional<AdColony> adColony;
    };

    /// False if there are no ads on this device.
    virtual bool Initialize(const std::string& /*appId*/) { return false; }
    virtual void Load(const Request&) {}
    virtual bool IsLoaded() { return false; }
    virtual void Show() {}
    /// Called for every event, on any thread. `text` is the service's message.
    std::function<void(Event, const std::string& text)> listener;
};
