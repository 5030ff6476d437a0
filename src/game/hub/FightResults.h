#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/PerHero.h"

#include <map>

struct AuraPacketData;
struct DamagePacketData;

/// Applies the results of fights: damage, buffs, auras and rewards (game/field/fight).
struct FightResults {
    static void OnReceiveSkillCoolTimeData(const GSObject& character); // from the reply to a join
    static void OnReceiveAuraPacketData(const Record& reply);          // from the reply to a join
    static void ProcessAuraOn(const AuraPacketData& aura);
    static void ProcessAuraOff(const AuraPacketData& aura);

    static void OnPlayerMonsterDamage(const DamagePacketData& result); // shows and applies the damage immediately
    /// Stores the result of a monster's attack until the attack hits.
    static void OnMonsterDamagePacketReceieved(int monsterKey, int skillID, const DamagePacketData& result);

    // delayedTime: seconds for which the message was held back
    static void ProcessBuffPacket(ByteArray& buffs, float delayedTime);
    // Starts a timer that recalculates the stats when an option of a worn item expires.
    static void AddUpdateStat_ByTimeLimitOption();
    static void RemoveUpdateStat_ByTimeLimitOption();

    /// Rewards are kept here until the player sees the monster die. The key is the monster's.
    static inline PerHero<std::map<int, Record>> monsterDeathPacketList;
    static void Process_MonsterDeathInfo(const Record& record);
    static void Process_MonsterDeathInfo(int monsterKey); // grants the reward for that monster, if any
    static void ClearMonsterDeathInfo();                  // grants the rewards for all monsters

    static void Send_Player_ConsumeHpItem();
};
