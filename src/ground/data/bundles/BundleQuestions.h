#pragma once
#include "ground/core/FromAbove.h"

#include <functional>
#include <string>

// What the bundles ask of the connection, and through it of the player.

/// The address of the folder that holds them, with its last slash, and how many to fetch at once.
struct BundleSource {
    std::string address;
    int mostAtOnce = 5;
};
inline constinit FromAbove<BundleSource()> SourceOfBundles;

/// The player reads the message and taps; without `no` he can only agree.
inline constinit FromAbove<void(const std::string& message, std::function<void()> yes, std::function<void()> no)>
    AskAboutBundles;

/// The app starts again once the player has read what is wrong.
inline constinit FromAbove<void(const std::string& message)> RestartForBundles;
