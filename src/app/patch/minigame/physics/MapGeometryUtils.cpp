/*
 * Turns a grid of tiles into the polylines of a level. GetGeometryData scans the grid and hands
 * the first tile of each line to a tracer, which follows the line and sets its tiles to None, so
 * that the scan doesn't find them again. Everything is measured in tiles, with y pointing up,
 * until the last step scales all the lines.
 */
#include "app/patch/minigame/physics/MapGeometryUtils.h"

#include "ground/data/grid/TileAttributes.h"

#include <algorithm>
#include <utility>

namespace MapPhsysics::MapGeometryUtils {
namespace {

using enum TILEATR;
using Type = Line::LineType;

// The ground in one tile, from its left end to its right. Follow compares these values exactly,
// and `dir` is a slope, not a unit vector: {1, 2} climbs two tiles for each tile to the right.
struct Ground {
    TILEATR atr;
    Vector2 enters, leaves; // relative to the tile's upper left corner
    Vector2 dir;
};
// Steep slopes need two tiles in a column: DeepAscendDown leaves at (0.5, 0), the same point where
// DeepAscendUp enters in the tile above.
constexpr Ground grounds[] = {
    {HighLand, {0, 0}, {1, 0}, {1, 0}},
    {MidLand, {0, -.5f}, {1, -.5f}, {1, 0}},
    {LowLand, {0, -1}, {1, -1}, {1, 0}},
    {DeepAscendDown, {0, -1}, {.5f, 0}, {1, 2}},
    {DeepAscendUp, {.5f, -1}, {1, 0}, {1, 2}},
    {ShallowAscendDown, {0, -1}, {1, -.5f}, {2, 1}},
    {ShallowAscendUp, {0, -.5f}, {1, 0}, {2, 1}},
    {NormalAscend, {0, -1}, {1, 0}, {1, 1}},
    {HorizontalRope, {0, -.5f}, {1, -.5f}, {0, 0}},
    {DeepDescendDown, {.5f, 0}, {1, -1}, {1, -2}},
    {DeepDescendUp, {0, 0}, {.5f, -1}, {1, -2}},
    {ShallowDescendDown, {0, -.5f}, {1, -1}, {2, -1}},
    {ShallowDescendUp, {0, 0}, {1, -.5f}, {2, -1}},
    {NormalDescend, {0, 0}, {1, -1}, {1, -1}},
};

const Ground* GroundOf(TILEATR atr) {
    const auto found = std::ranges::find(grounds, atr, &Ground::atr);
    return found == std::end(grounds) ? nullptr : found;
}

// Places outside the grid count as None, so the tracers can look past the edges.
TILEATR At(const Grid& grid, int x, int y) {
    return x >= 0 && x < std::ssize(grid) && y >= 0 && y < std::ssize(grid[x]) ? grid[x][y] : None;
}

// Rows count downwards but y points up, so tile (3, 2) has its corner at (3, -2).
Vector2 Corner(int x, int y) { return {static_cast<float>(x), static_cast<float>(-y)}; }

/// Moves to the next tile whose ground continues this one's.
const Ground* Follow(const Grid& grid, const Ground& ground, int& x, int& y) {
    // The first match wins: straight on, then up or down to the right, then the same column. A
    // smaller y is the row above.
    constexpr std::pair<int, int> steps[] = {{1, 0}, {1, -1}, {1, 1}, {0, -1}, {0, 1}};
    for (const auto& [dx, dy] : steps) {
        const Ground* next = GroundOf(At(grid, x + dx, y + dy));
        // NormalAscend leaves at (1, 0). The next one, up to the right, has its corner at (1, 1)
        // and enters at (0, -1) from there, so they meet.
        if (!next || Corner(dx, dy) + next->enters != ground.leaves) continue;
        // Ropes only join ropes, and a step within a column must keep the slope.
        if ((next->atr == HorizontalRope) != (ground.atr == HorizontalRope) || (dx == 0 && next->dir != ground.dir))
            continue;
        x += dx;
        y += dy;
        return next;
    }
    return nullptr;
}

/// Removes a straight row of equal tiles and returns the line along it.
Line Run(Grid& grid, int x, int y, int dx, int dy, Type type, float inset) {
    const Vector2 shift{inset, 0}, start = Corner(x, y) + shift;
    // Without the test for None, a run of None would go on outside the grid, where At also gives
    // None.
    for (const TILEATR atr = At(grid, x, y); atr != None && At(grid, x, y) == atr; x += dx, y += dy) grid[x][y] = None;
    // The end is the corner of the tile after the last: three wall tiles down from (2, 1) reach
    // from y -1 to -4.
    return {type, {start, Corner(x, y) + shift}};
}

} // namespace

Vector2 GetATRDir(TILEATR atr) { return IsLandLine(atr) ? GroundOf(atr)->dir : Vector2{}; }
bool IsLandLine(TILEATR atr) { return GroundOf(atr); }
bool IsWallLine(TILEATR atr) { return atr == RightWall || atr == LeftWall || atr == Ceiling; }
bool IsClimbLine(TILEATR atr) { return atr == Rope || atr == Ladder; }

// Adds a point only where the slope changes or the ground ends, so three HighLand tiles from (0,
// 0) give just (0, 0) and (3, 0).
Line GetLandLine(Grid& grid, int x, int y) {
    // a steep slope starts one tile lower
    if (At(grid, x, y) == DeepAscendUp && At(grid, x, y + 1) == DeepAscendDown) y++;
    Line line;
    for (const Ground* ground = GroundOf(At(grid, x, y)); ground;) {
        if (line.vertices.empty()) line.AddPoint(Corner(x, y) + ground->enters);
        grid[x][y] = None;
        // Must be taken before Follow, which moves x and y to the next tile.
        const Vector2 end = Corner(x, y) + ground->leaves;
        const Ground* next = Follow(grid, *ground, x, y);
        if (!next || next->dir != ground->dir) line.AddPoint(end);
        ground = next;
    }
    return line;
}

// The line lies on the open side of the wall: the right edge of LeftWall tiles, the left edge of
// RightWall tiles.
Line GetWallLine(Grid& grid, int x, int y) {
    if (At(grid, x, y) == Ceiling) return Run(grid, x, y, 1, 0, Type::Ceiling, 0);
    if (At(grid, x, y) == LeftWall) return Run(grid, x, y, 0, 1, Type::LeftWall, 1);
    return Run(grid, x, y, 0, 1, Type::RightWall, 0);
}

Line GetClimbLine(Grid& grid, int x, int y) { return Run(grid, x, y, 0, 1, Type::Ladder, 0.5f); }

// Puts the floor on top of the bottom row and the walls at x 0 and w - 1. In a grid of 10 by 5 the
// floor is at y -4 and the right wall at x 9. The lines overlap at the corners, which leaves no
// gaps.
std::vector<Line> GetMapBoundaryLine(const Grid& grid) {
    const float w = static_cast<float>(grid.size()), h = grid.empty() ? 0 : static_cast<float>(grid[0].size());
    return {{Type::Land, {{-1, 1 - h}, {w, 1 - h}}},
            {Type::Ceiling, {{-1, 0}, {w, 0}}},
            {Type::LeftWall, {{0, 1}, {0, -h}}},
            {Type::RightWall, {{w - 1, 1}, {w - 1, -h}}}};
}

std::vector<Line> GetGeometryData(Grid& grid, float tileWidth, float tileHeight) {
    std::vector<Line> lines;
    // Columns must go from left to right: Follow never moves left, so a line met in its middle
    // would be split.
    for (int x = 0; x < std::ssize(grid); x++)
        for (int y = 0; y < std::ssize(grid[x]); y++) {
            if (IsLandLine(grid[x][y])) lines.push_back(GetLandLine(grid, x, y));
            else if (IsWallLine(grid[x][y])) lines.push_back(GetWallLine(grid, x, y));
            else if (IsClimbLine(grid[x][y])) lines.push_back(GetClimbLine(grid, x, y));
        }
    // The boundary is in tiles as well, so it has to be added before the scaling.
    std::ranges::move(GetMapBoundaryLine(grid), std::back_inserter(lines));
    for (Line& line : lines) line.Scale(tileWidth, tileHeight);
    return lines;
}

} // namespace MapPhsysics::MapGeometryUtils
