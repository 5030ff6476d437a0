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

/// What can be walked on and climbed in a map, and the lines (stretches of ground, ropes) that routes are made of.
/// "Map space" is in world units with y downwards. The current map's is GameSettingsManager itself.
class MapGrid {
public:
    static constexpr float FixedTileWidth = 0.32f, FixedTileHeight = 0.16f;
    static constexpr float FixedOffset = 0.001f; // kept from walls and ceilings
    static constexpr float tileWidth = FixedTileWidth, tileHeight = FixedTileHeight;

    /// A key is a direction plus an action.
    struct eATRKeyDir {
        enum : int {
            NONE = 0, UP = 1, DOWN = 2, LEFT = 4, RIGHT = 8, UP_LEFT = 5, UP_RIGHT = 9, DOWN_LEFT = 6, DOWN_RIGHT = 10
        };
    };
    struct eATRKeyAction {
        enum : int { NONE = 0, JUMP = 16, JUMPx2 = 32, N_JUMPx2 = 48, D_JUMPx2 = 64, TELEPORT = 128 };
    };

    int mapWidth = 0, mapHeight = 0; // the highest column and row
    ATRGrid atrData;                 // TILEATR codes
    ATRGrid atrLineData;             // above 0: the line that the tile belongs to
    ATRGrid atrKeyData;              // the key that leaves the line from here
    ATRGrid atrEndLineData;          // and the line that it leads to
    std::vector<MapATR> MapATRList;  // the tiles that aren't air

    const ExtendedATR& TileAt(int x, int y) const { return ExtendedATR::GetATRInfo(atrData(x, y)); } // air outside
    static MapCell CellAt(Vector2 inMapSpace);
    static bool IsFlatLand(TILEATR atrTile) { return atrTile >= TILEATR::HighLand && atrTile <= TILEATR::LowLand; }
    /// Flat ground in the target's row, from the farthest inwards and the side of `nDirection` first.
    MapCell GetNearestFlatLand(int nDirection, int nSearchRange, bool bCanSamePlace, int nTargetX, int nTargetY) const;

    void SettingMapSize(const MAPDATA& mapData);
    /// New grids of that size from a field map's rows, which bring their lines with them.
    void Fill(const MAPDATA& mapData, std::span<const StageATR> rows);

    // Lines (MapLines.cpp).

    bool IsGround(int nPlaceX, int nPlaceY) const { return atrLineData(nPlaceX, nPlaceY) > 0; }
    /// The tile of the line under a tile; that one itself if there is none.
    MapCell GetMapXYtoMapXY(int inMapX, int inMapY) const;
    /// The tiles at which to change lines, as few as can be.
    std::optional<std::vector<MapATR>> FindRoute(int curATRLine, int findATRLine) const;

    struct Teleport {
        Vector2 from, to; // in pixels
    };
    /// Works lines, keys and MapATRList out from atrData alone.
    void DeriveLines(std::span<const Teleport> teleports = {});

    // Timed moves (TimedMove.cpp).

    float timeStep = 0.1f; // seconds
    /// Where a dash or leap ends, in map space. Speeds and duration are in hundredths.
    Vector2 EndOfMove(Vector2 startPos, int facingDirection, int speedx, int speedy, int duration) const;
};
