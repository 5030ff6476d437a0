#pragma once
#include "engine/Vector.h"
#include "ground/data/grid/ATRGrid.h"
#include "ground/data/grid/TileAttributes.h"
#include "ground/data/tables/maps/MapATR.h"

#include <optional>
#include <span>
#include <vector>

struct MAPDATA;
struct StageATR;

/// Where characters can walk and climb in a map. Platforms and ropes are numbered as "lines", and routes lead from line
/// to line. "Map space" is in world units with y downwards. GameSettingsManager is the grid of the current map.
class MapGrid {
public:
    static constexpr float FixedTileWidth = 0.32f, FixedTileHeight = 0.16f;
    static constexpr float FixedOffset = 0.001f; // distance kept from walls and ceilings
    static constexpr float tileWidth = FixedTileWidth, tileHeight = FixedTileHeight;

    /// A key combines a direction and an action.
    struct eATRKeyDir {
        enum : int {
            NONE = 0, UP = 1, DOWN = 2, LEFT = 4, RIGHT = 8, UP_LEFT = 5, UP_RIGHT = 9, DOWN_LEFT = 6, DOWN_RIGHT = 10
        };
    };
    struct eATRKeyAction {
        enum : int { NONE = 0, JUMP = 16, JUMPx2 = 32, N_JUMPx2 = 48, D_JUMPx2 = 64, TELEPORT = 128 };
    };

    int mapWidth = 0, mapHeight = 0; // highest column and row
    ATRGrid atrData;                 // TILEATR codes
    ATRGrid atrLineData;             // above 0: the number of the tile's line
    ATRGrid atrKeyData;              // the key to press here to leave the line
    ATRGrid atrEndLineData;          // the number of the line to which this key leads
    std::vector<MapATR> MapATRList;  // all tiles that aren't air

    const ExtendedATR& TileAt(int x, int y) const { return ExtendedATR::GetATRInfo(atrData(x, y)); } // air outside
    static MapCell CellAt(Vector2 inMapSpace);
    static bool IsFlatLand(TILEATR atrTile) { return atrTile >= TILEATR::HighLand && atrTile <= TILEATR::LowLand; }
    /// Finds flat ground in the target's row. Starts at the largest distance, and on the side of `nDirection`.
    MapCell GetNearestFlatLand(int nDirection, int nSearchRange, bool bCanSamePlace, int nTargetX, int nTargetY) const;

    void SettingMapSize(const MAPDATA& mapData);
    /// Creates the grids at the map's size and fills them from a field map's rows, which already contain the lines.
    void Fill(const MAPDATA& mapData, std::span<const StageATR> rows);

    // Lines (MapLines.cpp).

    bool IsGround(int nPlaceX, int nPlaceY) const { return atrLineData(nPlaceX, nPlaceY) > 0; }
    /// Finds the line at or below a tile. Returns that line's tile, or the tile itself if there is none.
    MapCell GetMapXYtoMapXY(int inMapX, int inMapY) const;
    /// The tiles where the hero must change to another line, on a route with the fewest changes.
    std::optional<std::vector<MapATR>> FindRoute(int curATRLine, int findATRLine) const;

    struct Teleport {
        Vector2 from, to; // in pixels
    };
    /// Calculates lines, keys and MapATRList from atrData only.
    void DeriveLines(std::span<const Teleport> teleports = {});

    // Timed moves (TimedMove.cpp).

    float timeStep = 0.1f; // in seconds
    /// Where a dash or leap ends, in map space. Speeds and duration are given in hundredths.
    Vector2 EndOfMove(Vector2 startPos, int facingDirection, int speedx, int speedy, int duration) const;
};
