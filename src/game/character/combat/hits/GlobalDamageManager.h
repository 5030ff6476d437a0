#pragma once

class AttackDamageManager;

/// Functions for the damage queues of all characters and monsters. The HP values that the server sends already include
/// the results that are still held back, so those are applied first.
namespace GlobalDamageManager {

void Enlist(AttackDamageManager& queue);
void Delist(AttackDamageManager& queue);
// applies the monsters' results; call before setting the HP of anyone except monsters
void PlayAllEnemyAttackDamage();
// applies the players' results; call before setting the HP of anyone except the hero
void PlayAllCharacterAttackDamage();

} // namespace GlobalDamageManager
