#pragma once

class AttackDamageManager;

/// Knows the damage queues of all monsters.
namespace GlobalDamageManager {

void Enlist(AttackDamageManager& queue); // passes a player's over
void Delist(AttackDamageManager& queue);
/// Before the own HP is set: the server's figure has counted what they hold.
void PlayAllEnemyAttackDamage();

} // namespace GlobalDamageManager
