#pragma once
#include "engine/Vector.h"

/// Angles with a side.
namespace VectorCalc {

/// 1 if the target direction lies to the right of `fwd` as seen with `up` upwards, -1 to the left, 0 if neither.
int AngleDir(Vector3 fwd, Vector3 targetDir, Vector3 up);
/// Degrees from one direction to the other, negative to the left of it.
float ContAngle(Vector3 fwd, Vector3 targetDir);

} // namespace VectorCalc
