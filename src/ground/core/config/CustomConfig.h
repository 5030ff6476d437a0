#pragma once
#include "engine/Resources.h"
#include "engine/Signal.h"

/// Type and name of each setting.
#define CUSTOM_CONFIG_SETTINGS(ROW)                                    \
    /* come with the app */                                            \
    ROW(DefaultConfigSetting, DefaultConfigSetting)                    \
    ROW(OrvaneDBSetting, OrvaneDBSetting)                              \
    ROW(SocialNetworkAchievementsSetting, SnsAchievementsSetting)      \
    ROW(FeatureOptions, FeatureOptions)                                \
    ROW(TrackerSetting, TrackerSetting)                                \
    ROW(BFMenuUIData, BFMenuUIData) /* and a newer one in the bundles */ \
    ROW(SoundConfigSetting, SoundSetting)                              \
    /* come with the bundles */                                        \
    ROW(ContentsActivationSetting, ContentsActivationSetting)          \
    ROW(TutorialSetting, TutorialSetting)                              \
    ROW(MonsterMovementSetting, MonsterMovementSetting)                \
    ROW(OrvaneUISettings, OrvaneUISettings)                            \
    ROW(PVPSettings, PVPSettings)                                      \
    ROW(IMegaphoneSetting, MegaphoneSettings)                          \
    ROW(LanguageSetting, LanguageSetting)                              \
    ROW(AdSdkSettingConfig, AdSdkSettingConfig)                        \
    ROW(PlayerMovementSetting, PlayerMovementSetting)                  \
    ROW(ContentsOpenSetting, ContentsOpenSetting)                      \
    ROW(GachaPromotionItemSetting, GachaPromotionSetting)              \
    ROW(IMapSetting, MapSetting)                                       \
    ROW(PowerSavingSetting, PowerSavingSetting)

#define SETTING(Type, Name) class Type;
CUSTOM_CONFIG_SETTINGS(SETTING)
#undef SETTING

/// Tuning and switches that are data, not code. Each setting is absent until it is loaded, and where its file is
/// missing:
///     if (CustomConfig::FeatureOptions()->ContainFeature(3037)) ...
class CustomConfig {
public:
#define SETTING(Type, Name)    \
    static Ref<::Type> Name(); \
    static void Set##Name(Ref<::Type> setting);
    CUSTOM_CONFIG_SETTINGS(SETTING)
#undef SETTING

    /// Loads what comes with the app; once a run.
    static void LoadDefault();
    /// Loads what comes with the bundles, each time, and fires OnConfigLoadedActions. What a handler throws ends it and
    /// comes out here.
    static void Init();
    static Signal<>& OnConfigLoadedActions();

    /// A setting that comes with the app.
    template <class T>
    static Ref<T> LoadFromResources(const std::string& configName) {
        return Resources::Load<T>("DefaultConfig/" + configName);
    }
};
