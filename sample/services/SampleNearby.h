#pragma once
#include "sample/services/SharedAir.h"
#include "sample/services/StandIn.h"
#include "user/services/NearbyMessagesService.h"

#include <map>
#include <memory>
#include <optional>

class TimerJob;

/// As if all who play on this map had their phones beside this one. They are heard, and so are the parties that they
/// promote in the chat; whoever is invited invites back. Other clients on this machine are heard through the air that
/// they share. Mood::Cancels: the player doesn't allow it.
class SampleNearby : public NearbyMessagesService, public StandIn {
public:
    void Start(Listener newListener) override;
    void Publish(const std::string& text) override;
    void Stop() override;

    std::optional<SharedAir> air;
    bool isAlone = false;               // nobody is heard
    std::vector<std::string> published; // since the start

private:
    void LookAround(); // once a second
    Listener listener;
    std::map<std::string, std::string> heard; // packets, by player or party
    std::shared_ptr<TimerJob> next;
    int invitations = 0;
};
