#pragma once
#include <cstddef>

/// What drawing the last frame took.
struct DrawStats {
    int drawCalls = 0;
    int modelCalls = 0;        // of those, for models: figures, most of all
    int renderersLookedAt = 0; // by all cameras, whether they were in sight or not
    int texturesToCome = 0;    // drawn blank, as their pixels aren't decoded yet
    size_t uploadedBytes = 0;  // vertices, colours, triangles and texels that went to the graphics processor
};
inline DrawStats drawStats;
