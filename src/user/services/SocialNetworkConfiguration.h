#pragma once
#include <string>
#include <utility>

enum class ePlatformType : int;

/// Settings for signing in with a provider.
///     SocialNetworkConfiguration{.type = ePlatformType::EMAIL, .credential = {id, password}}
struct SocialNetworkConfiguration {
    struct Credential {
        std::string key, secret;
    };
    ePlatformType type{};
    Credential credential{};
    bool requestLinkAccount = false;     // after signing in, also links the game's account
    bool initializeWithoutLogin = false; // only starts the provider's service
    bool silentMode = false;             // without any windows

    void SetCredential(std::string key, std::string secret) { credential = {std::move(key), std::move(secret)}; }
};
