#include "game/GameConfig.h"

#include "app/settings/powersaving/PowerSavingSetting.h"
#include "engine/PerRun.h"
#include "features/gacha/GachaPromotionItemSetting.h"
#include "game/character/player/movement/PlayerMovementSetting.h"
#include "game/chat/MegaphoneSetting.h"
#include "game/duel/PVPSettings.h"
#include "game/hud/BFMenuUIData.h"
#include "game/monster/MonsterMovementSetting.h"
#include "game/services/AdSdkSettingConfig.h"
#include "game/services/SocialNetworkAchievementsSetting.h"
#include "game/services/TrackerSetting.h"
#include "game/tutorial/TutorialSetting.h"
#include "game/world/MapSetting.h"
#include "ground/core/config/ContentsActivationSetting.h"
#include "ground/data/bundles/BundlePatchManager.h"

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

template <class T>
static Ref<T> BundledSetting(std::string_view name) {
    return BundlePatchManager::Instance()->ResourcesLoad<T>(AssetBundleGroupName::PublicCustomConfig, name);
}

static const bool loadsBundled = LoadBundledOfGame.Is([] {
    SetTutorialSetting(BundledSetting<::TutorialSetting>("TutorialSetting"));
    SetMonsterMovementSetting(BundledSetting<::MonsterMovementSetting>("MonsterMovementSetting"));
    SetPVPSettings(BundledSetting<::PVPSettings>("PVPSettings"));

    const auto megaphone = BundledSetting<MegaphoneSetting>("MegaphoneSetting");
    SetMegaphoneSettings(megaphone ? Ref<IMegaphoneSetting>(megaphone) : MegaphoneSetting::GetNull());
    if (ContentsActivationSetting() && ContentsActivationSetting()->OpenAdMob())
        SetAdSdkSettingConfig(BundledSetting<::AdSdkSettingConfig>("AdSdkSetting"));

    const auto movement = BundledSetting<::PlayerMovementSetting>("PlayerMovementSetting");
    SetPlayerMovementSetting(movement ? movement : ::PlayerMovementSetting::CreateDefault());
    SetGachaPromotionSetting(BundledSetting<GachaPromotionItemSetting>("GachaPromotionSetting"));
    const auto map = BundledSetting<::MapSetting>("MapSetting");
    SetMapSetting(map ? Ref<IMapSetting>(map) : ::MapSetting::GetNull());
    const auto powerSaving = BundledSetting<::PowerSavingSetting>("PowerSavingSetting");
    SetPowerSavingSetting(powerSaving ? powerSaving : ::PowerSavingSetting::CreateDefault());
    if (const auto menu = BundledSetting<::BFMenuUIData>("BFMenuUIData")) SetBFMenuUIData(menu);
});

} // namespace CustomConfig
