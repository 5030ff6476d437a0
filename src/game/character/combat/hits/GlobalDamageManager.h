#pragma once

class AttackDamageManager;

/// Knows the damage queues of all who fight. The server's figure of somebody's HP has counted what they hold, so that
/// lands first.
namespace GlobalDamageManager {

void Enlist(AttackDamageManager& queue);
void Delist(AttackDamageManager& queue);
void PlayAllEnemyAttackDamage();     // the monsters', before a player's HP is set
void PlayAllCharacterAttackDamage(); // the players', before a monster's or another player's is

} // namespace GlobalDamageManager
