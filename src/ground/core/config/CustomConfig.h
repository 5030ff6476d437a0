#pragma once
#include "engine/PerRun.h"
#include "engine/Resources.h"
#include "ground/core/GlobalEvent.h"

/// Declares a setting of the game next to its class, whose .cpp file loads it:
///     CONFIG_SETTING(PVPSettings, PVPSettings); // declares CustomConfig::PVPSettings() and SetPVPSettings(setting)
#define CONFIG_SETTING(Type, Name)                                        \
    namespace CustomConfig {                                              \
    inline PerRun<Ref<::Type>> held##Name;                                \
    inline Ref<::Type> Name() { return *held##Name; }                     \
    inline void Set##Name(Ref<::Type> setting) { *held##Name = setting; } \
    }                                                                     \
    static_assert(true)

/// A row: type and name. These are the settings whose classes are in the ground library.
#define CUSTOM_CONFIG_SETTINGS(ROW)                           \
    /* come with the app */                                   \
    ROW(DefaultConfigSetting, DefaultConfigSetting)           \
    ROW(OrvaneDBSetting, OrvaneDBSetting)                     \
    ROW(FeatureOptions, FeatureOptions)                       \
    ROW(SoundConfigSetting, SoundSetting)                     \
    /* come with the bundles */                               \
    ROW(ContentsActivationSetting, ContentsActivationSetting) \
    ROW(OrvaneUISettings, OrvaneUISettings)                   \
    ROW(LanguageSetting, LanguageSetting)                     \
    ROW(ContentsOpenSetting, ContentsOpenSetting)

#define SETTING(Type, Name) class Type;
CUSTOM_CONFIG_SETTINGS(SETTING)
#undef SETTING

/// Tuning values and switches that are data, not code. A setting is null until it is loaded, or if its file is missing.
///     if (CustomConfig::FeatureOptions()->ContainFeature(3037)) ...
namespace CustomConfig {

#define SETTING(Type, Name) \
    Ref<::Type> Name();     \
    void Set##Name(Ref<::Type> setting);
CUSTOM_CONFIG_SETTINGS(SETTING)
#undef SETTING

/// Loads the settings that come with the app; called once per run. For those in bundles see
/// data/bundles/BundledConfig.h.
void LoadDefault();
inline constinit GlobalEvent<> OnLoadDefault; // handlers in other libraries load their own settings

/// Loads a setting that comes with the app.
template <class T>
Ref<T> LoadFromResources(const std::string& configName) {
    return Resources::Load<T>("DefaultConfig/" + configName);
}

} // namespace CustomConfig
