#pragma once
#include "engine/Vector.h"

#include <memory>

class ByteArray;

/// Positions in attack messages, as whole hundredths of a world unit.
namespace AttackPosition {

/// The position of the attacker's object and the direction it faces: 9 bytes.
std::shared_ptr<ByteArray> ClientInfo(float x, float y, bool isFacingRight);
/// The map position to which a skill moves the attacker: 8 bytes, with y negated.
std::shared_ptr<ByteArray> End(Vector2 position);

} // namespace AttackPosition
