/*
 * Adds one to the combo for a hit of the player's own that does at least 1 damage, however large.
 */
#include "presentation/BattleDisplay.h"

#include "combat/ComboCounter.h"
#include "net/wire/CombatPacketData.h"

COMPONENT(BattleDisplay);

void BattleDisplay::HandleOnHit(const AttackerPacketData& attacker, const VictimPacketData& victim) {
    if (attacker.isPlayerMine() && victim.damageAmount >= 1) ComboCounter::Instance()->AddCombo(1);
    PENDING("hit effects");
}
