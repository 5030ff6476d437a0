#pragma once
#include "user/services/SocialNetworkInfo.h"

/// An account of the games platform, the only one whose achievements the game opens.
class GooglePlaySN : public SocialNetworkInfo {
public:
    using SocialNetworkInfo::SocialNetworkInfo;

    void Init(Result callback) override;
    void RequestLogin(Result callback) override;
    void RequestLink(Result callback) override;
    void RequestLogout() override;
    void SavePrefs() override;
    void SignAuth(SocketInfo& socket, GSObject& message) override;
    void OpenAchievementUI() override; // signs in first, if need be
    /// Nothing is handed in.
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>& Value, int curStep) override;

private:
    void InitializeGooglePlayAchievement();
};

/// Whether this phone can sign in, and if not, why and where the player gets what is missing.
namespace GPGSCustomUtils {
struct Support {
    bool supported = false;
    std::string message, storePage;
};
Support isSupported();
} // namespace GPGSCustomUtils
