/*
 * Fills in the provider interface for a service without sign-in: login and link both end in Init,
 * which reports failure through the callback before it returns. Callers must therefore be ready
 * for the answer during their own call.
 */
#pragma once
#include "user/services/SocialNetworkInfo.h"

/// An account of the microblogging service. Signing in with it isn't possible.
class TwitterSN : public SocialNetworkInfo {
public:
    using SocialNetworkInfo::SocialNetworkInfo;

    int64_t userid = 0;
    std::string username;
    std::string Token, Secret; // always empty

    void Init(Result callback) override;
    void RequestLogin(Result callback) override { Init(callback); }
    void RequestLink(Result callback) override { Init(callback); }
    // Clears only these members; config keeps its credential until SavePrefs overwrites it.
    void RequestLogout() override {
        userid = 0;
        username = Token = Secret = "";
    }
    void SavePrefs() override;
    void SignAuth(SocketInfo& socket, GSObject& message) override;
    void OpenAchievementUI() override {}
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) override {}
};
