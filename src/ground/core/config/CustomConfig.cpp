/*
 * Holds a per-run reference for each row of CUSTOM_CONFIG_SETTINGS and fills those that come with
 * the app. LoadDefault sets them before it raises OnLoadDefault, so handlers can already read
 * them. The rows for bundles wait for their setters to be called.
 */
#include "ground/core/config/CustomConfig.h"

#include "engine/PerRun.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/core/config/OrvaneDBSetting.h"
#include "ground/core/config/SoundConfigSetting.h"

#define SETTING(Type, Name)                                \
    static PerRun<Ref<Type>> held##Name;                   \
    Ref<Type> CustomConfig::Name() { return *held##Name; } \
    void CustomConfig::Set##Name(Ref<::Type> setting) { *held##Name = setting; }
CUSTOM_CONFIG_SETTINGS(SETTING)
#undef SETTING

static PerRun<bool> loadedDefault;

void CustomConfig::LoadDefault() {
    // The flag is set before loading starts, so even a call from a handler returns at once.
    if (std::exchange(*loadedDefault, true)) return;
    // The leading :: names the class, because the accessor of the same name hides it in this
    // namespace.
    SetDefaultConfigSetting(LoadFromResources<::DefaultConfigSetting>("DefaultConfigSetting"));
    SetOrvaneDBSetting(LoadFromResources<::OrvaneDBSetting>("OrvaneDBSetting"));
    SetFeatureOptions(LoadFromResources<::FeatureOptions>("FeatureOptions"));
    SetSoundSetting(LoadFromResources<SoundConfigSetting>("SoundConfigSetting"));
    OnLoadDefault();
}
