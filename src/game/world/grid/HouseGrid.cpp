#include "game/world/grid/HouseGrid.h"

#include "ground/data/grid/TileAttributes.h"
#include "ground/data/tables/constants/HousingValues.h"
#include "user/house/UserHouseData.h"

using namespace Constants::HousingValues;
using enum TILEATR;

static void PutTile(ATRGrid& grid, int x, int y, TILEATR tile) { grid.Set(x, y, static_cast<int>(tile)); }

static void AddLadder(ATRGrid& grid, int top, int floor) {
    const int x = ATRLadderPosX, foot = top + HouseFloorHeight;
    for (const int column : {x - 1, x, x + 1}) {
        PutTile(grid, column, foot, None);
        PutTile(grid, column, foot + 1, HighLand);
        PutTile(grid, column, foot + 2, PushUp);
    }
    for (int y = top + 1; y <= foot; y++) PutTile(grid, x, y, Ladder);
    if (floor > 1) PutTile(grid, x, foot + 2, Ladder); // the ladder continues the one below
}

static void AddWallEdge(ATRGrid& grid, int x, int base, int height) {
    for (int y = base - height + 1; y < base; y++) {
        PutTile(grid, x - 1, y, RightWall);
        PutTile(grid, x, y, LeftWall);
    }
    if (grid(x - 1, base) == 0 && grid(x, base) == 0) {
        PutTile(grid, x - 1, base, Ceiling);
        PutTile(grid, x, base, Ceiling);
    }
}

static void AddFloor(ATRGrid& grid, const UserHouseData& house, int floor) {
    const int width = house.floorWidth[floor], bottom = HouseGrid::Rows - HouseFloorHeight * floor;
    const bool isTop = floor == house.floors - 1, hasVeranda = floor > 0 && width < house.floorWidth[floor - 1];
    for (int x = 0; x < house.floorWidth[hasVeranda ? floor - 1 : floor] && x < grid.Columns(); x++) {
        PutTile(grid, x, bottom - 10, LowLand);
        PutTile(grid, x, bottom - 9, PushUp);
    }
    if (floor > 0) AddLadder(grid, bottom - 10, floor);
    if (width < 1) return;
    if (hasVeranda) AddWallEdge(grid, width - 1, bottom - 16, isTop ? 21 : 26); // leaves room for a door below it
    else if (width < house.HouseTileWidth()) AddWallEdge(grid, width - 1, bottom - 1, isTop ? 36 : 32);
}

ATRGrid HouseGrid::OfBuilding(const UserHouseData& house) {
    const int width = house.HouseTileWidth();
    ATRGrid grid(width + 1, Rows + 1);
    const int floors = std::min({MaxFloor, house.floors, static_cast<int>(house.floorWidth.size())});
    for (int floor = 0; floor < floors; floor++) AddFloor(grid, house, floor);
    for (int y = 0; y < Rows; y++) {
        PutTile(grid, 0, y, LeftWall);
        PutTile(grid, width - 1, y, RightWall);
    }
    return grid;
}

ATRGrid HouseGrid::OfFurniture(const ATRGrid& building, const MovementATRInfo& furniture) {
    ATRGrid grid(building.Columns(), building.Rows());
    for (int floor = 0; floor < std::ssize(furniture); floor++)
        for (const auto [atr, x, y] : furniture[floor])
            grid.Set(x, std::clamp(y, -Rows, 2 * Rows) + Rows - HouseFloorHeight * (floor + 1), atr);
    return grid;
}

void HouseGrid::Overlay(ATRGrid& grid, const ATRGrid& building, const ATRGrid& furniture) {
    for (int x = 0; x < grid.Columns(); x++)
        for (int y = 0; y < grid.Rows(); y++) grid.Set(x, y, furniture(x, y) ? furniture(x, y) : building(x, y));
}
