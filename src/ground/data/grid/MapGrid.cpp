/*
 * Fills the map's tile grids from table rows and finds flat ground near a target. SettingMapSize
 * must come before Fill, which takes the size of the grids from it. Fill also writes below wall
 * and ground tiles, so the result depends on the order of the rows.
 */
#include "ground/data/grid/MapGrid.h"

#include "engine/Numbers.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/StageTiles.h"
#include "ground/data/tables/maps/cMap.h"

MapCell MapGrid::CellAt(Vector2 inMapSpace) {
    return {ToInt(inMapSpace.x / FixedTileWidth), ToInt(inMapSpace.y / FixedTileHeight)};
}

MapCell MapGrid::GetNearestFlatLand(int nDirection, int nSearchRange, bool, int nTargetX, int nTargetY) const {
    const int side = nDirection < 0 ? -1 : 1;
    // Direction 1, range 2 and column 10 check columns 12, 8, 11 and 9, in this order. Direction 0
    // counts as right.
    for (int distance = nSearchRange; distance > 0; distance--)
        for (const int x : {nTargetX + distance * side, nTargetX - distance * side}) {
            if (!atrData.Contains(x, nTargetY)) return {nTargetX, nTargetY};
            if (IsFlatLand(TileAt(x, nTargetY).tileATR)) return {x, nTargetY};
        }
    return {nTargetX + side * nSearchRange, nTargetY - nSearchRange};
}

void MapGrid::SettingMapSize(const MAPDATA& mapData) {
    mapWidth = mapData.Tile_Total_Width_Count();
    mapHeight = mapData.Tile_Total_Height_Count();
}

void MapGrid::Fill(const MAPDATA& mapData, std::span<const StageATR> rows) {
    MapATRList.clear();
    // One more than the size, as mapWidth and mapHeight are the highest indexes. New grids are
    // needed because copies of a grid share cells, so clearing in place would also empty those
    // copies.
    for (ATRGrid* grid : {&atrData, &atrLineData, &atrKeyData, &atrEndLineData})
        *grid = ATRGrid(mapWidth + 1, mapHeight + 1);

    for (const StageATR& row : rows) {
        const auto [dx, dy] =
            cMap::SegmentOffset(mapData.Map_Link, row.StageNumber, mapData.Tile_Width_Count, mapData.Tile_Height_Count);
        const int x = row.TileX + dx, y = row.TileY + dy;
        if (!atrData.Contains(x, y) || row.ATR.size() < 4) continue;
        const MapATR tile{x, y, row.ATR[0], row.ATR[1], row.ATR[2], row.ATR[3]};
        MapATRList.push_back(tile);
        atrData.Set(x, y, tile.ATRData);
        atrLineData.Set(x, y, tile.ATRLine);
        atrKeyData.Set(x, y, tile.ATRKey);
        atrEndLineData.Set(x, y, tile.ATREndLine);

        // A wall also fills the tile below it if that is air. Ground turns the tile below it into one that pushes
        // characters up to the surface.
        const int kind = tile.ATRData & 15;
        if (ExtendedATR::GetATRInfo(kind).IsWall()) {
            if (atrData(x, y + 1) == 0) atrData.Set(x, y + 1, kind);
        } else if (ExtendedATR::GetATRInfo(kind).HasSurface()) {
            atrData.Set(x, y + 1, static_cast<int>(TILEATR::PushUp));
            // The tile below gets the same line as its ground, so IsGround gives the same answer
            // for both.
            atrLineData.Set(x, y + 1, tile.ATRLine);
        }
    }
}
