#pragma once
#include "app/patch/minigame/physics/Line.h"

enum class TILEATR : int;

/// Traces the lines of a grid of tiles, for those who make levels. What is traced is cleared from the grid.
namespace MapPhsysics::MapGeometryUtils {

using Grid = std::vector<std::vector<TILEATR>>; // [x][y], rows from the top

std::vector<Line> GetGeometryData(Grid& mapATRData, float tileWidth, float tileHeight);

// In tiles, y up.
Line GetLandLine(Grid& grid, int x, int y);
Line GetWallLine(Grid& grid, int x, int y);
Line GetClimbLine(Grid& grid, int x, int y);
std::vector<Line> GetMapBoundaryLine(const Grid& grid);

Vector2 GetATRDir(TILEATR atr);
bool IsLandLine(TILEATR atr);
bool IsWallLine(TILEATR atr);
bool IsClimbLine(TILEATR atr);

} // namespace MapPhsysics::MapGeometryUtils
