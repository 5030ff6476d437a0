#pragma once
#include "engine/Promise.h"
#include "user/services/OutsideService.h"

#include <string>
#include <vector>

/// The games platform, with its app and the phone services it needs. Offers a sign-in and a list of achievements.
class GamesPlatformService : public OutsideService<GamesPlatformService> {
public:
    struct Configuration {
        bool requestServerAuthCode = true, forceRefresh = false, debugLog = false;
        std::vector<std::string> scopes;
    };
    struct Answer {
        bool success = false;
        std::string message;
    };
    virtual bool IsInstalled() { return false; }    // whether the platform's app is installed
    virtual int ServicesStatus() { return 0; }      // 0: available
    virtual void Configure(const Configuration&) {} // also starts the platform
    virtual Promise<Answer> Authenticate(bool /*silent*/) { return Promise<Answer>::Resolved({}); }
    virtual bool IsAuthenticated() { return false; }
    virtual void SignOut() {}
    // The signed-in user.
    virtual std::string UserId() { return {}; }
    virtual std::string Email() { return {}; }
    virtual std::string ServerAuthCode() { return {}; }
    virtual void ShowAchievements() {}
    virtual void PlacePopupsOnTop() {}
};
