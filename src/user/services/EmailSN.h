#pragma once
#include "user/services/SocialNetworkInfo.h"

/// The game's own accounts, with an e-mail address and a password that the authentication server checks.
class EmailSN : public SocialNetworkInfo {
public:
    using SocialNetworkInfo::SocialNetworkInfo;

    bool isAuthenticated() const { return !config.credential.key.empty() && !config.credential.secret.empty(); }
    /// Asks the player for the passwords. The callback isn't called if the player cancels. It gets an empty message if
    /// the player has already seen one.
    void RequestChangePassword(Result callback);

    void Init(Result callback) override;
    void RequestLogin(Result) override {}
    void RequestLink(Result callback) override;
    void RequestLogout() override {}
    void SignAuth(SocketInfo& socket, GSObject& message) override;
    void OpenAchievementUI() override;
    void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>&, int) override;

private:
    void ChangePassword(const std::string& account, const std::string& password, const std::string& newPassword,
                        const Result& callback);
};
