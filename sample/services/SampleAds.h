#pragma once
#include "sample/services/StandIn.h"
#include "user/services/VideoAdService.h"

/// Shows a card that counts down three seconds. Closing it earlier earns nothing.
class SampleAds : public VideoAdService, public StandIn {
public:
    bool Initialize(const std::string& appId) override;
    void Load(const Request& request) override; // can fail, or never answer (see Mood)
    bool IsLoaded() override { return loaded; }
    void Show() override;

    void Say(Event event, const std::string& text = "") const;
    std::vector<Request> requests;

private:
    bool loaded = false;
};
