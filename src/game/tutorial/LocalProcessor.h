#pragma once
#include "game/tutorial/Fighter.h"

struct CheckHitData;

/// Deals the own character's damage without a server, as in the prologue. Only basic attacks and pets' skills hurt,
/// and only monsters; its energy never runs out.
namespace LocalProcessor {

using Fighter = GameScene_Tutorial::Fighter;

void Execute(CheckHitData& data);
void PlayerDoDamage(const CheckHitData& data);
/// `atkType` is an eAttackProtocolType. For a pet's skill `skillID` is the pet's slot.
int CalculateDamage(const Fighter& attacker, const Fighter& defender, int atkType, int skillID);

} // namespace LocalProcessor
