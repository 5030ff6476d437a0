#pragma once
#include "engine/Resources.h"
#include "ground/core/FromGame.h"

/// Type and name of each setting that ground itself reads. The game adds its own (game/GameConfig.h).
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
/// Loads the game's own settings, after ground's.
inline constinit FromGame<void()> LoadDefaultOfGame;

/// A setting that comes with the app.
template <class T>
Ref<T> LoadFromResources(const std::string& configName) {
    return Resources::Load<T>("DefaultConfig/" + configName);
}

} // namespace CustomConfig
