#pragma once
#include "engine/Ref.h"
#include "game/character/combat/hits/CombatPacketData.h"

class ACharacterHealth;

/// Holds back the server's results of one character's or monster's attacks until the animation shows the hit, for two
/// seconds at most. A hit is identified by its skill and its number within the attack, from 1. Each result is applied
/// once.
class AttackDamageManager : public Mortal {
public:
    /// When results arrive. DamageFirst: before the hit is shown, without a request; RequestFirst: as the reply to a
    /// hit check.
    enum class JudgementType : int { DamageFirst = 0, RequestFirst = 1 };
    using DelDoDamage = std::function<void(const DamagePacketData&)>;
    static constexpr float TimeToLive = 2;

    /// `characterHealth` must already have its faction.
    AttackDamageManager(const Ref<ACharacterHealth>& characterHealth, JudgementType judgementType);
    AttackDamageManager(const AttackDamageManager&) = delete;

    void OnCheckHit(int SkillId, int AttackCount);
    void OnDoHit(int SkillId, int AttackCount);
    void OnCheckAndDoHit(int SkillId, int AttackCount);
    void OnReceiveDamage(int SkillId, int AttackCount, DelDoDamage DoDamage, DamagePacketData packetData);

    void Update(); // call in each frame
    /// Applies all results that are held back. Results that are still expected are applied as soon as they arrive.
    void PlayAllAttackDamage();
    void ClearAllAttackDamage() { entries.clear(); }
    void OnDestroy(); // applies all results; the destructor would drop them

    const Faction faction;

private:
    using Results = std::vector<std::pair<DelDoDamage, DamagePacketData>>;
    struct AttackDamage {
        int skillId, attackCount;
        double destroyTime;
        bool AlreadyDoHit = false;
        Results held;
    };
    std::vector<AttackDamage>::iterator GetHit(int SkillId, int AttackCount); // returns the oldest entry for this hit
    void Execute(const std::function<bool(const AttackDamage&)>& isDue);

    const JudgementType judgementType;
    std::vector<AttackDamage> entries; // oldest first
};
