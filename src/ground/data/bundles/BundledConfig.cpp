/*
 * Loads the bundled settings, stores each through its setter, and then tells the listeners. The
 * bundles must be open before Init runs.
 */
#include "ground/data/bundles/BundledConfig.h"

#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/ContentsOpenSetting.h"
#include "ground/core/config/OrvaneUISettings.h"
#include "ground/data/texts/LanguageSetting.h"

namespace CustomConfig {

static PerRun<Signal<>> onConfigLoadedActions;
Signal<>& OnConfigLoadedActions() { return *onConfigLoadedActions; }

void Init() {
    SetContentsActivationSetting(LoadFromBundles<::ContentsActivationSetting>("ContentsActivationSetting"));
    SetOrvaneUISettings(LoadFromBundles<::OrvaneUISettings>("OrvaneUISettings"));
    // The setting is null if no open bundle lists it.
    if (OrvaneUISettings()) OrvaneUISettings()->Init();
    SetLanguageSetting(LoadFromBundles<::LanguageSetting>("LanguageSetting"));
    if (LanguageSetting()) LanguageSetting()->Init();
    SetContentsOpenSetting(LoadFromBundles<::ContentsOpenSetting>("ContentsOpenSetting"));
    // Runs before the signal, so its listeners find the settings of other libraries loaded too.
    OnLoadBundled();
    onConfigLoadedActions->FireThrough();
}

} // namespace CustomConfig
