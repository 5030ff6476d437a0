#pragma once
#include "user/services/SocialNetworkInfo.h"

#include <memory>

/// The providers that the player signs in with, one of each kind, and the kinds that are linked to the account.
namespace SocialNetworkManager {

using Provider = std::shared_ptr<SocialNetworkInfo>;
using OnAdded = std::function<void(bool success, const std::string& message, const Provider& provider)>;

/// Signs all providers out and forgets them, with the answers that they still owe. With `clear` the links and every
/// saved credential go too.
void Init(bool clear);

/// Makes the provider and registers it if it signs in. A kind that has none starts the app again, without an answer.
void AddSocialNetwork(const SocialNetworkConfiguration& config, OnAdded onComplete);
bool IsSigningIn(); // a provider still owes its answer
/// The same as AddSocialNetwork, linking the game's account to it; the player is told how that went.
void LinkSocialNetwork(ePlatformType targetPlatform, std::string credentialKey, std::string credentialSecret,
                       OnAdded onComplete);

Provider GetSocialNetwork(ePlatformType type); // null, and an error, unless it is linked and registered
std::vector<Provider> GetSocialNetworks();     // in the order of their registration

/// The linked kinds, saved as the number that the game server has too.
int userIdx();
void SetuserIdx(int index);
std::vector<ePlatformType> userSocialNetworks();

/// Keeps the number and silently signs in wherever it says.
void SetAllPrefs(int newIdx);

struct Restored {
    bool success;
    std::string message;
    ePlatformType type;
};
/// The same without signing in; once all have answered, tells how each fared. With no link that is one success of NONE.
void SetAllPrefs(int newIdx, std::function<void(const std::vector<Restored>&)> onComplete);

} // namespace SocialNetworkManager

/// A decimal digit for each kind.
namespace SocialNetworkUtils {
int SeralizeSdkList(const std::vector<ePlatformType>& types);
std::vector<ePlatformType> DeserializeSdkList(int number);
} // namespace SocialNetworkUtils
