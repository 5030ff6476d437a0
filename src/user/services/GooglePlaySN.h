#pragma once
#include "user/services/SocialNetworkInfo.h"

/// An account of the games platform. Of all providers, only this one has a list of achievements that the game can open.
class GooglePlaySN : public SocialNetworkInfo {
public:
    using SocialNetworkInfo::SocialNetworkInfo;

    void Init(Result callback) override;
    void RequestLogin(Result callback) override;
    void RequestLink(Result callback) override;
    void RequestLogout() override;
    void SavePrefs() override;
    void SignAuth(SocketInfo& socket, GSObject& message) override;
    void OpenAchievementUI() override; // signs in first if necessary
    /// Does nothing: no achievements are reported.
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>& Value, int curStep) override;

private:
    void InitializeGooglePlayAchievement();
};

/// Whether this phone supports the sign-in. If not, `message` says why, and `storePage` is where the player gets what
/// is missing.
namespace GPGSCustomUtils {
struct Support {
    bool supported = false;
    std::string message, storePage;
};
Support isSupported();
} // namespace GPGSCustomUtils
