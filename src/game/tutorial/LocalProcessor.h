#pragma once
#include "game/tutorial/Fighter.h"

struct CheckHitData;

/// Calculates the hero's damage without a server, for the prologue. Only basic attacks and pets' skills do damage, and
/// only to monsters; the hero's energy never runs out.
namespace LocalProcessor {

using Fighter = GameScene_Tutorial::Fighter;

void Execute(CheckHitData& data);
void PlayerDoDamage(const CheckHitData& data);
/// `atkType` is an eAttackProtocolType. For a pet's skill, `skillID` is the pet's slot.
int CalculateDamage(const Fighter& attacker, const Fighter& defender, int atkType, int skillID);

} // namespace LocalProcessor
