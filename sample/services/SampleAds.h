#pragma once
#include "sample/services/StandIn.h"
#include "user/services/VideoAdService.h"

/// Shows a card that counts three seconds; who closes it earlier gets nothing.
class SampleAds : public VideoAdService, public StandIn {
public:
    bool Initialize(const std::string& appId) override;
    void Load(const Request& request) override; // moods: fails, or never answers
    bool IsLoaded() override { return loaded; }
    void Show() override;

    void Say(Event event, const std::string& text = "") const;
    std::vector<Request> requests;

private:
    bool loaded = false;
};
