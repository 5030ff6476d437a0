#pragma once
#include "sample/services/SharedAir.h"
#include "sample/services/StandIn.h"
#include "user/services/NearbyMessagesService.h"

#include <map>
#include <memory>
#include <optional>

class TimerJob;

/// Simulates that all players on this map have their phones nearby. The client hears them and the parties that they
/// advertise in the chat, and they return its invitations. Other clients on this machine are heard through `air`. With
/// Mood::Cancels, the player has refused to use this service.
class SampleNearby : public NearbyMessagesService, public StandIn {
public:
    void Start(Listener newListener) override;
    void Publish(const std::string& text) override;
    void Stop() override;

    std::optional<SharedAir> air;
    bool isAlone = false;               // hears no one
    std::vector<std::string> published; // since the start

private:
    void LookAround(); // once per second
    Listener listener;
    std::map<std::string, std::string> heard; // packets, by player or party
    std::shared_ptr<TimerJob> next;
    int invitations = 0;
};
