#pragma once
#include "engine/Signal.h"
#include "ground/core/FromAbove.h"
#include "ground/net/RequestGuard.h"
#include "user/services/SocialNetworkConfiguration.h"

#include <functional>
#include <vector>

class GSObject;
class SocketInfo;

/// One way to sign in. Each operation with a Result reports once.
class SocialNetworkInfo : public Mortal {
public:
    using Result = std::function<void(bool success, const std::string& message)>;

    explicit SocialNetworkInfo(SocialNetworkConfiguration config) : config(std::move(config)) {}
    virtual ~SocialNetworkInfo() = default;

    SocialNetworkConfiguration config;
    Signal<> onOpenAchievementsUI;

    virtual void Init(Result onInitializeCallback) = 0;
    virtual void RequestLogin(Result onRequestLoginCompleteCallback) = 0;
    virtual void RequestLink(Result onRequestLinkCompleteCallback) = 0; // at the game server
    virtual void RequestLogout() = 0;
    virtual void SavePrefs();
    virtual void ClearPrefs();
    /// Adds its own credentials to a login.
    virtual void SignAuth(SocketInfo& socket, GSObject& message) = 0;
    virtual void OpenAchievementUI() = 0;
    virtual void CheckAchievementProgress(const std::vector<std::pair<int, std::string>>& Value, int curStep) = 0;

protected:
    static constexpr int CancelledText = 269905, FailedText = 269906;

    /// Asks the game server for the link, with what proves who this is. A success is saved, all else signs out.
    void SendLink(const Record& proof, Result callback);
    /// Logs and reports that nothing was asked.
    static void Refuse(const Result& callback, const std::string& why);

private:
    RequestGuard guard;
};

/// From now on, until it ends, that one is told how far the player is.
inline constinit FromAbove<void(SocialNetworkInfo& social)> TellOfProgress;

/// What each kind keeps on the device; all but account names lies in the protected storage.
namespace SavedCredentials {
/// Throws a NotSupportedError for a kind that keeps none.
SocialNetworkConfiguration::Credential GetSavedPrefs(ePlatformType type);
void ClearAll();
} // namespace SavedCredentials
