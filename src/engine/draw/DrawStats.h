#pragma once
#include <cstddef>

/// Statistics of the last drawn frame.
struct DrawStats {
    int drawCalls = 0;
    int modelCalls = 0;        // the draw calls for models, mostly figures
    int renderersLookedAt = 0; // renderers that all cameras checked, visible or not
    int texturesToCome = 0;    // textures drawn blank, as their pixels aren't decoded or uploaded yet
    size_t uploadedBytes = 0;  // vertices, colours, triangles and texels sent to the GPU
};
inline DrawStats drawStats;
