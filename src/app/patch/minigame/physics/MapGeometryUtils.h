#pragma once
#include "app/patch/minigame/physics/Line.h"

enum class TILEATR : int;

/// Finds the lines in a grid of tiles, for creating levels. The tiles of each line are removed from the grid.
namespace MapPhsysics::MapGeometryUtils {

using Grid = std::vector<std::vector<TILEATR>>; // [x][y], with the top row first

std::vector<Line> GetGeometryData(Grid& mapATRData, float tileWidth, float tileHeight);

// In tiles; y points up.
Line GetLandLine(Grid& grid, int x, int y);
Line GetWallLine(Grid& grid, int x, int y);
Line GetClimbLine(Grid& grid, int x, int y);
std::vector<Line> GetMapBoundaryLine(const Grid& grid);

Vector2 GetATRDir(TILEATR atr);
bool IsLandLine(TILEATR atr);
bool IsWallLine(TILEATR atr);
bool IsClimbLine(TILEATR atr);

} // namespace MapPhsysics::MapGeometryUtils
