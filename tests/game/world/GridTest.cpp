#include "ground/data/grid/MapGrid.h"
#include "ground/data/tables/maps/HeightMap.h"
#include "ground/data/tables/maps/LayerTileData.h"
#include "ground/data/tables/maps/MAPDATA.h"
#include "ground/data/tables/maps/StageTiles.h"

#include <gmock/gmock.h>

namespace {

using testing::FloatNear;

struct Block {
    int left, right, top, bottom, code;
};

/// Returns a grid of 40 x 40 tiles, filled in the same way as a field map.
MapGrid GridOf(std::initializer_list<Block> blocks) {
    std::vector<StageATR> rows;
    for (const Block& b : blocks)
        for (int x = b.left; x <= b.right; x++)
            for (int y = b.top; y <= b.bottom; y++) rows.push_back({0, x, y, {static_cast<uint8_t>(b.code), 7, 0, 0}});
    MapGrid grid;
    grid.mapWidth = grid.mapHeight = 40;
    grid.Fill(MAPDATA(), rows);
    return grid;
}

TEST(GridTest, RowsAlsoMarkTheTileBelowInTableOrder) {
    const std::tuple<MapGrid, int, int> cases[] = { // a grid, and the expected codes in rows 11 and 12
        {GridOf({{3, 3, 10, 10, 1}, {3, 3, 11, 11, 2}}), 2, 15},
        {GridOf({{3, 3, 11, 11, 2}, {3, 3, 10, 10, 1}}), 15, 15},
        {GridOf({{3, 3, 10, 10, 22}}), 15, 0},
        {GridOf({{3, 3, 10, 10, 4}}), 4, 0},
        {GridOf({{3, 3, 11, 11, 13}, {3, 3, 10, 10, 4}}), 13, 0},
        {GridOf({{3, 3, 11, 11, 192}, {3, 3, 40, 41, 1}, {-1, -1, 5, 5, 1}}), 192, 0},
    };
    for (const auto& [grid, first, second] : cases)
        EXPECT_EQ(std::pair(grid.atrData(3, 11), grid.atrData(3, 12)), std::pair(first, second));
    EXPECT_EQ(std::get<0>(cases[2]).atrLineData(3, 11), 7);
    EXPECT_TRUE(std::get<0>(cases[5]).TileAt(3, 11).IsAir());
}

TEST(GridTest, SegmentsAreNextToOrBelowEachOther) {
    for (const auto& [link, cell] : {std::pair(1, MapCell{85, 3}), {2, {5, 43}}}) {
        MAPDATA map;
        map.Tile_Width_Count = 40;
        map.Tile_Height_Count = 20;
        map.Map_Count = 3;
        map.Map_Link = link;
        MapGrid grid;
        grid.SettingMapSize(map);
        grid.Fill(map, std::vector<StageATR>{{2, 5, 3, {12, 200, 0, 0}}, {0, 1, 1, {1}}});
        EXPECT_EQ(grid.atrLineData(cell.x, cell.y), 200);
        EXPECT_EQ(grid.MapATRList.size(), 1u);
    }
}

TEST(GridTest, FlatGroundIsSearchedFromTheOutside) {
    EXPECT_EQ(GridOf({{8, 12, 7, 7, 1}}).GetNearestFlatLand(1, 3, false, 10, 7), (MapCell{12, 7}));
    EXPECT_EQ(GridOf({{8, 12, 7, 7, 1}}).GetNearestFlatLand(-1, 3, false, 10, 7), (MapCell{8, 7}));
    EXPECT_EQ(GridOf({}).GetNearestFlatLand(1, 3, false, 10, 7), (MapCell{13, 4}));
    EXPECT_EQ(GridOf({}).GetNearestFlatLand(1, 3, false, 1, 7), (MapCell{1, 7}));
}

TEST(LinesTest, JumpKeyToARopeDependsOnItsHeight) {
    for (const auto& [rise, key] : {std::pair(1, 1), {2, 17}, {9, 17}, {10, 33}, {19, 33}, {20, 0}}) {
        MapGrid grid = GridOf({{0, 9, 30, 30, 1}, {4, 4, 26 - rise, 30 - rise, 12}});
        grid.DeriveLines();
        EXPECT_EQ(grid.atrKeyData(4, 30), key) << rise;
        EXPECT_EQ(grid.atrKeyData(4, 30 - rise), 2);
        EXPECT_EQ(grid.atrEndLineData(4, 30 - rise), 1);
    }
}

TEST(LinesTest, RoutesUseLaddersAndTeleports) {
    // An island (1), a platform with a step at its corner (2), the ground (3) and a ladder (4).
    MapGrid grid =
        GridOf({{20, 22, 5, 5, 1}, {2, 6, 20, 20, 1}, {7, 7, 19, 19, 10}, {0, 9, 30, 30, 1}, {4, 4, 21, 29, 13}});
    grid.DeriveLines(std::vector<MapGrid::Teleport>{{{96, 336}, {672, 16}}, {{-500, 9000}, {672, 16}}});
    EXPECT_EQ(grid.atrLineData(7, 19), grid.atrLineData(2, 20));
    std::vector<std::tuple<int, int, int>> steps;
    for (const MapATR& step : grid.FindRoute(3, 1).value_or(std::vector<MapATR>()))
        steps.emplace_back(step.MapX, step.MapY, step.ATRKey);
    EXPECT_EQ(steps, (decltype(steps){{4, 30, 1}, {4, 21, 1}, {2, 20, 128}}));
    EXPECT_FALSE(grid.FindRoute(1, 3));
    EXPECT_FALSE(grid.FindRoute(0, 0));
    EXPECT_TRUE(grid.FindRoute(3, 3)->empty());
    EXPECT_EQ(grid.GetMapXYtoMapXY(3, 2), (MapCell{3, 20}));
    EXPECT_EQ(grid.GetMapXYtoMapXY(3, 21), (MapCell{3, 20}));
    EXPECT_EQ(grid.GetMapXYtoMapXY(30, 2), (MapCell{30, 2}));
}

TEST(TimedMoveTest, EndsWhereGroundWallsAndCeilingsAllow) {
    const MapGrid grid = GridOf({{0, 40, 30, 30, 2}, {20, 20, 25, 30, 4}, {3, 4, 26, 28, 11}, {30, 30, 30, 30, 10}});
    struct Case {
        const char* what;
        Vector2 from;
        int facing, speedx, speedy, duration;
        Vector2 end;
    };
    for (const Case& c : std::initializer_list<Case>{
             {"no time", {2, 4.88f}, 1, 300, 0, 0, {2, 4.88f}},
             {"six steps", {2, 4.88f}, 1, 300, 0, 50, {3.8f, 4.88f}},
             {"four steps", {2, 4.88f}, 1, 300, 0, 40, {3.2f, 4.88f}},
             {"negative speed", {2, 4.88f}, 1, -300, 0, 50, {3.8f, 4.88f}},
             {"wall", {5.5f, 4.88f}, 1, 300, 0, 50, {6.399f, 4.88f}},
             {"wall from behind", {7.3f, 4.88f}, -1, 300, 0, 50, {5.5f, 4.88f}},
             {"edge", {0.9f, 4.88f}, -1, 300, 0, 50, {0.32f, 4.88f}},
             {"leap", {3, 4.88f}, 1, 100, -400, 100, {4.1f, 4.88f}},
             {"ceiling", {1.1f, 4.88f}, 1, 0, -500, 5, {1.1f, 4.801f}},
             {"slope", {9.5f, 4.88f}, 1, 340, 0, 5, {9.84f, 4.84f}},
             {"off the map", {-5, 4.88f}, 1, 300, 0, 50, {-5, 4.88f}},
         }) {
        const Vector2 end = grid.EndOfMove(c.from, c.facing, c.speedx, c.speedy, c.duration);
        EXPECT_NEAR(end.x, c.end.x, 0.0005) << c.what;
        EXPECT_NEAR(end.y, c.end.y, 0.0005) << c.what;
    }
    for (float y = 0.2f; y < 1; y += 0.05f) // even a very fast fall must stop at the ground
        EXPECT_NEAR(grid.EndOfMove({3, y}, 1, 0, 600, 200).y, 4.88f, 0.0005) << y;
}

TEST(HeightMapTest, PointMovesDownToTheNextRowOfItsLayer) {
    HeightMapGroup maps;
    maps.Init(std::vector<LayerTileData>{{3, 9, 1, 7}, {3, 2, 1, 7}, {3, 5, 1, 7}, {3, 3, 1, 7}, {3, 2, 2, 7}});
    for (const auto& [layer, map, y] :
         {std::tuple(1, 7, -0.8f), {2, 7, -0.48f}, {0, 7, -0.5f}, {3, 7, -0.5f}, {1, 8, -0.5f}})
        EXPECT_THAT(maps.GetFixedPos(layer, map, {1, -0.5f}).y, FloatNear(y, 0.0001f)) << layer;
    EXPECT_FALSE(maps.isIgnore(1, 7, 3, 5) || maps.isIgnore(0, 7, 3, 4) || maps.isIgnore(1, 8, 3, 4));
    EXPECT_TRUE(maps.isIgnore(1, 7, 3, 4) && maps.isIgnore(1, 7, 4, 5));
}

} // namespace
