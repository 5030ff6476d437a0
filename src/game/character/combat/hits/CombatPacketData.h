#pragma once
#include "engine/net/GSObject.h"
#include "ground/core/ValueSets.h"

/// The outcome of a hit, as bit flags.
enum class eDamageCondition : int {
    None = 0, Critical = 1, Dead = 2, Deaded = 4, Dodge = 8, Immune = 16, Dot = 32, Down = 64, DeadPvP = 128,
    Block = 256,
};

/// The target or the effect of a damage entry.
enum class AttackPacketType : uint8_t {
    Damage = 0, Monster = 1, Player = 2, Buff = 16, ASP = 32, Fever = 48, Heal = 64, Shield = 96, Aggro = 112,
    RestoreMana = 128,
};

struct VictimPacketData;

/// The attacker, and the attack that was used.
struct AttackerPacketData {
    int id = 0; // a character's id, or a monster's key in the field
    int petID = 0;
    int skillID = 0;
    bool isSKill = false;
    int attackIndex = 0;
    Faction faction = Faction::None;
    WeaponType weaponType = WeaponType::None;
    float HitTick = 0; // one damage can be shown as several hits: seconds between two of them
    int HitMaxCount = 0;

    bool isPlayerMine() const { return faction == Faction::Player; }
    void SetHitInfo(float hitTick, int maxCount) {
        HitTick = hitTick;
        HitMaxCount = maxCount;
    }
    bool HaveAdvantageTo(const VictimPacketData&) const { return false; }
    bool HaveDisadvantageTo(const VictimPacketData&) const { return false; }
};

/// The victim, and the outcome of the hit.
struct VictimPacketData {
    int id = 0;
    int damageAmount = 0;
    bool isCrit = false, isDead = false, isAlreadyDead = false, isDodge = false, isImmune = false, isDot = false,
         isDown = false, isPvPDead = false, isBlocked = false;
    Faction faction = Faction::None;
    eDamageCondition damageCondition = eDamageCondition::None;

    VictimPacketData() = default;
    VictimPacketData(int id, int damageAmount, Faction faction, eDamageCondition damageCondition);
    VictimPacketData(int id, int damageAmount, AttackPacketType attackPacketType, eDamageCondition damageCondition);
    void SetDamageCondition(); // sets the flags from damageCondition
};

/// A damage message that is waiting to be shown.
struct DamagePacketData {
    std::shared_ptr<GSArray> dmgArr;
    AttackerPacketData attackerPacketData;
    float delayedTime = 0;
};

/// An aura that was switched on or off, with its damage.
struct AuraPacketData {
    bool m_IsAuraOn = false;
    int m_nUserCid = 0;
    int m_nSkill_Id = 0;
    float m_fDelayedTime = 0;
    std::shared_ptr<GSArray> m_gsDmgArray;
};
