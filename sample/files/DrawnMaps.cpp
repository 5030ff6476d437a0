#include "sample/files/DrawnMaps.h"

#include "engine/Format.h"
#include "engine/device/Files.h"
#include "ground/data/grid/MapGrid.h"
#include "tools/pack/maps/MapDrawing.h"

#include <filesystem>

namespace {

constexpr int Width = 32, Height = 16; // the size of a tile, in pixels
constexpr int Verge = 3; // columns at each end that nobody can walk on, so that a fighting hero stays on the screen

TILEATR CodeOf(char mark) {
    using enum TILEATR;
    static const std::map<char, TILEATR> codes{
        {'#', HighLand}, {'=', HighLand}, {'/', NormalAscend}, {'\\', NormalDescend}, {'H', Ladder},
        {'|', Rope},     {'[', RightWall}, {']', LeftWall},    {'~', HorizontalRope}, {'^', Ceiling}};
    return codes.contains(mark) ? codes.at(mark) : None;
}

// What can be walked on

/// The line of ground on which a character lands after leaving `from` at a player's speed; 0 if there is none.
int LandingLine(const MapGrid& grid, Vector2 from, int side, bool jumps) {
    constexpr float step = 0.02f, gravity = 10, forward = 3, topSpeed = 6;
    Vector2 at{from.x * MapGrid::tileWidth, from.y * MapGrid::tileHeight};
    for (float fall = jumps ? -topSpeed : 0; MapGrid::CellAt(at).y < grid.mapHeight;) {
        fall = std::min(fall + gravity * step, topSpeed);
        const Vector2 next = at + Vector2{static_cast<float>(side) * forward, fall} * step;
        at = {grid.TileAt(MapGrid::CellAt(next).x, 0).IsWall() ? at.x : next.x, next.y}; // can't pass the map's end
        const auto [x, y] = MapGrid::CellAt(at);
        if (fall >= 0 && grid.IsGround(x, y) && !grid.TileAt(x, y).IsClimb()) return grid.atrLineData(x, y);
    }
    return 0;
}

/// The line of the highest ground nearby on that side, except the line that the tile itself is on.
int LineBeside(const MapGrid& grid, int x, int y, int side) {
    for (int row = y - 10; row <= y + 20; row++)
        for (int far = 2; far <= 9; far++) {
            const int line = grid.atrLineData(x + side * far, row);
            if (grid.TileAt(x + side * far, row).HasSurface() && line != grid.atrLineData(x, y)) return line;
        }
    throw FormatError(Format("the jump from column {0}, row {1} leads nowhere", x, y));
}

/// Makes routes jump from this tile to the ground found by LineBeside, or step off the edge if a jump would carry too
/// far. If neither fits, the route leads to where the jump lands.
void LinkByJump(MapGrid& grid, int x, int y, int side) {
    const int wanted = LineBeside(grid, x, y, side);
    const Vector2 middle{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.01f};
    const Vector2 half{0.5f * static_cast<float>(side), 0};
    const bool jumpFits = LandingLine(grid, middle - half, side, true) == wanted &&
                          LandingLine(grid, middle + half, side, true) == wanted;
    const bool steps = !jumpFits && LandingLine(grid, middle + half, side, false) == wanted;
    const int direction = side < 0 ? MapGrid::eATRKeyDir::LEFT : MapGrid::eATRKeyDir::RIGHT;
    const int line = steps ? wanted : LandingLine(grid, middle, side, true);
    if (line == 0 || line == grid.atrLineData(x, y)) return;
    grid.atrKeyData.Set(x, y, direction + (steps ? MapGrid::eATRKeyAction::NONE : MapGrid::eATRKeyAction::JUMP));
    grid.atrEndLineData.Set(x, y, line);
}

std::string Attributes(const MapDrawing& map) {
    MapGrid grid;
    grid.mapWidth = map.columns * map.segments;
    grid.mapHeight = map.rows;
    grid.atrData = ATRGrid(grid.mapWidth + 1, grid.mapHeight + 1);
    for (const auto& [cell, mark] : map.marks)
        grid.atrData.Set(cell.first, cell.second, static_cast<int>(CodeOf(mark)));
    for (int y = 0; y <= grid.mapHeight; y++)
        for (int x = 0; x < Verge; x++) {
            grid.atrData.Set(x, y, static_cast<int>(TILEATR::LeftWall));
            grid.atrData.Set(grid.mapWidth - 1 - x, y, static_cast<int>(TILEATR::RightWall));
        }
    grid.DeriveLines();
    for (const auto& [cell, mark] : map.marks)
        if ((mark == '<' || mark == '>') && !grid.TileAt(cell.first, cell.second).IsWall())
            LinkByJump(grid, cell.first, cell.second + 1, mark == '<' ? -1 : 1);

    std::string table = "StageNumber | TileX | TileY | ATR blob\n---\n";
    // from the top, or ground would overwrite a ladder below it
    for (const MapATR& tile : grid.MapATRList) {
        const int x = tile.MapX, y = tile.MapY;
        table += Format("{0} | {1} | {2} | {3} {4} {5} {6}\n", x / map.columns, x % map.columns, y, tile.ATRData,
                        std::max(tile.ATRLine, 0), grid.atrKeyData(x, y), grid.atrEndLineData(x, y));
    }
    return table;
}

// What is drawn

enum GroundTile : int { Soil = 1, Turf = 4, Slope, Ledge, LedgeEnd, Stones, Ladder, Rope, Line, Balloon };
constexpr int LastStillTile = 49, FirstDigit = 311075508, NextDigit = 10000, Opaque = 0x11, Transparent = 0x21,
              SoilLayer = 0, GroundLayer = 1;

struct Prop {
    char mark;
    int tile, width, height, lift, layer, type;
};

std::vector<Prop> ReadProps() {
    std::vector<Prop> props;
    std::istringstream lines(ReadFile("sample/maps/tiles.txt"));
    for (std::string line; std::getline(lines, line);)
        if (Prop p; std::istringstream(line) >> p.mark >> p.tile >> p.width >> p.height >> p.lift >> p.layer >> p.type)
            props.push_back(p);
    return props;
}

std::string Tiles(const MapDrawing& map) {
    std::string table = "StageNumber | LayerIndex | TileID | tempZPos | XPos real | YPos real\n"
                        "XScale real | YScale real | Type\n---\n";
    const auto put = [&](int tile, int x, int y, float scale = 1, int type = Transparent, int layer = GroundLayer) {
        const int size = map.columns * Width, segment = std::clamp(x / size, 0, map.segments - 1);
        table += Format("{0} | {1} | {2} | 0 | {3} | {4} | {5} | 1 | {6}\n", segment, layer, tile, x - segment * size,
                        y, scale, type);
    };
    // Later rows are drawn in front. Each layer uses a single tile set, so that it takes one draw call.
    const auto each = [&](std::string_view marks, auto place) {
        for (const auto& [cell, mark] : map.marks)
            if (marks.find(mark) != marks.npos) place(cell.first * Width, cell.second * Height, mark);
    };
    constexpr float seamless = 1.01f;
    constexpr int grassAbove = 8; // so that feet are in the grass

    each("#/\\", [&](int x, int y, char) {
        for (int top = y + 48; top < map.rows * Height; top += 62) {
            const int pick = (x / Width * 7 + top / 62 * 5 + x / 160) % 9;
            put(Soil + (pick == 0 ? 2 : pick % 2), x, top, seamless, Opaque, SoilLayer);
        }
    });
    for (const Prop& prop : ReadProps())
        each({&prop.mark, 1}, [&](int x, int y, char) {
            const int top = y + Height - prop.height - prop.lift;
            put(prop.tile, x + (Width - prop.width) / 2, top, 1, prop.type, prop.layer);
        });
    each("^", [&](int x, int y, char) { put(Stones, x, y - Height, seamless); });
    each("#", [&](int x, int y, char) { put(Turf, x, y - grassAbove, seamless); });
    each("/\\", [&](int x, int y, char mark) { put(Slope, x, y - grassAbove, mark == '/' ? seamless : -seamless); });
    each("[]", [&](int x, int y, char) {
        if (y / Height % 2 == 0) put(Stones, x, y - Height); // two rows high
    });
    each("=", [&](int x, int y, char) {
        put(Ledge, x, y - grassAbove, seamless);
        if (map.At(x / Width - 1, y / Height) != '=') put(LedgeEnd, x - 15, y - grassAbove);
        if (map.At(x / Width + 1, y / Height) != '=') put(LedgeEnd, x + Width - 1, y - grassAbove, -1);
    });
    each("H|", [&](int x, int y, char mark) {
        const int tile = mark == 'H' ? Ladder : Rope, left = x + (mark == 'H' ? -6 : 10);
        put(tile, left, y);
        if (map.At(x / Width, y / Height - 1) != mark) put(tile, left, y - Height); // extends over the platform's edge
    });
    each("~", [&](int x, int y, char) {
        put(Line, x, y, seamless);
        for (const int side : {-1, 1})
            if (map.At(x / Width + side, y / Height) != '~') put(Balloon, x - 8 + side * Width / 2, y - 80);
    });
    return table;
}

std::string Palette() {
    std::string table = "TileID | GraysAlpha | SpriteID\n---\n";
    for (int tile = 1; tile <= LastStillTile; tile++) table += Format("{0} | 0 | {0}\n", tile);
    for (int digit = 0; digit <= 9; digit++)
        table += Format("{0} | 0 | {1}\n", FirstDigit + digit * NextDigit, 50 + digit);
    return table;
}

} // namespace

std::map<std::string, std::string> TablesOfDrawnMaps() {
    std::map<std::string, std::string> tables;
    std::error_code noFolder;
    for (const auto& file : std::filesystem::directory_iterator("sample/maps", noFolder)) {
        const std::string name = file.path().stem();
        const size_t dash = name.find('-');
        if (dash == name.npos) continue;
        try {
            const MapDrawing map(ReadFile(file.path()));
            tables["StageATR_" + name] = Attributes(map);
            tables["StageFOM_" + name] = Tiles(map);
        } catch (const FormatError& error) {
            throw FormatError(file.path().string() + ": " + error.what());
        }
        tables["StagePAL_Tile_" + name.substr(0, dash)] = Palette();
    }
    return tables;
}
