#pragma once

class AttackDamageManager;

/// Knows the damage queues of all characters and monsters. The HP that the server sends already include the results
/// held back in them, so those are applied first.
namespace GlobalDamageManager {

void Enlist(AttackDamageManager& queue);
void Delist(AttackDamageManager& queue);
void PlayAllEnemyAttackDamage();     // the monsters', before setting a player's HP
void PlayAllCharacterAttackDamage(); // the players', before setting the HP of others

} // namespace GlobalDamageManager
