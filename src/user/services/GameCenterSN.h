#pragma once
#include "user/services/SocialNetworkInfo.h"

/// An account of the game center. This phone has none, so Init refuses. The rest handles the game center's events.
class GameCenterSN : public SocialNetworkInfo {
public:
    using SocialNetworkInfo::SocialNetworkInfo;

    // The signature that proves the player's identity.
    std::string publicKeyURL, signatureData, salt, timestamp;
    std::string userID, accountName; // never set on this platform
    bool IsAuthenticated() const { return false; }

    void Init(Result callback) override;
    void RequestLogin(Result callback) override; // a second call during the first one gets no answer
    void RequestLink(Result callback) override;
    void RequestLogout() override;
    void SavePrefs() override;
    void SignAuth(SocketInfo& socket, GSObject& message) override;
    void OpenAchievementUI() override {}
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) override {}
    void InitializeAchievement();

    // Events of the game center.
    void OnPlayerAuthenticated();
    void OnAuthenticationFailed(const std::string& error);
    void OnSignatureSuccess();
    void OnSignatureFailed(const std::string& error);
    void OnPlayerLoggedOut() {
        IsSignatured = false;
        IsPlayerLoggedOut = true;
    }
    void OnGameCenterDisabled() {
        IsSignatured = false;
        isGameCenterDisabled = true;
    }

private:
    void Answer(bool success, const std::string& message);
    Result onRequestLoginCompleteCallback;
    bool IsLoginRequesting = false, IsSignaturing = false, IsSignatured = false;
    bool IsPlayerLoggedOut = false, isGameCenterDisabled = false;
};
