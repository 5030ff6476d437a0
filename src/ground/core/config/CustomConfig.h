#pragma once
#include "engine/PerRun.h"
#include "engine/Resources.h"
#include "ground/core/Occasion.h"

/// A setting of the game stands beside its class, and its file loads it:
///     CONFIG_SETTING(PVPSettings, PVPSettings); // makes CustomConfig::PVPSettings(), and SetPVPSettings for that file
#define CONFIG_SETTING(Type, Name)                                        \
    namespace CustomConfig {                                              \
    inline PerRun<Ref<::Type>> held##Name;                                \
    inline Ref<::Type> Name() { return *held##Name; }                     \
    inline void Set##Name(Ref<::Type> setting) { *held##Name = setting; } \
    }                                                                     \
    static_assert(true)

/// Type and name of each setting that ground itself reads.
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

/// Tuning and switches that are data, not code. Each setting is absent until it is loaded, and where its file is
/// missing:
///     if (CustomConfig::FeatureOptions()->ContainFeature(3037)) ...
namespace CustomConfig {

#define SETTING(Type, Name) \
    Ref<::Type> Name();     \
    void Set##Name(Ref<::Type> setting);
CUSTOM_CONFIG_SETTINGS(SETTING)
#undef SETTING

/// Loads what comes with the app; once a run. What comes with the bundles: data/bundles/BundledConfig.h.
void LoadDefault();
inline constinit Occasion<> OnLoadDefault; // after ground's settings, those of the game are loaded

/// A setting that comes with the app.
template <class T>
Ref<T> LoadFromResources(const std::string& configName) {
    return Resources::Load<T>("DefaultConfig/" + configName);
}

} // namespace CustomConfig
