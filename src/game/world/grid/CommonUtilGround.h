#pragma once
#include "engine/Vector.h"

class ATRGrid;

/// Finds the ground below an area, searching downwards from the area's lower edge.
namespace CommonUtil {

/// The y of the current map's ground at x, in world units, preferably on that layer. If there is no ground, returns the
/// area's top.
float GetNearestGround(float x, Rect area, int layer);
inline float GetSpawnGround(float x, Rect area, int layer) { return GetNearestGround(x, area, layer); }

/// The row of the first ground tile, or mapHeight - 1. W and H are the size of a tile.
int GetNearestGround_mapY(float W, float H, int mapWidth, int mapHeight, const ATRGrid& atrData, float x, Rect area);
int GetNearestGroundLine(float W, float H, int mapWidth, int mapHeight, const ATRGrid& atrData,
                         const ATRGrid& atrLineData, float x, Rect area);
/// Whether the area's tile is inside the map, and not in its first column or row.
bool CheckSpawnXY(float W, float H, int mapWidth, int mapHeight, float x, Rect area);

} // namespace CommonUtil
