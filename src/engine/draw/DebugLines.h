#pragma once
#include "engine/Vector.h"

#include <vector>

/// Lines for developers. The client never shows them; the workbench's overlay does.
namespace DebugLines {

struct Line {
    Vector3 from, to;
    Color color;
    double until; // real time at which the line disappears
};
void Draw(Vector3 from, Vector3 to, Color color, float seconds);
const std::vector<Line>& Shown(); // the lines to show in this frame

} // namespace DebugLines
