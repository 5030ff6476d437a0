#include "engine/Numbers.h"
#include "game/character/combat/hits/CombatPacketData.h"
#include "game/field/fight/Fighters.h"
#include "game/hub/FightResults.h"
#include "game/hub/MultiGameManager.h"
#include "ground/core/time/ServerTime.h"
#include "ground/data/tables/items/OptionGameData.h"
#include "ground/data/tables/skills/BuffDataManager.h"
#include "user/character/BuffTimeData.h"
#include "user/character/OwnData.h"
#include "user/items/UserItemData.h"

void FightResults::ProcessBuffPacket(ByteArray& buffs, float delayedTime) {
    constexpr int entrySize = 14;
    buffs.Position = 0;
    const int flags = buffs.ReadByte(), key = buffs.ReadInt();
    const auto isFor = [flags](AttackPacketType kind) {
        const int bits = static_cast<int>(AttackPacketType::Buff) | static_cast<int>(kind);
        return (flags & bits) == bits;
    };
    const bool toPlayer = isFor(AttackPacketType::Player);
    const auto character = toPlayer ? Fighters::Character(key) : nullptr;
    if (toPlayer ? !character : !isFor(AttackPacketType::Monster)) return;

    const int64_t delay = std::max(ToInt(delayedTime * 1000), 0);
    while (buffs.BytesAvailable() >= entrySize) {
        const BuffGameData* record = BuffDataManager::Instance()->GetBuffDatas(buffs.ReadShort());
        const int64_t left = std::max<int64_t>(buffs.ReadLong(), -1);
        const int applyValue = buffs.ReadInt();
        if (left == delay) continue;
        auto buff = std::make_shared<BuffTimeData>(record, left - delay, applyValue);
        if (character) character->CurrentCharacterData()->AddBuff(std::move(buff));
        else MonsterSpawnManager::Instance()->AddMonsterBuff(std::move(buff), key);
    }
}

// Worn items' options that expire.

static constexpr char timedStatJob[] = "UpdateStatByTimeLimitOption";

static void UpdateStat() {
    CharacterManager::Instance()->CalculateStat();
    FightResults::AddUpdateStat_ByTimeLimitOption();
}

void FightResults::AddUpdateStat_ByTimeLimitOption() {
    RemoveUpdateStat_ByTimeLimitOption();
    const auto own = FindOwnData();
    if (!own) return;
    const DateTime now = ServerTime();
    DateTime nearest = DateTime::MaxValue();
    for (const auto& item : own->CharItemInfo.UserItemList()) {
        if (!item->IsEquipment() || !item->IsEquipped()) continue;
        for (const BasicOptionData& line : item->m_BasicOptionDataList)
            if (line.IsValidOption() && line.option && line.option->timeLimitType == TimeLimit::FixedDate &&
                line.option->timeLimitDate > now)
                nearest = std::min(nearest, line.option->timeLimitDate);
    }
    if (nearest != DateTime::MaxValue())
        MultiGameManager::Instance()->AddCharacterTimerJob({timedStatJob, nearest, UpdateStat});
}

void FightResults::RemoveUpdateStat_ByTimeLimitOption() {
    MultiGameManager::Instance()->RemoveCharacterTimerJob(timedStatJob);
}
