#pragma once
#include "ground/core/config/CustomConfig.h"
#include "ground/data/bundles/BundlePatchManager.h"

/// The settings that come with the bundles.
namespace CustomConfig {

/// Loads them, each time, and fires OnConfigLoadedActions. What a handler throws ends it and comes out here.
void Init();
Signal<>& OnConfigLoadedActions();

inline constinit Occasion<> OnLoadBundled; // after ground's settings, those of the game are loaded

template <class T>
Ref<T> LoadFromBundles(std::string_view configName) {
    return BundlePatchManager::Instance()->ResourcesLoad<T>(AssetBundleGroupName::PublicCustomConfig, configName);
}

} // namespace CustomConfig
