#pragma once
#include "engine/Vector.h"

class ATRGrid;

/// The ground below an area of the world, which is looked for from the area's lower edge downwards.
namespace CommonUtil {

/// The world y of the current map's ground at x, that of the layer if it has some there; else the area's top.
float GetNearestGround(float x, Rect area, int layer);
inline float GetSpawnGround(float x, Rect area, int layer) { return GetNearestGround(x, area, layer); }

/// The row of the first ground tile, or mapHeight - 1. W and H are a tile's size.
int GetNearestGround_mapY(float W, float H, int mapWidth, int mapHeight, const ATRGrid& atrData, float x, Rect area);
int GetNearestGroundLine(float W, float H, int mapWidth, int mapHeight, const ATRGrid& atrData,
                         const ATRGrid& atrLineData, float x, Rect area);
/// Whether the area's tile lies strictly inside the map.
bool CheckSpawnXY(float W, float H, int mapWidth, int mapHeight, float x, Rect area);

} // namespace CommonUtil
