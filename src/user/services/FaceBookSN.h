#pragma once
#include "user/services/SocialNetworkInfo.h"

/// An account of the social network. It signs in with the SDK's token, not with the configuration's credential.
class FaceBookSN : public SocialNetworkInfo {
public:
    using SocialNetworkInfo::SocialNetworkInfo;

    // The signed-in user; empty if there is none.
    std::string accessTokenString() const;
    std::string userID() const;
    std::string profilePicURL() const;

    void Init(Result callback) override;
    void RequestLogin(Result callback) override;
    void RequestLink(Result callback) override;
    void RequestLogout() override;
    void SavePrefs() override;
    void SignAuth(SocketInfo& socket, GSObject& message) override;
    void OpenAchievementUI() override {}
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) override {}

private:
    void Begin(const Result& callback);
    void AskAgain(const Result& callback);
};
