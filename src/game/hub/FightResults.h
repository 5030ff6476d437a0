#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/PerHero.h"

#include <map>

struct AuraPacketData;
struct DamagePacketData;

/// What comes of fights: damage, buffs, auras and rewards (game/field/fight).
struct FightResults {
    static void OnReceiveSkillCoolTimeData(const GSObject& character); // of a join's reply,
    static void OnReceiveAuraPacketData(const Record& reply);          // as this
    static void ProcessAuraOn(const AuraPacketData& aura);
    static void ProcessAuraOff(const AuraPacketData& aura);

    static void OnPlayerMonsterDamage(const DamagePacketData& result); // lands now
    /// The result of a monster's attack: it lands with the blow.
    static void OnMonsterDamagePacketReceieved(int monsterKey, int skillID, const DamagePacketData& result);

    static void ProcessBuffPacket(ByteArray& buffs, float delayedTime); // seconds for which the message was parked
    // The timer that works the stats out anew when an option of a worn item ends.
    static void AddUpdateStat_ByTimeLimitOption();
    static void RemoveUpdateStat_ByTimeLimitOption();

    /// Rewards wait here, by key, until their monster is seen to die.
    static inline PerHero<std::map<int, Record>> monsterDeathPacketList;
    static void Process_MonsterDeathInfo(const Record& record);
    static void Process_MonsterDeathInfo(int monsterKey); // grants the one that waits, if any
    static void ClearMonsterDeathInfo();                  // grants all

    static void Send_Player_ConsumeHpItem();
};
