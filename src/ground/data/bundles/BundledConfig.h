#pragma once
#include "ground/core/FromGame.h"
#include "ground/core/config/CustomConfig.h"
#include "ground/data/bundles/BundlePatchManager.h"

/// The settings that come with the bundles.
namespace CustomConfig {

/// Loads them, each time, and fires OnConfigLoadedActions. What a handler throws ends it and comes out here.
void Init();
Signal<>& OnConfigLoadedActions();

/// Loads the game's own settings, after ground's.
inline constinit FromGame<void()> LoadBundledOfGame;

template <class T>
Ref<T> LoadFromBundles(std::string_view configName) {
    return BundlePatchManager::Instance()->ResourcesLoad<T>(AssetBundleGroupName::PublicCustomConfig, configName);
}

} // namespace CustomConfig
