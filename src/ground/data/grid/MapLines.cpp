/*
 * Works out platforms, ropes and the keys that lead between them from the tile codes, and searches
 * routes over them. DeriveLines numbers the platforms and then the ropes, lets SetKeys link
 * neighbouring lines, adds teleports and lists the result in MapATRList. FindRoute reads only that
 * list, so it must be filled first, here or by Fill.
 */
#include "engine/Numbers.h"
#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/maps/cMap.h"

#include <map>

namespace {

using Dir = MapGrid::eATRKeyDir;
using Action = MapGrid::eATRKeyAction;

bool Climbs(int code) { return ExtendedATR::GetATRInfo(code).IsClimb(); }
bool Carries(int code) {
    const ExtendedATR& tile = ExtendedATR::GetATRInfo(code);
    return code != 0 && !tile.IsWall() && !tile.IsCeiling() && !tile.IsClimb() && !tile.IsPushUp();
}
/// Whether a rope may end at such a tile. Slopes that rise to the left aren't included.
bool TakesClimbers(int code) { return (code >= 1 && code <= 10) || code >= 28; }

/// Gives each group of connected tiles of one kind the next line number.
void NumberLines(MapGrid& grid, bool (*isOfKind)(int), int& lineIndex) {
    std::vector<MapCell> open;
    const auto take = [&](int x, int y, int line) {
        // Outside of the grid the line also reads as 0, so Contains must be asked too.
        if (grid.atrLineData(x, y) != 0 || !grid.atrLineData.Contains(x, y) || !isOfKind(grid.atrData(x, y)))
            return false;
        // Numbered before it is visited, so a tile enters the stack only once.
        grid.atrLineData.Set(x, y, line);
        open.push_back({x, y});
        return true;
    };
    for (int y = 0; y <= grid.mapHeight; y++)
        for (int x = 0; x <= grid.mapWidth; x++) {
            // The number goes up only if a tile starts a group. The caller's counter runs on: if
            // platforms end at 4, ropes begin at 5.
            if (take(x, y, lineIndex + 1)) lineIndex++;
            while (!open.empty()) {
                const MapCell cell = open.back();
                open.pop_back();
                // Visits the 3 by 3 block, so diagonal tiles connect: 5 gives x + 1 and y + 0. The
                // centre, 4, is refused because it has its number already.
                for (int around = 0; around < 9; around++)
                    take(cell.x + around % 3 - 1, cell.y + around / 3 - 1, lineIndex);
            }
        }
}

/// The next row above (step -1) or below (1) whose tile isn't empty. The result is outside of the grid if there is
/// none.
int NextFilledRow(const MapGrid& grid, int x, int y, int step) {
    do y += step;
    while (grid.atrData.Contains(x, y) && grid.atrData(x, y) == 0);
    return y;
}

void SetKeys(MapGrid& grid, int x, int y) {
    const int line = grid.atrLineData(x, y);
    if (line < 1) return;
    // A tile holds one key, so a later link replaces an earlier one: down wins over up.
    const auto link = [&](int row, bool (*fits)(int), int key) {
        const int endLine = grid.atrLineData(x, row);
        if (endLine < 1 || endLine == line || !fits(grid.atrData(x, row))) return;
        grid.atrKeyData.Set(x, y, key);
        grid.atrEndLineData.Set(x, y, endLine);
    };
    if (Climbs(grid.atrData(x, y))) {
        link(y - 1, TakesClimbers, Dir::UP);
        link(NextFilledRow(grid, x, y, 1), TakesClimbers, Dir::DOWN);
    } else {
        // A rope 4 rows up gives UP + JUMP = 17, one 12 rows up UP + JUMPx2 = 33. Without any tile
        // above, the row is -1, where link finds no line.
        const int rise = y - NextFilledRow(grid, x, y, -1);
        const int jump = rise == 1 ? Action::NONE : rise < 10 ? Action::JUMP : Action::JUMPx2;
        if (rise < 20) link(y - rise, Climbs, Dir::UP + jump);
        link(y + 1, Climbs, Dir::DOWN);
    }
}

/// Finds flat ground above (step -1) or below (1) a pixel, starting with the pixel's own tile. A pixel on the right or
/// lower edge of a tile belongs to that tile.
std::optional<MapCell> FlatLineFrom(const MapGrid& grid, Vector2 pixel, int step) {
    // With a size of 32, pixel 64 gives 2 - 1 = 1 and pixel 65 gives 2.
    const auto tileOf = [](int at, int size) { return at / size - (at % size == 0); };
    const int x = tileOf(ToInt(pixel.x), cMap::BaseTileWidth);
    for (int y = tileOf(ToInt(pixel.y), cMap::BaseTileHeight); grid.atrData.Contains(x, y); y += step)
        if (MapGrid::IsFlatLand(grid.TileAt(x, y).tileATR) && grid.IsGround(x, y)) return MapCell{x, y};
    return std::nullopt;
}

} // namespace

void MapGrid::DeriveLines(std::span<const Teleport> teleports) {
    for (ATRGrid* grid : {&atrLineData, &atrKeyData, &atrEndLineData}) *grid = ATRGrid(mapWidth + 1, mapHeight + 1);
    int lineIndex = 0;
    NumberLines(*this, Carries, lineIndex);
    NumberLines(*this, Climbs, lineIndex);
    // Needs all line numbers, since a key is stored with the line at its other end.
    for (int y = 1; y < mapHeight; y++)
        for (int x = 0; x <= mapWidth; x++) SetKeys(*this, x, y);

    for (const Teleport& teleport : teleports) {
        const auto from = FlatLineFrom(*this, teleport.from, -1), to = FlatLineFrom(*this, teleport.to, 1);
        if (!from || !to) continue;
        atrKeyData.Set(from->x, from->y, Action::TELEPORT);
        atrEndLineData.Set(from->x, from->y, atrLineData(to->x, to->y));
    }

    MapATRList.clear();
    for (int y = 0; y <= mapHeight; y++)
        for (int x = 0; x <= mapWidth; x++) {
            // Marks tiles without a line. This comes last, because NumberLines takes only tiles
            // that hold 0.
            if (atrLineData(x, y) == 0) atrLineData.Set(x, y, -1);
            if (atrData(x, y) > 0)
                MapATRList.push_back({x, y, atrData(x, y), atrLineData(x, y), atrKeyData(x, y), atrEndLineData(x, y)});
        }
}

std::optional<std::vector<MapATR>> MapGrid::FindRoute(int curATRLine, int findATRLine) const {
    if (curATRLine == 0 || findATRLine == 0) return std::nullopt;
    std::map<int, std::vector<MapATR>> routes{{curATRLine, {}}};
    std::vector<int> reached{curATRLine};
    // Searches breadth first, so the first route to a line has the fewest changes. Counts by index
    // because push_back may move the elements.
    for (size_t next = 0; next < reached.size(); next++) {
        const int line = reached[next];
        // If both lines are the same, the route is empty, not nullopt.
        if (line == findATRLine) return routes[line];
        for (const MapATR& tile : MapATRList) {
            if (tile.ATRLine != line || line == 0 || tile.ATRKey == 0 || routes.contains(tile.ATREndLine)) continue;
            routes[tile.ATREndLine] = routes[line];
            routes[tile.ATREndLine].push_back(tile);
            reached.push_back(tile.ATREndLine);
        }
    }
    return std::nullopt;
}

MapCell MapGrid::GetMapXYtoMapXY(int inMapX, int inMapY) const {
    for (int y = inMapY; atrData.Contains(inMapX, y); y++) {
        // Comes first because Fill can give the push-up tile a line number as well; the other
        // check would then return the tile inside the ground.
        if (TileAt(inMapX, y).IsPushUp() && IsGround(inMapX, y - 1)) return {inMapX, y - 1};
        if (IsGround(inMapX, y)) return {inMapX, y};
    }
    return {inMapX, inMapY};
}
