#pragma once
#include "user/services/OutsideService.h"

#include <map>
#include <string>

class Fields;

/// Counts installations, and reports what players have achieved.
class AttributionService : public OutsideService<AttributionService> {
public:
    enum class Environment : int { Sandbox = 0, Production = 1 };
    struct AppSecret {
        int64_t SecretId = 0, info1 = 0, info2 = 0, info3 = 0, info4 = 0;
        void NameFields(Fields& f);
    };
    struct Start {
        std::string appToken;
        Environment environment{};
        AppSecret secret; // SecretId 0: no secret
        bool sendInBackground = false, verboseLog = false;
    };
    struct Event {
        std::string token;
        double revenue = 0;
        std::string currency, transactionId, callbackId;
    };
    virtual void Begin(const Start&) {}
    virtual void Track(const Event&) {}
};

/// The second tracking service, which uses named events.
class RichEventService : public OutsideService<RichEventService> {
public:
    virtual void Begin(const std::string& /*developerKey*/, const std::string& /*appId*/) {}
    virtual void Track(const std::string& /*name*/, const std::map<std::string, std::string>& /*parameters*/) {}
    virtual void UpdateUninstallToken(const std::string& /*pushToken*/) {}
    virtual void SetCustomerUserId(const std::string&) {}
};
