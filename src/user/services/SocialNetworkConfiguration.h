#pragma once
#include <string>
#include <utility>

enum class ePlatformType : int;

/// How a provider is to sign in.
///     SocialNetworkConfiguration{.type = ePlatformType::EMAIL, .credential = {id, password}}
struct SocialNetworkConfiguration {
    struct Credential {
        std::string key, secret;
    };
    ePlatformType type{};
    Credential credential{};
    bool requestLinkAccount = false;     // then it links the game's account, and reports how that went
    bool initializeWithoutLogin = false; // it only starts the outside service
    bool silentMode = false;             // it shows nothing

    void SetCredential(std::string key, std::string secret) { credential = {std::move(key), std::move(secret)}; }
};
