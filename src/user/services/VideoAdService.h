#pragma once
#include "user/services/OutsideService.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

/// Shows short films in return for a reward. It keeps one loaded at a time, and the app asks for each.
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
        std::string gdprConsent; // empty: none is required
    };
    struct Request {
        std::string unitId, testDevice;
        std::optional<Vungle> vungle;
        std::optional<AdColony> adColony;
    };

    /// False: there are no ads on this device.
    virtual bool Initialize(const std::string& /*appId*/) { return false; }
    virtual void Load(const Request&) {}
    virtual bool IsLoaded() { return false; }
    virtual void Show() {}
    /// Told of every event, on whichever thread; `text` says what the service has to say of it.
    std::function<void(Event, const std::string& text)> listener;
};
