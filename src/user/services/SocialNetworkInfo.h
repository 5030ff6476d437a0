#pragma once
#include "engine/Signal.h"
#include "ground/core/Hook.h"
#include "ground/net/RequestGuard.h"
#include "user/services/SocialNetworkConfiguration.h"

#include <functional>
#include <vector>

class GSObject;
class SocketInfo;

/// A provider with which players can sign in. Each function calls its Result once, unless the provider has no use for
/// that function.
class SocialNetworkInfo : public Mortal {
public:
    using Result = std::function<void(bool success, const std::string& message)>;

    explicit SocialNetworkInfo(SocialNetworkConfiguration config) : config(std::move(config)) {}
    virtual ~SocialNetworkInfo() = default;

    SocialNetworkConfiguration config;
    Signal<> onOpenAchievementsUI;

    virtual void Init(Result onInitializeCallback) = 0;
    virtual void RequestLogin(Result onRequestLoginCompleteCallback) = 0;
    virtual void RequestLink(Result onRequestLinkCompleteCallback) = 0; // links the account on the game server
    virtual void RequestLogout() = 0;
    virtual void SavePrefs();
    virtual void ClearPrefs();
    /// Adds this provider's credentials to a login request.
    virtual void SignAuth(SocketInfo& socket, GSObject& message) = 0;
    virtual void OpenAchievementUI() = 0;
    virtual void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>& Value, int curStep) = 0;

protected:
    static constexpr int CancelledText = 269905, FailedText = 269906;

    /// Requests the link from the game server, with the proof of identity. After a success the credentials are saved,
    /// after a failure the user is signed out.
    void SendLink(const Record& proof, Result callback);
    /// Logs the reason and reports a failure, for cases in which nothing was sent.
    static void Refuse(const Result& callback, const std::string& why);

private:
    RequestGuard guard;
};

/// Reports the player's progress to this provider from now on, as long as it exists.
inline constinit Hook<void(SocialNetworkInfo& social)> TellOfProgress;

/// The credentials that each provider saves on the device. Tokens and passwords are in ProtectedStorage.
namespace SavedCredentials {
/// Throws NotSupportedError if this type saves nothing.
SocialNetworkConfiguration::Credential GetSavedPrefs(ePlatformType type);
void ClearAll();
} // namespace SavedCredentials
