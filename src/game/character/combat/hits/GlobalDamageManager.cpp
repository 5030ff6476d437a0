#include "game/character/combat/hits/GlobalDamageManager.h"

#include "engine/PerRun.h"
#include "game/character/combat/hits/AttackDamageManager.h"

static PerRun<std::vector<Ref<AttackDamageManager>>> queues;

void GlobalDamageManager::Enlist(AttackDamageManager& queue) {
    std::erase(*queues, nullptr);
    queues->emplace_back(&queue);
}

void GlobalDamageManager::Delist(AttackDamageManager& queue) { std::erase(*queues, &queue); }

static void PlayDamage(bool ofMonsters) {
    for (const auto& queue : std::vector(*queues))
        if (queue && (queue->faction == Faction::Monster) == ofMonsters) queue->PlayAllAttackDamage();
}

void GlobalDamageManager::PlayAllEnemyAttackDamage() { PlayDamage(true); }
void GlobalDamageManager::PlayAllCharacterAttackDamage() { PlayDamage(false); }
