#include "game/character/motion/SocialMotionManager.h"

#include "engine/draw/Material.h"
#include "game/character/player/CharacterManager.h"
#include "game/character/player/Gathering.h"
#include "game/character/player/PlayerCharacterInit.h"
#include "game/character/player/PlayerForce.h"
#include "game/world/GameSettingsManager.h"
#include "ground/core/edition/Project.h"
#include "ground/core/util/CustomUtilsScene.h"
#include "ground/data/tables/jobs/CommonUtilJobs.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/social/SocialMotionDataManager.h"
#include "ground/ui/framework/manager/OrvaneUIManager.h"
#include "ground/ui/framework/manager/UIControlType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/AccountDataManager.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/records/DCharSimpleInfo.h"
#include "user/saved/SaveDataManager.h"

COMPONENT(SocialMotionManager);

using enum E_SOCIAL_MOTION_KIND;

static constexpr int SecondDanceLevel = 25, ThirdDanceTier = 2, TextNotNow = 240090;

void SocialMotionManager::UseStencilShaders(Ref<SceneObject> effect) {
    constexpr std::pair<const char*, const char*> twins[] = {
        {"Particles/Additive", "Orvane/Stencil/Particles/Additive"},
        {"Sprite", "Orvane/Stencil/Sprite"},
    };
    for (const auto& material : CustomUtils::OwnMaterialsBelow(effect, true))
        for (const auto& [plain, masked] : twins)
            if (material->shader && material->shader->Name() == plain) {
                material->shader = Shader::Find(masked);
                break;
            }
}

// When motions are possible.

bool SocialMotionManager::IsPlaceForMotions() {
    const GameScene* scene = GameSceneManager::Instance()->CurScene();
    if (scene == GameScene::House || scene == GameScene::Wedding) return true;
    if (scene != GameScene::Field) return false;
    const MAPDATA* map = GameSettingsManager::Instance()->CurCurMapData();
    return Project::currentType() != ProjectType::Halden_Japan || !map || map->eMapInfoType == MapInfoType::SAFETY_ZONE;
}

bool SocialMotionManager::isTouchAvaliable(bool showMsg) const {
    const auto own = OwnCharacter();
    const bool isFree = own && IsPlaceForMotions() && own->characterState->IsIdle() &&
                        !own->characterState->IsProposing &&
                        !OrvaneUIManager::CheckUIControl(UIControlType::GAME_POPUP_SOCIALMOTION) &&
                        !IsHeroGathering() && !PlayerForce::IsInDuel();
    if (isFree) return m_bAvaliableState;
    if (showMsg) OnRefuse(TextNotNow);
    return false;
}

// Quick slots.

void SocialMotionManager::OnWake() {
    CharacterManager::Instance()->OnUpdateCurrUCD.Add(this, &SocialMotionManager::SetupEvents);
    SetupEvents();
}

void SocialMotionManager::SetupEvents() {
    growth = std::make_unique<Handlers>();
    const auto own = FindOwnData();
    if (!own) return;
    own->OnLevelUp.Add(growth.get(), [this, own = Ref(own.get())] {
        bool& isOpen = (*g_QuickSlotOpenState)[static_cast<size_t>(DANCE_2)];
        if (isOpen || own->Level() < SecondDanceLevel) return;
        g_OnOpenSocialMotionSlot(DANCE_2);
        isOpen = true;
    });
    own->OnJobAdvance.Add(growth.get(), [this, own = Ref(own.get())] {
        if (own->nJobTear() >= ThirdDanceTier) (*g_QuickSlotOpenState)[static_cast<size_t>(DANCE_3)] = true;
    });
}

void SocialMotionManager::SetBasicSocialMotionState() {
    g_QuickSlotOpenState->fill(true);
    const auto hasOne = [](auto test) {
        return std::ranges::any_of(AccountDataManager::Instance()->OwnCharterList(), test);
    };
    (*g_QuickSlotOpenState)[static_cast<size_t>(DANCE_2)] =
        hasOne([](const auto& each) { return each->level >= SecondDanceLevel; });
    (*g_QuickSlotOpenState)[static_cast<size_t>(DANCE_3)] =
        hasOne([](const auto& each) { return CommonUtil::GetJobTier(JobBaseType{each->job}) >= ThirdDanceTier; });
}

static const bool opensSlots =
    OnCharacterList.Add([] { SocialMotionManager::Instance()->SetBasicSocialMotionState(); });

bool SocialMotionManager::GetOpenState(E_SOCIAL_MOTION_KIND eKind) const {
    return eKind == NONE || eKind == MAX || g_QuickSlotOpenState->at(static_cast<size_t>(eKind));
}

void SocialMotionManager::ShowFailMsg(E_SOCIAL_MOTION_KIND eKind) {
    g_OnShowFailMsg(eKind);
    SoundManager::Instance()->PlayUISE(E_SOUND_PLAY_CONDITION::UI_ERROR_SOCIALMOTION_SLOT);
}

// The player's lists.

static bool Has(const std::vector<int>& list, int id) { return std::ranges::find(list, id) != list.end(); }

std::vector<int> SocialMotionManager::GetSocialList(SOCIAL_MOTION_LIST_TYPE type) {
    const auto saved = SaveDataManager::Instance();
    if (type == SOCIAL_MOTION_LIST_TYPE::LAST) {
        constexpr size_t least = 4;
        std::vector<int> list = saved->LoadSocialLastSlotIdList();
        const size_t before = list.size();
        for (const int id : Motions().g_BasicMotionIdList())
            if (list.size() < least && !Has(list, id)) list.push_back(id);
        if (list.size() != before) SaveSocialList(type, list);
        return list;
    }
    const std::vector<int> before = saved->LoadSocialSlotIdList(), all = Motions().g_AllMotionIdList();
    // If the saved list has a motion that the player no longer owns, its order is lost.
    const bool isOld = std::ranges::any_of(before, [&](int id) { return !Has(all, id); });
    std::vector<int> list = isOld ? all : before;
    for (const int id : all)
        if (!Has(list, id)) list.push_back(id);
    if (list != before) SaveSocialList(type, list);
    return list;
}

void SocialMotionManager::SaveSocialList(SOCIAL_MOTION_LIST_TYPE type, const std::vector<int>& saveList) {
    const auto saved = SaveDataManager::Instance();
    if (type == SOCIAL_MOTION_LIST_TYPE::LAST) saved->SaveSocialLastSlotList(saveList);
    else saved->SaveSocialSlotList(saveList);
}
