// Functions that are called when something happens that achievements count, directly or through `CountedDeeds` in lower
// layers.
#include "game/character/player/CharacterManager.h"
#include "game/events/AccountGuideAchieveInfo.h"
#include "game/events/AchieveDataManager.h"
#include "game/events/Deeds.h"
#include "game/events/EventManager.h"
#include "game/friends/FriendManager.h"
#include "game/hub/GameScene_Base.h"
#include "game/hud/PushBarOrder.h"
#include "game/monster/MonsterSpawnManager.h"
#include "ground/core/Resubscribe.h"
#include "ground/data/tables/events/AchieveContentType.h"
#include "ground/data/tables/items/ItemDataManager.h"
#include "ground/data/tables/quests/TitleDataManager.h"
#include "ground/data/tables/sets/ItemType.h"
#include "ground/ui/scenes/GameSceneManager.h"
#include "user/account/AccountDataManager.h"
#include "user/character/CountedDeeds.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"

void AchieveDataManager::ListenToDeeds() {
    Resubscribe(MonsterSpawnManager::Instance()->OnPlayerMonsterKill_AITYPE, Ref(this),
                &AchieveDataManager::MonsterKillCheck);
    Resubscribe(CharacterManager::Instance()->OnLevelUp, Ref(this), &AchieveDataManager::OnLevelUp);
    Resubscribe(FriendManager::Instance()->OnSendFriendPoint, Ref(this), &AchieveDataManager::SendFriendPointCheck);
}

static const bool countsDeeds[] = {
    CountedDeeds::OnNewItem.Add([](int id) { AchieveDataManager::Instance()->ItemGetCheck(id); }),
    CountedDeeds::OnNewPet.Add([] { AchieveDataManager::Instance()->PetGetCheck(); }),
    CountedDeeds::OnGoldGain.Add([](int amount) { AchieveDataManager::Instance()->EllyGetCheck(amount); }),
    CountedDeeds::OnPotionUse.Add([] { AchieveDataManager::Instance()->UseHPPotionCheck(); }),
    CountedDeeds::OnNameChange.Add([](int count) { AchieveDataManager::Instance()->NameChangeCheck(count); }),
};

void AchieveDataManager::Count(const Deed& deed, int count) {
    std::vector<uint8_t> keys(deed.achievements.begin(), deed.achievements.end());
    std::erase(keys, 0);
    UpdateAcheve(keys, count, deed.how == Deed::Add, deed.how == Deed::Set);
    OnDeed(deed);
}

/// Announces a title that the hero has just earned.
static void AnnounceTitle(TitleData::Condition condition, int reached) {
    for (const TitleData& title : TitleDataManager::Instance()->titleDataList()) {
        if (TitleData::Condition{title.title_type} != condition || title.title_limit_value != reached) continue;
        return AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::CALLNAME, {title.title_id}});
    }
}

static bool IsInPartyDungeon() {
    if (CurScene() != GameScene::MultiDungeon) return false;
    const auto scene = GameScene_Base::Current();
    return !scene || !scene->IsCropDungeon();
}

void AchieveDataManager::MonsterKillCheck(MonsterAIType type, int) {
    switch (type) {
    case MonsterAIType::FIELD_NORMAL:
    case MonsterAIType::FIELD_NORMAL_HYBRID: return Count(Deeds::MonsterKill);
    case MonsterAIType::DUNGEON_BOSS:
        if (IsInPartyDungeon()) Count(Deeds::DungeonBossKill);
        return;
    case MonsterAIType::PVP_NORMAL: return Count(Deeds::PlayerKill);
    case MonsterAIType::FIELD_RAID_BOSS: return FieldBossKillCheck();
    default: return;
    }
}

void AchieveDataManager::FieldBossKillCheck() {
    const int kills = ++AccountDataManager::Instance()->FieldBossKillCount;
    Count(Deeds::FieldBossKill);
    EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_FIELD_BOSS_KILL_COUNT, 1);
    AnnounceTitle(TitleData::Condition::FieldBossKills, kills);
}

void AchieveDataManager::ItemChoiceCheck(uint8_t type) {
    struct Draw {
        std::initializer_list<uint8_t> goodsTypes;
        const Deed& deed;
        int count;
    };
    static const Draw draws[] = {
        {{1, 21}, Deeds::PetDraw, 1},  {{2, 22}, Deeds::PetDraw, 11},    {{3, 27}, Deeds::PetDraw, 10},
        {{28}, Deeds::PetDraw, 3},     {{29}, Deeds::PetDraw, 5},        {{4, 5, 24}, Deeds::ItemDraw, 1},
        {{17, 26}, Deeds::ItemDraw, 11},
    };
    for (const Draw& draw : draws)
        if (std::ranges::find(draw.goodsTypes, type) != draw.goodsTypes.end()) return Count(draw.deed, draw.count);
}

void AchieveDataManager::ItemGetCheck(int id) {
    const ItemGameData* item = ItemDataManager::Instance()->GetItemData(id);
    if (!item || item->m_eItemBaseType == ItemBaseType::PET_EQUIP_ITEM) return;
    if (const ItemType* type = ItemType::GetByKey(item->m_eItemBaseType)) ItemGetCheck(type->appearanceGroup);
}

void AchieveDataManager::ItemGetCheck(AppearanceGroup type) {
    if (type == AppearanceGroup::WEAPON) Count(Deeds::WeaponGain);
    if (type == AppearanceGroup::DEFENCE) Count(Deeds::DefenceGain);
    if (type == AppearanceGroup::ACCESSORY) Count(Deeds::AccessoryGain);
}

void AchieveDataManager::PetEnchantCheck(EnchantType type) {
    switch (type) {
    case EnchantType::Upgrade: return Count(Deeds::PetSkillUpgrade);
    case EnchantType::LevelUp: return Count(Deeds::PetLevelUp);
    case EnchantType::Evolution: return Count(Deeds::PetEvolution);
    case EnchantType::SuperLevelUp: return Count(Deeds::PetSuperLevelUp);
    }
}

void AchieveDataManager::EnterEventCheck(ENTER enter, int args) {
    switch (enter) {
    case ENTER::PVP: return Count(Deeds::PvpEntry);
    case ENTER::DUNGEON: return Count(Deeds::PartyDungeonEntry);
    case ENTER::TOWER: return Count(Deeds::TowerFloor, args);
    }
}

void AchieveDataManager::MakeItemCheck(int tab) {
    constexpr int firstOfCostumes = 2, lastOfCostumes = 4;
    if (tab >= firstOfCostumes && tab <= lastOfCostumes) Count(Deeds::CostumeCraft);
}

void AchieveDataManager::NameChangeCheck(int currentChangeCount) {
    Count(Deeds::NameChange);
    AnnounceTitle(TitleData::Condition::NameChanges, currentChangeCount);
}

void AchieveDataManager::IncreasePetGachaAchieveCount(int count) { Count(Deeds::PetDraw, count); }
void AchieveDataManager::PetGetCheck() { Count(Deeds::PetGain); }
void AchieveDataManager::EllyGetCheck(int elly) { Count(Deeds::EllyGain, elly); }
void AchieveDataManager::ItemEnchantCheck() { Count(Deeds::ItemEnchant); }
void AchieveDataManager::ItemUpgradeCheck() { Count(Deeds::ItemUpgrade); }
void AchieveDataManager::ItemGrindingCheck(int value) { Count(Deeds::ItemGrinding, value); }
void AchieveDataManager::PuzzleEnchantTryCheck() { Count(Deeds::SocketTry); }
void AchieveDataManager::PuzzleEnchantSuccessCheck() { Count(Deeds::SocketSuccess); }
void AchieveDataManager::PuzzleEnchantFailCheck() { Count(Deeds::SocketFailure); }
void AchieveDataManager::SendFriendPointCheck(int nSendCount) {
    Count(Deeds::FriendPoint, nSendCount);
    if (nSendCount > 0)
        EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_SEND_BUDDY_POINT, nSendCount);
}
void AchieveDataManager::BingoGetCheck() { Count(Deeds::BingoRegistration); }
void AchieveDataManager::UseHPPotionCheck() { Count(Deeds::PotionUse); }

void AchieveDataManager::OnLevelUp() {
    const UserCharacterData& own = OwnData();
    Count(Deeds::LevelUp, own.Level());
    EventManager::Instance()->CheckGoalEventCount(AchieveContentType::EVENT_LEVEL_UP, 1);
    GuideAchieveInfo().UpdateProgressState();
}
