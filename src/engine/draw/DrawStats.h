#pragma once
#include <cstddef>

/// What drawing the last frame took.
struct DrawStats {
    int drawCalls = 0;
    size_t uploadedBytes = 0; // vertices, colours, triangles and texels that went to the graphics processor
};
inline DrawStats drawStats;
