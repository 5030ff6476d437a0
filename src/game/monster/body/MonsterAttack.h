#pragma once

#include "engine/Component.h"
#include "game/character/combat/hits/AttackDamageManager.h"

class MonsterAI;
class MonsterHealth;

/// Reports a monster's attacks, and holds back their results until the hit is visible.
class MonsterAttack : public Component {
public:
    std::shared_ptr<AttackDamageManager> attackDamageManager;

    void SetupAttackDamageManager(MonsterHealth& health, AttackDamageManager::JudgementType judgementType);
    void broadCast_Attack(MonsterAI& monAI, int skillID); // 0: the normal attack

    void OnFrame() override;
    void OnQuit() override { attackDamageManager = nullptr; }
    void OnDestroy() override;
};
