#include "ground/data/tables/constants/GameLayers.h"
#include "ground/data/tables/maps/MapDataManager.h"
#include "ground/data/tables/maps/MapInfoData.h"
#include "ground/data/tables/maps/MapThemeDataManager.h"
#include "ground/data/tables/maps/PortalListDataManager.h"
#include "ground/data/tables/maps/cMap.h"
#include "tests/support/ground/ChangedWorld.h"
#include "tests/support/ground/ColumnOrder.h"

namespace {

using testing::AllOf, testing::ElementsAre, testing::ElementsAreArray, testing::Field, testing::FieldsAre,
    testing::FloatEq, testing::HasSubstr, testing::IsEmpty, testing::Property, testing::ThrowsMessage;
constexpr auto maps = OrvaneDataManager::mapDataManager;

auto IsRect(float x, float y, float width, float height) {
    return FieldsAre(FloatEq(x), FloatEq(y), FloatEq(width), FloatEq(height));
}
auto IsPoint(float x, float y, float z) { return FieldsAre(FloatEq(x), FloatEq(y), FloatEq(z)); }

TEST(MapRowsTest, ColumnOrder) {
    ExpectColumnOrder<MapInfoData>("MapInfoData", {{"recommend_level", ""}}); // parsed, see below
    ExpectColumnOrder<WORLD_MAP_GROUP>();
    ExpectColumnOrder<MapThemeData>();
    ExpectColumnOrder<LayerTileData>();
    ExpectColumnOrder<PortalListData>("PortalListData", {{"portal_lid", "portal_name_id"}});
    ExpectColumnOrder<EVENTPORTAL>();
    ColumnOrder::Renamed requirements;
    for (int i = 0; i < 4; i++)
        for (const char* field : {"Type", "Id", "Value1", "Value2"})
            requirements[Format("RequireDataList[{0}].{1}", i, field)] = Format("Require{0}_{1}", i + 1, field);
    ExpectColumnOrder<MAPEVENT>("MAPEVENT", requirements);
}

TEST(MapRowsTest, RecommendedLevels) {
    const auto db = ColumnOrder::PlacesTable("MapInfoData");
    const auto read = [&](const std::string& text) {
        db->Update("MapInfoData", {"recommend_level"}, {text}, {}, {});
        return MapInfoData::Read(*db)[0];
    };
    const std::tuple<const char*, const char*, int, int, bool> cases[] = {
        {"1~10", "1~10", 1, 10, false}, {" 5 ~ 7", " 5 ~ 7", 5, 7, false}, {"night_30~40", "30~40", 30, 40, true},
        {"night_", "", 0, 0, true},     {"35", "", 0, 0, false},           {"1~2~3", "", 0, 0, false},
        {"", "", 0, 0, false},
    };
    for (const auto& [stored, shown, least, most, nightmare] : cases) {
        const MAPDATA map(read(stored));
        EXPECT_THAT(std::tie(map.RecommendLevel, map.RecommendLevelMin, map.RecommendLevelMax, map.IsNightmareMap),
                    FieldsAre(shown, least, most, nightmare))
            << stored;
    }
    for (const char* stored : {"10~abc", "~10"})
        EXPECT_THAT([&] { read(stored); },
                    ThrowsMessage<SqliteException>(AllOf(HasSubstr("MapInfoData.recommend_level"), HasSubstr(stored))));
    db->ExecQuery("ALTER TABLE MapInfoData RENAME TO NotNulls; CREATE TABLE MapInfoData AS SELECT * FROM NotNulls;"
                  "UPDATE MapInfoData SET recommend_level = NULL");
    EXPECT_FALSE(MapInfoData::Read(*db)[0].HasRecommendLevel());

    db->ExecQuery("UPDATE MapInfoData SET width = 0");
    EXPECT_TRUE(MapInfoData::Read(*db).empty());
}

TEST(MapRowsTest, ThemeColoursRoundToBytes) {
    MapThemeData theme;
    theme.SetColor({0.5f, 0.2f, 1.5f, 0});
    EXPECT_THAT(theme, FieldsAre(-1, 128, 51, 255));
    EXPECT_EQ(theme.Color(), (Color{128 / 255.f, 0.2f, 1, 1}));
}

TEST(MapRowsTest, ALayerTileAsACommaSeparatedRow) {
    const LayerTileData tile{3, 7, 2, 1203};
    EXPECT_EQ(tile.GetUniqueKey(), "x3y7m1203");

    LayerTileData copy{};
    std::vector<ReadableCommand> commands = copy.ReadByCsv();
    ASSERT_EQ(commands.size(), 4u);
    for (size_t i = 0; i < 4; i++) {
        EXPECT_EQ(commands[i].name, tile.GetFieldNames()[i]);
        commands[i].valueInt = Parse(tile.GetColumns()[i]);
    }
    EXPECT_TRUE(copy.isUpdated(tile));
    copy.ApplyReadableCommand(commands);
    EXPECT_THAT(copy, FieldsAre(3, 7, 2, 1203));
    EXPECT_FALSE(copy.isUpdated(tile));
}

TEST(MapRowsTest, EventWithNamedColumnsHasNineRequirements) {
    DataRow row = ColumnOrder::PlacesTable("MAPEVENT")->SelectQuery("SELECT * FROM MAPEVENT").Item(0);
    row.SetItem("Require9_Type", int64_t{7});
    row.SetItem("Require9_Value2", int64_t{12});
    MAPEVENT event{};
    event.Parse(row);
    EXPECT_EQ(event.ToString(), "No[1],");
    EXPECT_EQ(event.MapIndex(), 203);
    EXPECT_EQ(event.Portal_Time_Count, 21);
    ASSERT_EQ(event.RequireDataList.size(), 9u);
    EXPECT_THAT(event.RequireDataList[3], FieldsAre(eMapEventRequireType{34}, 35, "36", "37"));
    EXPECT_EQ(event.RequireDataList[4], MAPEVENT_REQUIRE());
    EXPECT_EQ(event.RequireDataList[8], MAPEVENT::GetRequireData(eMapEventRequireType::WHEN, 0, "", "12"));
}

TEST(MapCoordinatesTest, PixelsTilesAndWorldUnits) {
    EXPECT_EQ(cMap::GetMapTileX(63), 1);
    EXPECT_EQ(cMap::GetMapTileX(-1), 0);
    EXPECT_EQ(cMap::GetMapTileY(16), 1);
    EXPECT_FLOAT_EQ(cMap::GetWorldPosHalfX(3), 0.48f);
    EXPECT_FLOAT_EQ(cMap::GetWorldPosHalfY(3), 0.24f);
    EXPECT_THAT(cMap::ConvertMapXY(100, 50, 2, 1, Constants::GameLayers::MAP_OBJECT0), IsPoint(65, -0.5f, -3));
    EXPECT_THAT(cMap::ConvertMapXY(100, 50, 2, 0, Constants::GameLayers::USER_PLAYERS), IsPoint(1, -64.5f, -6));
    EXPECT_THAT(cMap::MapToWorldCoord({250, 120}, 4), IsPoint(2.5f, -1.2f, 4));
    EXPECT_EQ(cMap::WorldToMapCoord({2.5f, -1.25f, 4}), (Vector2{250, 125}));
}

TEST(MapCoordinatesTest, Rectangles) {
    EXPECT_THAT(cMap::CreateRectFromBounds(100, 400, 50, 250), IsRect(1, -2.5f, 3, 2));
    const MAPEVENT event{
        .MapID = 1, .PosX = 500, .PosY = 300, .RectLeft = 20, .RectTop = 45, .RectRight = 30, .RectBottom = 10};
    EXPECT_THAT(cMap::CreateRectFromMapEvent(event, 2000, 800, 1), IsRect(24.8f, -3.1f, 0.5f, 0.55f));
    EXPECT_THAT(cMap::CreateRectFromMapEvent(event, 2000, 800, 2), IsRect(4.8f, -11.1f, 0.5f, 0.55f));
    EXPECT_THAT(cMap::CreateRectFromMapEvent(event, 2000, 800, 0), IsRect(4.8f, -3.1f, 0.5f, 0.55f));

    const Rect square{0, 0, 2, 2};
    EXPECT_TRUE(cMap::RectCollision(square, {1, 1, 2, 2}));
    EXPECT_TRUE(cMap::RectCollision({3, 3, -2, -2}, square));
    EXPECT_FALSE(cMap::RectCollision(square, {2, 0, 2, 2}));
    EXPECT_FALSE(cMap::RectCollision(square, {0, 4, 2, -2}));
}

TEST(MapCoordinatesTest, ResourceNames) {
    EXPECT_EQ(cMap::GetSpriteCol_MapTilePath(5, cMap::eMapResourceType::Ani),
              "Resources_Map/STAGE5TERRAIN/STAGE5TERRAIN_Ani");
    EXPECT_EQ(cMap::GetMapTilePathName(12, "Opaque"), "STAGE12TERRAIN_Opaque");
    EXPECT_EQ(cMap::GetSpriteName("sky.day.png"), "sky");
    EXPECT_EQ(cMap::GetSpriteName("sky"), "sky");
}

TEST(MapDataTest, ItsRowsFillIt) {
    EXPECT_THAT(MAPDATA().ToString(), HasSubstr("eMapInfoType : NONE"));
    auto info = RowOfPlaces<MapInfoData>();
    info.Map = 1203;
    info.width = 650;
    info.height = 170;
    MAPDATA map(info);
    EXPECT_EQ(map.ToString(), " Name : 3 Stage : 12 Group : 3 Map_Width_Size : 650 Map_Height_Size : 170 Map_Count : 1"
                              " Map_Link : 1 eMapInfoType : GINDUN IsMapInfoData : True IsWorldMapGroup : False");
    EXPECT_THAT(std::tie(map.BaseX, map.BaseY, map.ReturnMapIndex, map.map_resource, map.map_pvp),
                FieldsAre(8, 9, 10, 12, 13));

    const auto totals = [&] {
        return std::tuple(map.Map_Total_Width_Size(), map.Map_Total_Height_Size(), map.Tile_Total_Width_Count(),
                          map.Tile_Total_Height_Count());
    };
    EXPECT_THAT(totals(), FieldsAre(650, 170, 20, 10));
    WORLD_MAP_GROUP linked{
        .Stage = 4, .Map_Group = 5, .Map_Width_Size = 320, .Map_Height_Size = 80, .Map_Count = 3, .Map_Link = 1};
    map.SetData(linked);
    EXPECT_THAT(totals(), FieldsAre(960, 80, 30, 5));
    linked.Map_Link = 2;
    map.SetData(linked);
    EXPECT_THAT(totals(), FieldsAre(320, 240, 10, 15));
    EXPECT_THAT(std::tie(map.Name, map.Stage, map.Group, map.MapIndex, map.IsWorldMapGroup),
                FieldsAre("3", 4, 5, 1203, true));
}

TEST(MapDataTest, NeedsAttributesPicturesAndTilesUnlessItIsAHouse) {
    const std::vector<std::string> names = {"StagePAL_Ani_12", "StagePAL_AniGroup_12", "StagePAL_AniCircle_12",
                                            "StageATR_12-3",   "StageBGI_12-3",        "StageFOM_12-3"};
    MAPDATA map;
    map.map_resource = 1203;
    for (size_t missing = 0; missing < names.size(); missing++) {
        std::vector<std::string> others = names;
        others[missing] += "0";
        EXPECT_EQ(map.ValidateMapResourceData(others), missing < 3) << names[missing];
        EXPECT_EQ(map.IsExistData, 63 - (1 << missing));
    }
    EXPECT_TRUE(map.ValidateMapResourceData(std::span(names).last(3)));
    map.eMapInfoType = MapInfoType::HOUSE;
    EXPECT_TRUE(map.ValidateMapResourceData({}));
    EXPECT_FALSE(map.isExistMapRes());
}

using MapTablesTest = ChangedWorld;

TEST_F(MapTablesTest, MapsAreFoundByStageAndGroup) {
    const MAPDATA* field = maps->GetMAPDataByMapIndex(102);
    ASSERT_TRUE(field);
    EXPECT_EQ(field->Name, "Willow Meadow");
    EXPECT_EQ(field->RecommendLevelMax, 10);

    int failures = 0;
    EXPECT_EQ(maps->GetMAPData(1, 2, [&] { failures++; }), field);
    EXPECT_FALSE(maps->GetMAPData(0, 102, [&] { failures++; }));
    EXPECT_EQ(failures, 1);
    EXPECT_FALSE(maps->GetMAPData(1, 99));
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find mapData. StageID: 1, GroupID: 99"));

    MAPDATA unnamed;
    unnamed.SetData(*maps->worldMapRows.Find(102));
    EXPECT_EQ(unnamed.Name, "Willow Meadow");
}

TEST_F(MapTablesTest, EmptyOrHugeMapIsSkippedWithAnError) {
    Change(maps, "DELETE FROM WORLD_MAP_GROUP;"
                 "UPDATE MapInfoData SET height = 7 WHERE Map = 102;"
                 "UPDATE MapInfoData SET width = 300000, height = 300000 WHERE Map = 103");
    EXPECT_TRUE(maps->GetMAPData(1, 1, nullptr));
    EXPECT_FALSE(maps->GetMAPData(1, 2, nullptr) || maps->GetMAPData(1, 3, nullptr));
    EXPECT_THAT(errors.Take(),
                testing::IsSupersetOf({HasSubstr("Map 102 is left out"), HasSubstr("Map 103 is left out")}));
}

TEST_F(MapTablesTest, WorldMapRowsLinkToMapsAndContainTheirEvents) {
    Change(maps, "UPDATE WORLD_MAP_GROUP SET Map_Width_Size = 2000, Map_Count = 2, Visible = 0 WHERE name = 'town';"
                 "UPDATE WORLD_MAP_GROUP SET Map_Width_Size = 2000, Map_Count = 0 WHERE name = 'field';"
                 "DELETE FROM MAPEVENT WHERE No > 5;"
                 "UPDATE MAPEVENT SET MapID = 1 WHERE No IN (2, 5);"
                 "UPDATE MAPEVENT SET MapID = 2 WHERE No = 3;"
                 "UPDATE MAPEVENT SET StageID = 77 WHERE No = 4");
    EXPECT_EQ(maps->GetMAPData(1, 1)->Map_Total_Width_Size(), 4000);
    EXPECT_EQ(maps->GetMAPData(1, 2)->Map_Total_Width_Size(), 2880);

    const auto events = maps->GetDataList_MAPEVENT(1, 1);
    ASSERT_THAT(events, ElementsAre(Field(&MAPEVENT::No, 1), Field(&MAPEVENT::No, 2)));
    EXPECT_THAT(events[1]->CollisionWorldRect, IsRect(25.12f, -8.08f, 0.96f, 1.28f));
    EXPECT_THAT(events[1]->RequireDataList, ElementsAreArray(std::vector<MAPEVENT_REQUIRE>(4)));
    EXPECT_THAT(maps->GetDataList_MAPEVENT(77, 1), IsEmpty());
    EXPECT_THAT(maps->GetDataList_MAPEVENT(1, 2), IsEmpty());
    EXPECT_THAT(errors.Take(), ElementsAre("Cannot find mapEvent List. StageID = 1, GroupID = 2"));
}

TEST_F(MapTablesTest, PortalsAndWarps) {
    const auto leadsTo = [](int map) { return Property(&EVENTPORTAL::MapIndex, map); };
    EXPECT_THAT(maps->GetDataList_EVENTPORTAL({2, 99, 1, 2}), ElementsAre(leadsTo(101), leadsTo(102), leadsTo(101)));

    const auto warps = PortalListDataManager::Instance()->GetTownWarpPortalDataList(101);
    ASSERT_FALSE(warps.empty());
    EXPECT_EQ(warps[0].PortalName, "Willow Meadow");
    EXPECT_TRUE(PortalListDataManager::Instance()->GetTownWarpPortalDataList(102).empty());
}

TEST_F(MapTablesTest, MissingThemesAreWhiteAndThemesOutliveTheirTable) {
    const auto themes = OrvaneDataManager::mapThemeDataManager;
    EXPECT_THAT(*themes->GetMapThemeByMapID(101), FieldsAre(-1, 255, 255, 255));
    ASSERT_TRUE(OrvaneDB::Instance().ClientDB()->Drop("MapThemeData"));
    themes->ReadData(OrvaneDB::Instance());
    EXPECT_THAT(*themes->GetMapThemeByMapID(201), FieldsAre(201, 204, 178, 153));
}

} // namespace
