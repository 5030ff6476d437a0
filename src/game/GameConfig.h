#pragma once
#include "ground/core/config/CustomConfig.h"

/// Type and name of each setting that the game reads, beside those of ground.
#define GAME_CONFIG_SETTINGS(ROW)                                        \
    /* come with the app */                                              \
    ROW(SocialNetworkAchievementsSetting, SnsAchievementsSetting)        \
    ROW(TrackerSetting, TrackerSetting)                                  \
    ROW(BFMenuUIData, BFMenuUIData) /* and a newer one in the bundles */ \
    /* come with the bundles */                                          \
    ROW(TutorialSetting, TutorialSetting)                                \
    ROW(MonsterMovementSetting, MonsterMovementSetting)                  \
    ROW(PVPSettings, PVPSettings)                                        \
    ROW(IMegaphoneSetting, MegaphoneSettings)                            \
    ROW(AdSdkSettingConfig, AdSdkSettingConfig)                          \
    ROW(PlayerMovementSetting, PlayerMovementSetting)                    \
    ROW(IMapSetting, MapSetting)

#define SETTING(Type, Name) class Type;
GAME_CONFIG_SETTINGS(SETTING)
#undef SETTING

namespace CustomConfig {

#define SETTING(Type, Name) \
    Ref<::Type> Name();     \
    void Set##Name(Ref<::Type> setting);
GAME_CONFIG_SETTINGS(SETTING)
#undef SETTING

} // namespace CustomConfig
