#pragma once

class AttackDamageManager;

/// Knows the damage queues of all who fight. The server's figure of somebody's HP has counted what they hold, so that
/// lands first.
namespace GlobalDamageManager {

void Enlist(AttackDamageManager& queue);
void Delist(AttackDamageManager& queue);
void PlayAllEnemyAttackDamage();     // the monsters', before the own HP is set
void PlayAllCharacterAttackDamage(); // the players', before a monster's is

} // namespace GlobalDamageManager
