#include "ground/core/config/CustomConfig.h"

#include "app/services/ads/AdSdkSettingConfig.h"
#include "app/services/signin/SocialNetworkAchievementsSetting.h"
#include "app/services/tracking/TrackerSetting.h"
#include "app/settings/powersaving/PowerSavingSetting.h"
#include "engine/PerRun.h"
#include "features/chat/MegaphoneSetting.h"
#include "features/gacha/GachaPromotionItemSetting.h"
#include "features/pvp/PVPSettings.h"
#include "features/tutorial/TutorialSetting.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "game/hud/BFMenuUIData.h"
#include "game/monster/MonsterMovementSetting.h"
#include "game/world/MapSetting.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/core/config/ContentsOpenSetting.h"
#include "ground/core/config/DefaultConfigSetting.h"
#include "ground/core/config/FeatureOptions.h"
#include "ground/core/config/SoundConfigSetting.h"
#include "ground/data/bundles/BundlePatchManager.h"
#include "ground/data/db/OrvaneDBSetting.h"
#include "ground/data/texts/LanguageSetting.h"
#include "ground/ui/framework/manager/OrvaneUISettings.h"

#define SETTING(Type, Name)                                     \
    static PerRun<Ref<Type>> held##Name;                        \
    Ref<Type> CustomConfig::Name() { return *held##Name; }      \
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
    SetSnsAchievementsSetting(LoadFromResources<SocialNetworkAchievementsSetting>("AchievementSetting"));
    if (SnsAchievementsSetting()) SnsAchievementsSetting()->Init();
    SetFeatureOptions(LoadFromResources<::FeatureOptions>("FeatureOptions"));
    SetTrackerSetting(LoadFromResources<::TrackerSetting>("TrackerSetting"));
    SetBFMenuUIData(LoadFromResources<::BFMenuUIData>("BFMenuUIData"));
    SetSoundSetting(LoadFromResources<SoundConfigSetting>("SoundConfigSetting"));
}

template <class T>
static Ref<T> FromBundle(std::string_view name) {
    return BundlePatchManager::Instance()->ResourcesLoad<T>(AssetBundleGroupName::PublicCustomConfig, name);
}

void CustomConfig::Init() {
    SetContentsActivationSetting(FromBundle<::ContentsActivationSetting>("ContentsActivationSetting"));
    SetTutorialSetting(FromBundle<::TutorialSetting>("TutorialSetting"));
    SetMonsterMovementSetting(FromBundle<::MonsterMovementSetting>("MonsterMovementSetting"));
    SetOrvaneUISettings(FromBundle<::OrvaneUISettings>("OrvaneUISettings"));
    if (OrvaneUISettings()) OrvaneUISettings()->Init();
    SetPVPSettings(FromBundle<::PVPSettings>("PVPSettings"));

    const auto megaphone = FromBundle<MegaphoneSetting>("MegaphoneSetting");
    SetMegaphoneSettings(megaphone ? Ref<IMegaphoneSetting>(megaphone) : MegaphoneSetting::GetNull());
    SetLanguageSetting(FromBundle<::LanguageSetting>("LanguageSetting"));
    if (LanguageSetting()) LanguageSetting()->Init();
    if (ContentsActivationSetting() && ContentsActivationSetting()->OpenAdMob())
        SetAdSdkSettingConfig(FromBundle<::AdSdkSettingConfig>("AdSdkSetting"));

    const auto movement = FromBundle<::PlayerMovementSetting>("PlayerMovementSetting");
    SetPlayerMovementSetting(movement ? movement : ::PlayerMovementSetting::CreateDefault());
    SetContentsOpenSetting(FromBundle<::ContentsOpenSetting>("ContentsOpenSetting"));
    SetGachaPromotionSetting(FromBundle<GachaPromotionItemSetting>("GachaPromotionSetting"));
    const auto map = FromBundle<::MapSetting>("MapSetting");
    SetMapSetting(map ? Ref<IMapSetting>(map) : ::MapSetting::GetNull());
    const auto powerSaving = FromBundle<::PowerSavingSetting>("PowerSavingSetting");
    SetPowerSavingSetting(powerSaving ? powerSaving : ::PowerSavingSetting::CreateDefault());
    if (const auto menu = FromBundle<::BFMenuUIData>("BFMenuUIData")) SetBFMenuUIData(menu);

    onConfigLoadedActions->FireThrough();
}
