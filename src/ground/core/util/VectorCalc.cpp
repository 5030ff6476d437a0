/*
 * Measures the angle between two directions and takes its sign from the side on which the target
 * lies.
 */
#include "ground/core/util/VectorCalc.h"

#include <algorithm>
#include <numbers>

namespace VectorCalc {

int AngleDir(Vector3 fwd, Vector3 targetDir, Vector3 up) {
    const float side = Dot(Cross(fwd, targetDir), up);
    return (side > 0) - (side < 0);
}

float ContAngle(Vector3 fwd, Vector3 targetDir) {
    const float lengths = fwd.Length() * targetDir.Length();
    if (lengths == 0) return 0;
    // Rounding can push the quotient slightly beyond 1, where acos would return NaN.
    const float angle =
        std::acos(std::clamp(Dot(fwd, targetDir) / lengths, -1.f, 1.f)) * 180 / std::numbers::pi_v<float>;
    // From (0, 0, 1) to (-1, 0, 0) the side is -1, so the result is -90.
    return AngleDir(fwd, targetDir, {0, 1, 0}) == -1 ? -angle : angle;
}

} // namespace VectorCalc
