#include "ground/core/config/CustomConfig.h"

#include "engine/PerRun.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/ContentsOpenSetting.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/core/config/SoundConfigSetting.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/db/OrvaneDBSetting.h"
#include "ground/data/texts/LanguageSetting.h"
#include "ground/ui/framework/manager/OrvaneUISettings.h"

#define SETTING(Type, Name)                                \
    static PerRun<Ref<Type>> held##Name;                   \
    Ref<Type> CustomConfig::Name() { return *held##Name; } \
    void CustomConfig::Set##Name(Ref<::Type> setting) { *held##Name = setting; }
CUSTOM_CONFIG_SETTINGS(SETTING)
#undef SETTING

static PerRun<bool> loadedDefault;
static PerRun<Signal<>> onConfigLoadedActions;
Signal<>& CustomConfig::OnConfigLoadedActions() { return *onConfigLoadedActions; }

void CustomConfig::LoadDefault() {
    if (std::exchange(*loadedDefault, true)) return;
    SetDefaultConfigSetting(LoadFromResources<::DefaultConfigSetting>("DefaultConfigSetting"));
    SetOrvaneDBSetting(LoadFromResources<::OrvaneDBSetting>("OrvaneDBSetting"));
    SetFeatureOptions(LoadFromResources<::FeatureOptions>("FeatureOptions"));
    SetSoundSetting(LoadFromResources<SoundConfigSetting>("SoundConfigSetting"));
    LoadDefaultOfGame();
}

template <class T>
static Ref<T> FromBundle(std::string_view name) {
    return BundlePatchManager::Instance()->ResourcesLoad<T>(AssetBundleGroupName::PublicCustomConfig, name);
}

void CustomConfig::Init() {
    SetContentsActivationSetting(FromBundle<::ContentsActivationSetting>("ContentsActivationSetting"));
    SetOrvaneUISettings(FromBundle<::OrvaneUISettings>("OrvaneUISettings"));
    if (OrvaneUISettings()) OrvaneUISettings()->Init();
    SetLanguageSetting(FromBundle<::LanguageSetting>("LanguageSetting"));
    if (LanguageSetting()) LanguageSetting()->Init();
    SetContentsOpenSetting(FromBundle<::ContentsOpenSetting>("ContentsOpenSetting"));
    LoadBundledOfGame();
    onConfigLoadedActions->FireThrough();
}
