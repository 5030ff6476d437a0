#include "engine/Numbers.h"
#include "ground/core/Debugs.h"
#include "ground/data/grid/MapGrid.h"

namespace {

constexpr float Gravity = 10, FastestFall = 6;

/// Moves the point to the surface of its tile. If that is a push-up tile, the tile above is used.
void Snap(const MapGrid& grid, Vector2& at, MapCell& cell) {
    if (grid.TileAt(cell.x, cell.y).IsPushUp()) cell.y--;
    const ExtendedATR& tile = grid.TileAt(cell.x, cell.y);
    if (!tile.HasSurface()) return Debugs::Log(tile.IsPushUp() ? "Tile above push up is push up!" : "Map Exception!");

    const float across = at.x / MapGrid::FixedTileWidth - cell.x;
    at.y = cell.y * MapGrid::FixedTileHeight + tile.SurfaceDepth(across) * MapGrid::FixedTileHeight;
    // Otherwise a surface on the tile's edge would count as the neighbouring tile's.
    if (tile.tileATR == TILEATR::HighLand) at.y += 0.0001f;
    if (tile.tileATR == TILEATR::LowLand) at.y -= 0.0001f;
}

float Within(float value, float low, float high) { return value < low ? low : std::min(value, high); }

} // namespace

Vector2 MapGrid::EndOfMove(Vector2 startPos, int facingDirection, int speedx, int speedy, int duration) const {
    MapCell cell = CellAt(startPos);
    if (duration < 1 || !(timeStep > 0) || !atrData.Contains(cell.x, cell.y)) return startPos;

    // calculated in single precision, so that a duration of 40 gives 4 steps
    const int steps = ToInt(duration * 0.01f / timeStep) + 1;
    const int dir = speedx < 0 ? -facingDirection : facingDirection;
    const float dx = speedx * dir * 0.01f * timeStep;
    float vy = speedy * 0.01f;
    Vector2 at = startPos;

    for (int step = 0; step < steps; step++) {
        if (TileAt(cell.x, cell.y).IsAir() || vy < 0) vy = std::min(FastestFall, vy + Gravity * timeStep);
        at.x = Within(at.x + dx, FixedTileWidth, (mapWidth - 1) * FixedTileWidth);
        at.y = Within(at.y + timeStep * vy, FixedTileHeight, (mapHeight - 1) * FixedTileHeight);
        MapCell next = CellAt(at);

        if (const ExtendedATR& side = TileAt(next.x, cell.y); side.IsWall() && side.Faces(dir)) {
            at.x = dir < 0 ? cell.x * FixedTileWidth + FixedOffset : next.x * FixedTileWidth - FixedOffset;
            next.x = cell.x;
        }
        if (vy <= 0 && TileAt(cell.x, next.y).IsCeiling()) {
            next.y = cell.y;
            at.y = cell.y * FixedTileHeight + FixedOffset;
        }
        // A fast fall may skip whole rows of ground in one step, so check them all.
        for (int row = cell.y + 1; vy > 0 && row < next.y; row++)
            if (TileAt(next.x, row).IsLand()) next.y = row;

        const ExtendedATR& tile = TileAt(next.x, next.y);
        if (tile.IsLand() && (vy > 0 || tile.IsPushUp() || (tile.IsSlope() && tile.Faces(dir)))) {
            Snap(*this, at, next);
            vy = std::min(vy, 0.f);
        }
        cell = next;
    }
    return at;
}
