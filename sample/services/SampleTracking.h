/*
 * Keeps what the game reports to its tracking services in public members, where it can be read
 * back afterwards. Lists grow in the order of the calls, repeated ones included, while the start
 * data of the rich events, the uninstall token and the user id hold just the latest value.
 */
#pragma once
#include "user/services/AttributionService.h"

/// The stand-ins for tracking services only record their calls.
class SampleAttribution : public AttributionService {
public:
    void Begin(const Start& start) override { starts.push_back(start); }
    void Track(const Event& event) override { events.push_back(event); }
    std::vector<Start> starts;
    std::vector<Event> events;
};

class SampleRichEvents : public RichEventService {
public:
    using Parameters = std::map<std::string, std::string>;
    void Begin(const std::string& developerKey, const std::string& appId) override {
        // A key "k" and an app "a" are kept as "k a".
        startedAs = developerKey + " " + appId;
    }
    void Track(const std::string& name, const Parameters& parameters) override {
        events.emplace_back(name, parameters);
    }
    void UpdateUninstallToken(const std::string& pushToken) override { uninstallToken = pushToken; }
    void SetCustomerUserId(const std::string& id) override { userId = id; }
    std::string startedAs, uninstallToken, userId;
    std::vector<std::pair<std::string, Parameters>> events;
};
