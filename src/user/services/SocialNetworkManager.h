#pragma once
#include "user/services/SocialNetworkInfo.h"

#include <memory>

/// The providers with which the player has signed in, one of each type, and the types that are linked to the account.
namespace SocialNetworkManager {

using Provider = std::shared_ptr<SocialNetworkInfo>;
using OnAdded = std::function<void(bool success, const std::string& message, const Provider& provider)>;

/// Signs out of all providers and removes them; their pending callbacks aren't called. With `clear`, the links and all
/// saved credentials are deleted too.
void Init(bool clear);

/// Creates the provider, and registers it if the sign-in succeeds. If there is no provider of this type, the app
/// restarts and the callback isn't called.
void AddSocialNetwork(const SocialNetworkConfiguration& config, OnAdded onComplete);
bool IsSigningIn(); // a provider hasn't replied yet
/// Like AddSocialNetwork, but also links the game's account to the provider. The player sees the result.
void LinkSocialNetwork(ePlatformType targetPlatform, std::string credentialKey, std::string credentialSecret,
                       OnAdded onComplete);

// logs an error and returns null unless the provider is linked and registered
Provider GetSocialNetwork(ePlatformType type);
std::vector<Provider> GetSocialNetworks();     // in the order in which they were registered

/// The linked types, saved as a number that the game server also stores.
int userIdx();
void SetuserIdx(int index);
std::vector<ePlatformType> userSocialNetworks();

/// Saves the number and signs in to all linked providers, without showing anything.
void SetAllPrefs(int newIdx);

struct Restored {
    bool success;
    std::string message;
    ePlatformType type;
};
/// Saves the number and only starts the services of the linked providers, without signing in. Once all have replied,
/// the callback gets the results. If nothing is linked, it gets one success with the type NONE.
void SetAllPrefs(int newIdx, std::function<void(const std::vector<Restored>&)> onComplete);

} // namespace SocialNetworkManager

/// Converts between types and a number with a decimal digit for each of them.
namespace SocialNetworkUtils {
int SeralizeSdkList(const std::vector<ePlatformType>& types);
std::vector<ePlatformType> DeserializeSdkList(int number);
} // namespace SocialNetworkUtils
