/*
 * Tile tables are read from their own database, and the sample maps built on them are checked for
 * consistency. The first tests cover columns, picture types and reading on demand. The map tests
 * then walk through the maps, confirm that the tiles they draw exist in a palette, and confirm
 * that positions used in the game have ground. Pixel positions are converted to tiles by cMap and
 * compared with the attribute rows of the map's stage and group.
 */
#include "ground/data/grid/TileAttributes.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/PortalListDataManager.h"
#include "ground/data/tables/maps/StageTileDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "ground/data/tables/monsters/MobArrangeManager.h"
#include "tests/support/ground/ColumnOrder.h"
#include "tests/support/ground/SampleWorld.h"

#include <set>

namespace {

using testing::AllOf, testing::EndsWith, testing::HasSubstr, testing::StartsWith, testing::ThrowsMessage;
constexpr auto mapTables = OrvaneDataManager::mapDataManager;
constexpr auto tiles = OrvaneDataManager::stageTileDataManager;

TEST(StageTileRowsTest, ColumnOrder) {
    ExpectColumnOrder<StagePAL_Tile>("StagePAL_Tile_1");
    ExpectColumnOrder<StagePAL_AniGroup>("StagePAL_AniGroup_1");
    ExpectColumnOrder<StagePAL_Ani>("StagePAL_Ani_1");
    ExpectColumnOrder<StagePAL_AniCircle>("StagePAL_AniCircle_1");
    ExpectColumnOrder<StageBGI>("StageBGI_1-1");
    ExpectColumnOrder<StageFOM>("StageFOM_1-1");
    ExpectColumnOrder<StageATR>("StageATR_1-1");
    // The text has one "name:value" line for each field in column order and ends with a line
    // break.
    EXPECT_THAT(RowOfPlaces<StageBGI>("StageBGI_1-1").ToString(),
                AllOf(StartsWith("fX:1\nfY:2\n"), HasSubstr("\nBGFileName:15\n"), EndsWith("\nSpriteType:18\n")));
}

TEST(StageTileRowsTest, PictureOfUnknownTypeIsALightOrTransparent) {
    using enum eBGSpriteType;
    // A known type wins over the light flag: 32 stays transparent with light 1, and 48 is a light
    // map with light 0. For an unknown type the flag decides, and it must be exactly 1, so -1 with
    // light 2 is transparent.
    const std::tuple<int, int, eBGSpriteType> cases[] = {{16, 1, Opaque},  {32, 1, Transparent}, {48, 0, LightMap},
                                                         {0, 1, LightMap}, {0, 0, Transparent},  {-1, 2, Transparent}};
    for (const auto& [stored, light, kind] : cases)
        EXPECT_EQ((StageBGI{.iLightMap = light, .SpriteType = stored}.GetBGSpriteType()), kind) << stored;
}

using StageTilesTest = SampleWorld;

TEST_F(StageTilesTest, TablesAreReadOnDemand) {
    // Id 2 already exists and 99 is new. This must run before the first request for the palette,
    // which is what reads the table.
    OrvaneDB::Instance().TileDB()->ExecQuery("INSERT INTO StagePAL_Tile_1 VALUES (2, 0, 77), (99, 0, -1)");
    const auto palette = tiles->GetStagePAL_TileDic(1);
    // The list keeps both rows with id 2 and the dictionary one of them, hence the difference of
    // one. The first row stays, so its sprite is 2 and not 77.
    EXPECT_EQ(palette.size() + 1, tiles->GetStagePAL_TileList(1).size());
    EXPECT_EQ(palette.at(2).SpriteID, 2);
    EXPECT_EQ(palette.at(99).SpriteID, -1);
    EXPECT_EQ(tiles->GetStagePAL_Ani(1)[1].FileName, "grass_1.png");
    // A stage without a table throws with the table's name instead of giving an empty list.
    EXPECT_THAT([] { tiles->GetStageATR(12, 3); }, ThrowsMessage<SqliteException>(HasSubstr("StageATR_12-3")));
}

// The sample maps are used in the game, so their data must be consistent.

TEST_F(StageTilesTest, EverySampleMapCanBeDrawn) {
    // The row is taken by value, so the validation works on a copy and not on the table's own row.
    for (MAPDATA map : mapTables->mapDataDic.Rows()) {
        SCOPED_TRACE(map.Name);
        EXPECT_TRUE(map.ValidateMapResourceData(OrvaneDB::Instance().TileDB()->GetDBTables()));
        // Houses have to pass the resource check above but are exempt from the layer checks below.
        if (map.eMapInfoType == MapInfoType::HOUSE) continue;
        const int stage = map.StageResourceID();
        EXPECT_FALSE(tiles->GetStageBGI(stage, map.GroupResourceID()).empty());
        // The palette is part of the key because a tile, an animation group and a circle can share
        // an id. The numbers 1, 2 and 4 are the values that the low bits of a tile's Type take for
        // them.
        std::set<std::pair<int, int>> known; // palette and id
        for (const auto& [id, tile] : tiles->GetStagePAL_TileDic(stage)) known.emplace(1, id);
        for (const auto& [id, tile] : tiles->GetStagePAL_AniGroupDic(stage)) known.emplace(2, id);
        for (const auto& [id, tile] : tiles->GetStagePAL_AniCircleDic(stage)) known.emplace(4, id);
        // Just the low four bits of Type name the palette: 18 is 16 + 2, so it is looked up among
        // the animation groups.
        for (const StageFOM& tile : tiles->GetStageFOM(stage, map.GroupResourceID()))
            EXPECT_TRUE(known.contains({tile.Type & 15, tile.TileID})) << tile.TileID;
    }
}

// The map must exist, since the pointer is used without a check. Attributes belong to the resource
// ids, so maps that share a stage and group also share their ground.
Records<StageATR> AttributesOf(int mapIndex) {
    const MAPDATA* map = mapTables->GetMAPDataByMapIndex(mapIndex);
    return tiles->GetStageATR(map->StageResourceID(), map->GroupResourceID());
}

/// Whether there is flat ground at the pixel, or in the tile below.
bool Stands(int mapIndex, int x, int y, int segment = 0) {
    return std::ranges::any_of(AttributesOf(mapIndex), [&](const StageATR& tile) {
        // Rows count downwards: for a pixel in row 10, a tile in row 10 or 11 is accepted and one
        // in row 12 is not.
        const int below = tile.TileY - cMap::GetMapTileY(y);
        return tile.ATR.at(0) == 1 && tile.StageNumber == segment && tile.TileX == cMap::GetMapTileX(x) &&
               (below == 0 || below == 1);
    });
}

/// A player who goes to another player at this place arrives on their left or right, so both sides need ground.
bool HasGroundOnBothSides(int mapIndex, int x, int y) {
    const auto attributes = AttributesOf(mapIndex);
    // For x = 500 the columns at 460 and 540 are tested, and both must pass. This is looser than
    // Stands in two ways: any attribute that IsLand accepts will do, and the ground may be up to
    // two rows lower. It looks at segment 0 alone.
    return std::ranges::all_of(std::array{x - 40, x + 40}, [&](int beside) {
        return std::ranges::any_of(attributes, [&](const StageATR& tile) {
            const int below = tile.TileY - cMap::GetMapTileY(y);
            return ExtendedATR::GetATRInfo(tile.ATR.at(0)).IsLand() && tile.StageNumber == 0 &&
                   tile.TileX == cMap::GetMapTileX(beside) && below >= 0 && below <= 2;
        });
    });
}

TEST_F(StageTilesTest, EverythingOnTheSampleMapsStandsOnGround) {
    for (const MAPDATA& map : mapTables->mapDataDic.Rows()) {
        // Houses are left out here as well, so their base positions and events are not checked.
        if (map.eMapInfoType == MapInfoType::HOUSE) continue;
        SCOPED_TRACE(map.Name);
        EXPECT_TRUE(Stands(map.MapIndex, map.BaseX, map.BaseY));
        EXPECT_TRUE(HasGroundOnBothSides(map.MapIndex, map.BaseX, map.BaseY));
        for (const MAPEVENT* event : mapTables->GetDataList_MAPEVENT(map.Stage, map.Group)) {
            if (event->eEventType() == eMAPEVENTType::BGM) continue; // music has no position
            EXPECT_TRUE(Stands(map.MapIndex, event->PosX, event->PosY)) << event->ToString();
            if (event->eEventType() != eMAPEVENTType::PORTAL) continue;
            // The portal's EventTypeID has to be the id of an EVENTPORTAL row, because the result
            // is dereferenced right away. The arrival is checked on its own map, which need not be
            // the one in this loop.
            const EVENTPORTAL* arrival = mapTables->GetData_EVENTPORTAL(event->EventTypeID);
            EXPECT_TRUE(Stands(arrival->MapIndex(), arrival->PosX, arrival->PosY)) << event->ToString();
            EXPECT_TRUE(HasGroundOnBothSides(arrival->MapIndex(), arrival->PosX, arrival->PosY)) << event->ToString();
        }
        for (const PortalListData& warp : PortalListDataManager::Instance()->GetTownWarpPortalDataList(map.MapIndex))
            EXPECT_TRUE(Stands(warp.target_map_index, warp.target_map_x, warp.target_map_y)) << warp.id;
    }
    // Both bottom corners of a monster area need ground, but not the stretch between them. MapID
    // serves as the segment here, so the tiles are matched by StageNumber.
    for (const MOBARRANGE& area : MobArrangeManager::Instance()->mobArrangeDic.Rows())
        for (const int x : {area.RectLeft, area.RectRight})
            EXPECT_TRUE(Stands(area.MapIndex(), x, area.RectBottom, area.MapID)) << area.ToString();
    // Layer tiles are stored in tile units, so they are multiplied into pixels, which Stands
    // converts back.
    for (const LayerTileData& tile : mapTables->layerTileDataList.Rows())
        EXPECT_TRUE(Stands(tile.mapIndex, tile.x * cMap::BaseTileWidth, tile.y * cMap::BaseTileHeight));
}

} // namespace
