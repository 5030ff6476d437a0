/*
 * Declares an account that signs in through MessengerService and keeps the token, user id and
 * picture address it receives.
 */
#pragma once
#include "user/services/SocialNetworkInfo.h"

/// An account of the messenger.
class LineSN : public SocialNetworkInfo {
public:
    using SocialNetworkInfo::SocialNetworkInfo;

    std::string accessTokenString, userID, profilePicURL; // empty if nobody is signed in

    void Init(Result callback) override;
    void RequestLogin(Result callback) override;
    void RequestLink(Result callback) override;
    void RequestLogout() override;
    void SavePrefs() override;
    void SignAuth(SocketInfo& socket, GSObject& message) override;
    // Achievement calls from the base class are accepted but have no effect for this account.
    void OpenAchievementUI() override {}
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) override {}
};
