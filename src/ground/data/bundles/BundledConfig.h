#pragma once
#include "ground/core/config/CustomConfig.h"
#include "ground/data/bundles/BundlePatchManager.h"

/// The settings that come with the bundles.
namespace CustomConfig {

/// Loads the settings again on each call, and raises OnConfigLoadedActions. An exception from a handler isn't caught.
void Init();
Signal<>& OnConfigLoadedActions();

inline constinit GlobalEvent<> OnLoadBundled; // handlers in other libraries load their own settings

template <class T>
Ref<T> LoadFromBundles(std::string_view configName) {
    return BundlePatchManager::Instance()->ResourcesLoad<T>(AssetBundleGroupName::PublicCustomConfig, configName);
}

} // namespace CustomConfig
