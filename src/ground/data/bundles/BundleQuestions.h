#pragma once
#include "ground/core/Hook.h"

#include <functional>
#include <string>

// Hooks through which the bundles use the connection and ask the player.

/// The URL of the bundles' folder, ending with a slash, and how many to download at the same time.
struct BundleSource {
    std::string address;
    int mostAtOnce = 5;
};
inline constinit Hook<BundleSource()> SourceOfBundles;

/// Shows a message that the player must answer. Without `no`, they can only agree.
inline constinit Hook<void(const std::string& message, std::function<void()> yes, std::function<void()> no)>
    AskAboutBundles;

/// Shows an error message, and restarts the app once the player has read it.
inline constinit Hook<void(const std::string& message)> RestartForBundles;
