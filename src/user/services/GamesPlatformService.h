#pragma once
#include "engine/Promise.h"
#include "user/services/OutsideService.h"

#include <string>
#include <vector>

/// The games platform's app and the phone's services that it needs: a sign-in, and a board of achievements.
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
    virtual bool IsInstalled() { return false; }    // its app
    virtual int ServicesStatus() { return 0; }      // 0: they can be used
    virtual void Configure(const Configuration&) {} // and starts it
    virtual Promise<Answer> Authenticate(bool /*silent*/) { return Promise<Answer>::Resolved({}); }
    virtual bool IsAuthenticated() { return false; }
    virtual void SignOut() {}
    // Of who is signed in.
    virtual std::string UserId() { return {}; }
    virtual std::string Email() { return {}; }
    virtual std::string ServerAuthCode() { return {}; }
    virtual void ShowAchievements() {}
    virtual void PlacePopupsOnTop() {}
};
