#include "game/GameConfig.h"

#include "engine/PerRun.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "game/duel/PVPSettings.h"
#include "game/menu/BFMenuUIData.h"
#include "game/monster/MonsterMovementSetting.h"
#include "game/tutorial/TutorialSetting.h"
#include "game/world/MapSetting.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/data/bundles/BundledConfig.h"
#include "user/chat/MegaphoneSetting.h"
#include "user/services/AdSdkSettingConfig.h"
#include "user/services/SocialNetworkAchievementsSetting.h"
#include "user/services/TrackerSetting.h"

#define SETTING(Type, Name)                                \
    static PerRun<Ref<Type>> held##Name;                   \
    Ref<Type> CustomConfig::Name() { return *held##Name; } \
    void CustomConfig::Set##Name(Ref<::Type> setting) { *held##Name = setting; }
GAME_CONFIG_SETTINGS(SETTING)
#undef SETTING

namespace CustomConfig {

static const bool loadsDefaults = LoadDefaultOfGame.Is([] {
    SetSnsAchievementsSetting(LoadFromResources<SocialNetworkAchievementsSetting>("AchievementSetting"));
    if (SnsAchievementsSetting()) SnsAchievementsSetting()->Init();
    SetTrackerSetting(LoadFromResources<::TrackerSetting>("TrackerSetting"));
    SetBFMenuUIData(LoadFromResources<::BFMenuUIData>("BFMenuUIData"));
});

static const bool loadsBundled = LoadBundledOfGame.Is([] {
    SetTutorialSetting(LoadFromBundles<::TutorialSetting>("TutorialSetting"));
    SetMonsterMovementSetting(LoadFromBundles<::MonsterMovementSetting>("MonsterMovementSetting"));
    SetPVPSettings(LoadFromBundles<::PVPSettings>("PVPSettings"));

    const auto megaphone = LoadFromBundles<MegaphoneSetting>("MegaphoneSetting");
    SetMegaphoneSettings(megaphone ? Ref<IMegaphoneSetting>(megaphone) : MegaphoneSetting::GetNull());
    if (ContentsActivationSetting() && ContentsActivationSetting()->OpenAdMob())
        SetAdSdkSettingConfig(LoadFromBundles<::AdSdkSettingConfig>("AdSdkSetting"));

    const auto movement = LoadFromBundles<::PlayerMovementSetting>("PlayerMovementSetting");
    SetPlayerMovementSetting(movement ? movement : ::PlayerMovementSetting::CreateDefault());
    const auto map = LoadFromBundles<::MapSetting>("MapSetting");
    SetMapSetting(map ? Ref<IMapSetting>(map) : ::MapSetting::GetNull());
    if (const auto menu = LoadFromBundles<::BFMenuUIData>("BFMenuUIData")) SetBFMenuUIData(menu);
});

} // namespace CustomConfig
