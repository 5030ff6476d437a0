#pragma once
#include "user/services/OutsideService.h"

#include <functional>
#include <string>

enum class E_NEARBY_STATE : int { NearbyPermissionDenied = 0, NearbySuccess = 1, NearbyFail = 2 };

/// Exchanges short texts with phones close by.
class NearbyMessagesService : public OutsideService<NearbyMessagesService> {
public:
    using Entry = std::function<void(const std::string&)>;
    struct Listener {          // may be called on any thread
        Entry onState;         // a number from E_NEARBY_STATE
        Entry onFound, onLost; // another phone's text appeared or disappeared
        Entry onExpired;       // the player has turned the exchange off
    };
    virtual void Start(Listener listener) {
        listener.onState(std::to_string(static_cast<int>(E_NEARBY_STATE::NearbyFail)));
    }
    virtual void Publish(const std::string& /*text*/) {}
    virtual void Stop() {}
};
