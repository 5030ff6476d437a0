#pragma once
#include "engine/Pending.h"
#include "engine/net/GSObject.h"

#include <functional>

class SocketInfo;

/// One outside way to sign in.
class SocialNetworkInfo {
public:
    virtual ~SocialNetworkInfo() = default;
    /// Adds its own credentials to a login.
    virtual void SignAuth(SocketInfo& socket, GSObject& parameters) = 0;
};

/// The outside ways to sign in that are linked to the account.
namespace SocialNetworkManager {

inline void Init(bool clearPlayerPrefs) { PENDING("outside sign-in", static_cast<void>(clearPlayerPrefs)); }
inline std::vector<std::shared_ptr<SocialNetworkInfo>> GetSocialNetworks() {
    return PENDING("outside sign-in", std::vector<std::shared_ptr<SocialNetworkInfo>>());
}
inline int userIdx() { return PENDING("outside sign-in", 0); }
/// Keeps the index and signs in silently wherever it says; then calls onComplete.
inline void SetAllPrefs(int index, const std::function<void()>& onComplete) {
    PENDING("outside sign-in", static_cast<void>(index));
    onComplete();
}

} // namespace SocialNetworkManager
