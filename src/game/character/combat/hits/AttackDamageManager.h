#pragma once
#include "engine/Ref.h"
#include "game/character/combat/hits/CombatPacketData.h"

class ACharacterHealth;

/// Holds the server's results of one character's or monster's attacks back until the blow is seen to land, two seconds
/// at most. A blow is known by its skill and its number within the attack, from 1. Each result lands once.
class AttackDamageManager : public Mortal {
public:
    /// Whether results come by themselves, ahead of the blow, or in answer to a checked hit.
    enum class JudgementType : int { DamageFirst = 0, RequestFirst = 1 };
    using DelDoDamage = std::function<void(const DamagePacketData&)>;
    static constexpr float TimeToLive = 2;

    /// The health has its faction by now.
    AttackDamageManager(const Ref<ACharacterHealth>& characterHealth, JudgementType judgementType);
    AttackDamageManager(const AttackDamageManager&) = delete;

    void OnCheckHit(int SkillId, int AttackCount);
    void OnDoHit(int SkillId, int AttackCount);
    void OnCheckAndDoHit(int SkillId, int AttackCount);
    void OnReceiveDamage(int SkillId, int AttackCount, DelDoDamage DoDamage, DamagePacketData packetData);

    void Update(); // each frame
    /// What is held lands now, and what is still expected as soon as it comes.
    void PlayAllAttackDamage();
    void ClearAllAttackDamage() { entries.clear(); }
    void OnDestroy(); // lets all land; just destroying the queue drops it

    const Faction faction;

private:
    using Results = std::vector<std::pair<DelDoDamage, DamagePacketData>>;
    struct AttackDamage {
        int skillId, attackCount;
        double destroyTime;
        bool AlreadyDoHit = false;
        Results held;
    };
    std::vector<AttackDamage>::iterator GetHit(int SkillId, int AttackCount); // the oldest
    void Execute(const std::function<bool(const AttackDamage&)>& isDue);

    const JudgementType judgementType;
    std::vector<AttackDamage> entries; // oldest first
};
