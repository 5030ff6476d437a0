#pragma once
#include "engine/Vector.h"

#include <memory>

class ByteArray;

/// Positions as attack messages carry them, in whole hundredths of a world unit.
namespace AttackPosition {

/// Where the attacker's object stands, and where it looks: 9 bytes.
std::shared_ptr<ByteArray> ClientInfo(float x, float y, bool isFacingRight);
/// Where in the map a skill takes it: 8 bytes, y negated.
std::shared_ptr<ByteArray> End(Vector2 position);

} // namespace AttackPosition
