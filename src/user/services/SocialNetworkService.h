#pragma once
#include "engine/Promise.h"
#include "user/services/OutsideService.h"

#include <optional>
#include <string>
#include <vector>

/// The social network's SDK: signs a user in and posts links in the user's name.
class SocialNetworkService : public OutsideService<SocialNetworkService> {
public:
    struct Token {
        std::string text, userId;
    };
    struct Answer {
        std::string error;
        bool cancelled = false;
        std::string postId; // only after sharing
        bool Failed() const { return cancelled || !error.empty(); }
    };
    struct Link {
        std::string url, title, description, pictureUrl;
    };

    virtual bool IsInitialized() { return false; }
    virtual Promise<> Initialize() { return Promise<>::Resolved(); } // IsInitialized returns whether it worked
    virtual void SetAutoLogAppEvents(bool) {}
    virtual void ActivateApp() {}

    virtual std::optional<Token> AccessToken() { return {}; } // nullopt if nobody is signed in
    virtual Promise<Answer> LogIn(const std::vector<std::string>& /*permissions*/) { return Unavailable(); }
    virtual void LogOut() {}
    virtual Promise<Answer> ShareLink(const Link&) { return Unavailable(); }

private:
    static Promise<Answer> Unavailable() {
        return Promise<Answer>::Resolved({.error = "There is no such service here"});
    }
};
