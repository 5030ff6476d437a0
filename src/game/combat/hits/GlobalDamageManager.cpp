#include "game/combat/hits/GlobalDamageManager.h"

#include "engine/PerRun.h"
#include "game/combat/hits/AttackDamageManager.h"

static PerRun<std::vector<Ref<AttackDamageManager>>> enemyDamageManagerList;

void GlobalDamageManager::Enlist(AttackDamageManager& queue) {
    if (queue.faction != Faction::Monster) return;
    std::erase(*enemyDamageManagerList, nullptr);
    enemyDamageManagerList->emplace_back(&queue);
}

void GlobalDamageManager::Delist(AttackDamageManager& queue) { std::erase(*enemyDamageManagerList, &queue); }

void GlobalDamageManager::PlayAllEnemyAttackDamage() {
    for (const auto& queue : std::vector(*enemyDamageManagerList))
        if (queue) queue->PlayAllAttackDamage();
}
