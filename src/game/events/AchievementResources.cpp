#include "game/events/AchievementResources.h"

#include "game/character/player/CharacterManager.h"
#include "game/events/AchieveDataManager.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/net/NetworkManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharAchieve.h"
#include "user/services/SocialNetworkAchievementsSetting.h"
#include "user/services/SocialNetworkInfo.h"

const SocialNetworkAchievementsSetting::Steps& AchievementResources::Get(SocialAchievementType type) {
    static const SocialNetworkAchievementsSetting::Steps none;
    const auto setting = CustomConfig::SnsAchievementsSetting();
    return setting ? (*setting)[type] : none;
}

static const std::pair<const AchieveContentType*, SocialAchievementType> kinds[] = {
    {AchieveContentType::PET_LEVEL_UP, SocialAchievementType::PET_LEVEL_UP},
    {AchieveContentType::ITEM_DROP, SocialAchievementType::ITEM_DROP_COUNT},
    {AchieveContentType::ITEM_UPGRADE, SocialAchievementType::ITEM_UPGRADE},
    {AchieveContentType::ITEM_GRINDING, SocialAchievementType::ITEM_GRINDING},
    {AchieveContentType::FIELD_BOSS_KILL, SocialAchievementType::FIELD_BOSS_KILL},
    {AchieveContentType::BINGO, SocialAchievementType::BINGO_COUNT},
};

void AchievementResources::Init(SocialNetworkInfo& social) {
    const auto tellLevel = [&social] {
        if (const auto own = FindOwnData())
            social.CheckAchievementProgress(Get(SocialAchievementType::LEVEL_UP), own->Level());
    };
    const auto tellCounts = [&social] {
        for (const auto& each : AchieveDataManager::Instance()->UserAchievementList())
            for (const auto& [content, kind] : kinds)
                if (each->data && each->data->contentType() == content)
                    social.CheckAchievementProgress(Get(kind), each->count());
    };
    CharacterManager::Instance()->OnUpdateCurrUCD.Add(&social, tellLevel);
    CharacterManager::Instance()->OnLevelUp.Add(&social, tellLevel);
    social.onOpenAchievementsUI.Add(&social, tellLevel);
    AchieveDataManager::Instance()->OnChangeAchieveList.Add(&social, tellCounts);
    NetworkManager::Instance()->OnLoadUserInfo.Add(&social, tellCounts);
    social.onOpenAchievementsUI.Add(&social, tellCounts);
}

IMPLEMENT_HOOK(TellOfProgress, AchievementResources::Init);
