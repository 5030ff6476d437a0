#pragma once
#include "user/services/OutsideService.h"

#include <functional>
#include <string>

enum class E_NEARBY_STATE : int { NearbyPermissionDenied = 0, NearbySuccess = 1, NearbyFail = 2 };

/// Carries short texts between phones that lie side by side.
class NearbyMessagesService : public OutsideService<NearbyMessagesService> {
public:
    using Entry = std::function<void(const std::string&)>;
    struct Listener {          // each may be called on any thread
        Entry onState;         // an E_NEARBY_STATE, as a number
        Entry onFound, onLost; // what another phone publishes, and what isn't heard any more
        Entry onExpired;       // the player has switched it off
    };
    virtual void Start(Listener listener) {
        listener.onState(std::to_string(static_cast<int>(E_NEARBY_STATE::NearbyFail)));
    }
    virtual void Publish(const std::string& /*text*/) {}
    virtual void Stop() {}
};
