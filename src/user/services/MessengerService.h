#pragma once
#include "engine/Promise.h"
#include "user/services/OutsideService.h"

#include <string>

/// The messenger's SDK: signs a user in and sends texts in the user's name. A rejection contains the reason; an empty
/// text means that the user cancelled.
class MessengerService : public OutsideService<MessengerService> {
public:
    struct Profile {
        std::string userId, pictureUrl;
    };
    virtual bool IsInitialized() { return false; }
    virtual Promise<> Initialize(const std::string& /*channelId*/) { return Promise<>::Rejected(Unavailable()); }
    virtual Promise<Profile> LogIn() { return Promise<Profile>::Rejected(Unavailable()); }
    virtual Promise<std::string> AccessToken() { return Promise<std::string>::Rejected(Unavailable()); }
    virtual void LogOut() {}
    virtual void ShareText(const std::string&) {}

private:
    static std::runtime_error Unavailable() { return std::runtime_error("There is no such service here"); }
};
