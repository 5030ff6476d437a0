#include "game/effects/EffectManager.h"
#include "game/events/AchieveDataManager.h"
#include "game/field/fight/Fighters.h"
#include "game/guild/GuildManager.h"
#include "game/hub/FieldPush.h"
#include "game/hud/NotificationUI.h"
#include "game/hud/PushBarOrder.h"
#include "game/travel/PortalManager.h"
#include "ground/core/CatchAndLog.h"
#include "ground/data/tables/pets/PetGameData.h"
#include "ground/data/tables/quests/eQuestCompleteType.h"
#include "ground/data/tables/sets/NotificationType.h"
#include "ground/ui/sound/SoundManager.h"
#include "user/account/AccountDataManager.h"
#include "user/account/Balance.h"
#include "user/account/Gains.h"
#include "user/character/OwnData.h"
#include "user/character/UserCharacterData.h"
#include "user/character/WholeGold.h"
#include "user/character/quests/CommonUtilQuests.h"
#include "user/items/UserItemData.h"
#include "user/pets/UserPetData.h"

#include <climits>

namespace {

/// Shows a notice about a new item or pet. For a pet it never expires: pets are rare, and the player wouldn't look for
/// it.
void Notify(const NotificationType* type, int id) {
    constexpr float seconds = 5, itemsWorth = 20; // after that, the badge on the bag is enough
    NotificationInfo info{type, id, seconds};
    if (type == NotificationType::ITEM) info.worth = itemsWorth;
    if (const auto notifications = NotificationUI::OfField()) notifications->AddNotification(std::move(info));
}

void GainReward(const UserCharacterData& own, const Record& record) {
    constexpr int itemDrop = 0, petDrop = 1;
    const int key = record->GetInt("0");
    const Goods goods = AccountDataManager::GainMonsterReward(record);
    if (const auto item = std::dynamic_pointer_cast<UserItemData>(goods); item && item->m_Data) {
        EffectManager::Instance()->StartItemDropEffect(own.CID, key, itemDrop, item->m_Data->m_nItemGrade);
        AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::ITEM, {own.EmptyInventorySlotCount()}});
        Notify(NotificationType::ITEM, item->m_nItemId());
        InField().OnPlayerItemAchieve();
    } else if (const auto pet = std::dynamic_pointer_cast<UserPetData>(goods); pet && pet->m_PetData()) {
        EffectManager::Instance()->StartItemDropEffect(own.CID, key, petDrop, pet->m_PetData()->m_nGrade);
        Notify(NotificationType::PET, pet->m_nId);
        AddPushBarOrder({E_PUSHBAR_ORDER_TYPE::PET, {own.EmptyPetInvenSlotCount()}});
        InField().OnPlayerPetAchieve();
    } else if (goods->GetOrvaneGoodsType() != E_GIFT_TYPE::HP_POTION) {
        return;
    }
    SoundManager::Instance()->Play(E_SOUND_PLAY_CONDITION::UI_MONSTER_REWARD, SoundManager::Group::UI,
                                   SoundManager::Channel::UISE, SoundManager::Cache::Stop, {}, false, "Default", 1);
}

void AdvanceQuests(MultiGameManager& hub, UserCharacterData& own, const GSObject& push) {
    const auto account = AccountDataManager::Instance();
    if (push.ContainsKey("q")) OwnData().CharQuestInfo.ProcessCharQuestInfoPacket(*push.GetGSArray("q"));
    if (push.ContainsKey("nq")) account->NightmareInfo.ProcessCharQuestInfoPacket(*push.GetGSArray("nq"));

    const auto fulfil = [&](const char* key, uint8_t& state, eQuestPositionType place) {
        if (!push.ContainsKey(key)) return;
        state = push.GetByte(key);
        own.CharQuestInfo.FulfillQuest(place);
        state = static_cast<uint8_t>(ePortalQuestState::FulfillCondition);
    };
    fulfil("pq", account->portalQuestState, eQuestPositionType::PORTAL_QUEST);
    fulfil("hq", account->hiddenPortalQuestState, eQuestPositionType::HIDDEN_PORTAL_QUEST);
    if (push.ContainsKey("pq") || push.ContainsKey("hq")) PortalManager::Instance()->Refresh();
    if (push.ContainsKey("gq")) GuildManager::Instance()->SetQuestCount(eQuestCompleteType::HUNT, push.GetInt("gq"));
}

void GrantOrPark(MultiGameManager& hub, const Record& record) {
    const int key = record->GetInt("0");
    const auto monster = Fighters::Monster(key);
    // A field boss without a ranking counts as killed for every player who gets a reward, not for all who see it die.
    if (monster && monster->monsterDatas.monsterAIType() == MonsterAIType::FIELD_SPAWN_BOSS)
        AchieveDataManager::Instance()->FieldBossKillCheck();
    // the new level and experience are totals, so they must be applied before later rewards
    const bool bringsLevel = record->ContainsKey("lv2");
    if (!monster || monster->AiStateType() == eAiStateType::DEAD || bringsLevel)
        return hub.Process_MonsterDeathInfo(record);
    hub.Process_MonsterDeathInfo(key);
    (*hub.monsterDeathPacketList)[key] = record;
}

} // namespace

FIELD_PUSH(MONSTER_DEATH_INFO, OnResult_MONSTER_DEATH_INFO) {
    const auto own = FindOwnData();
    if (!own) return;
    CatchAndLog("the quests of a kill", [&] { AdvanceQuests(hub, *own, *push); });
    if (!push->ContainsKey("md")) return;
    for (const GSDataWrapper& each : *push->GetGSArray("md"))
        CatchAndLog("the reward for a monster", [&] { GrantOrPark(hub, each.GetGSObject()); });
}

// Called during a monster's death or a map change, so a malformed record must not throw.
void FightResults::Process_MonsterDeathInfo(const Record& record) try {
    constexpr Vector3 outOfSight{-500, 0, 0};
    const auto own = FindOwnData();
    if (!own) return;
    const int exp = Sum(own->EXP(), record->GetInt("e")) - own->EXP();
    const auto monster = Fighters::Monster(record->GetInt("0"));
    const Vector3 position = monster ? monster->Object().Position() : outOfSight;

    const bool bringsGold = record->ContainsKey("g");
    if (bringsGold) {
        const int gold = record->GetInt("g");
        GainGold(gold);
        EffectManager::Instance()->StartTokenDropEffect(eTokenDropType::ExpWithElly, gold, exp, position);
    }
    OtherPlayers::ProcessCharLevelUpPacket(record, exp, own->CID, false, false);
    if (!bringsGold) EffectManager::Instance()->StartTokenDropEffect(eTokenDropType::Exp, exp, 0, position);
    own->SetJobExp(Sum(own->JobExp(), exp));
    GainReward(*own, record);
} catch (...) {
    PlatformLog::CurrentException("the reward for a monster");
}

void FightResults::Process_MonsterDeathInfo(int monsterKey) {
    if (!MultiGameManager::Instance()) return; // at shutdown
    if (const auto parked = monsterDeathPacketList->extract(monsterKey)) Process_MonsterDeathInfo(parked.mapped());
}

void FightResults::ClearMonsterDeathInfo() {
    for (const auto& [key, record] : std::exchange(*monsterDeathPacketList, {})) Process_MonsterDeathInfo(record);
}
IMPLEMENT_HOOK(GrantWaitingRewards, [] { FightResults::ClearMonsterDeathInfo(); });
