#pragma once
#include "engine/Vector.h"

/// Signed angles.
namespace VectorCalc {

/// 1 if the target direction is to the right of `fwd`, seen with `up` pointing upwards; -1 if to the left, 0 if
/// neither.
int AngleDir(Vector3 fwd, Vector3 targetDir, Vector3 up);
/// The angle between the directions in degrees, negative if the target is to the left.
float ContAngle(Vector3 fwd, Vector3 targetDir);

} // namespace VectorCalc
