#pragma once
#include "engine/Resources.h"
#include "engine/Signal.h"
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

/// Loads what comes with the app; once a run.
void LoadDefault();
/// Loads what comes with the bundles, each time, and fires OnConfigLoadedActions. What a handler throws ends it and
/// comes out here.
void Init();
Signal<>& OnConfigLoadedActions();

/// They load the game's own settings, after ground's.
inline constinit FromGame<void()> LoadDefaultOfGame, LoadBundledOfGame;

/// A setting that comes with the app.
template <class T>
Ref<T> LoadFromResources(const std::string& configName) {
    return Resources::Load<T>("DefaultConfig/" + configName);
}

} // namespace CustomConfig
